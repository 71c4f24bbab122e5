export { CallFeedbackForm } from './CallFeedbackForm';
export { FeedbackBarListener } from './FeedbackBar';
export { comesFromCall, wasAsked } from './leftCall';

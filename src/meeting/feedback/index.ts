export { CallFeedbackForm } from './CallFeedbackForm';
export { FeedbackBarListener } from './FeedbackBarListener';
export { comesFromCall, wasAsked } from './leftCall';

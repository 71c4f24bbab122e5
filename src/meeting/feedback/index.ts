export { CallFeedbackForm } from './CallFeedbackForm';
export { FeedbackActions, FeedbackStore } from './Feedback';
export { FeedbackBarListener } from './FeedbackBar';
export { comesFromCall, wasAsked } from './leftCall';
export { StarRating } from './StarRating';

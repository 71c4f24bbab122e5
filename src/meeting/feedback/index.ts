export { CallFeedbackForm } from './CallFeedbackForm';
export { FeedbackActions, FeedbackStore } from './Feedback';
export { FeedbackBarListener } from './FeedbackBar';
export { StarRating } from './StarRating';

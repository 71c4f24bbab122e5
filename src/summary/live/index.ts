export { ShowRatingGate } from './ShowRatingGate';

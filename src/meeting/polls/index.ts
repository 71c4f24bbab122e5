export { isComplete, NEW_POLL, type PollAnswer, type PollQuestion } from './PollQuestion';
export { PollView } from './PollView';

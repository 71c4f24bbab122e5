export { PollEditor } from './PollEditor';
export { type PollDraft, PollFields } from './PollFields';
export { isComplete, NEW_POLL, type PollAnswer, type PollQuestion, withoutBlanks } from './PollQuestion';
export { PollView } from './PollView';

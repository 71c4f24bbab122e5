export { TranscriptView } from './TranscriptView';
export { segmentAt } from './transcriptRows';

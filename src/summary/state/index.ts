export type {
  Attendee,
  CallSummary,
  SummaryDocument,
  SummaryPoll,
  TranscriptionSegment,
} from './CallSummary';
export { CallSummaryActions, DocumentFileActions } from './CallSummaryActions';
export { CallSummaryStore } from './CallSummaryStore';
export { RecordingPlayerActions, RecordingPlayerStore } from './RecordingPlayer';
export * from './Transcription';

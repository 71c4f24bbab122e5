export { type RecordingExtra, RecordingPlayback } from './RecordingPlayback';

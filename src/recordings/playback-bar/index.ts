export { RecordingPlayback } from './RecordingPlayback';

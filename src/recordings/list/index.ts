export { RecordingsChannel, RecordingUploadChannel } from './channels';
export type { Recording } from './Recording';
export { RecordingAPI } from './RecordingAPI';
export { RecordingStore } from './RecordingStore';

/*
 * Names the values for how a meeting is recorded, how far a recording has come, and where a
 * meeting is streamed. Each object doubles as a type through ValueOf. Some sets share texts, and
 * since the types are plain unions of literals, the compiler doesn't keep such sets apart.
 */
import type { ValueOf } from './ValueOf';

/** The `auto_record_type` of conferences and accounts; BOTH is sound and picture. */
export const RecordType = { AUDIO: 'audio', BOTH: 'both' } as const;
export type RecordType = ValueOf<typeof RecordType>;

export const RecordDefaultType = { GALLERY: 'GALLERY', TILES: 'TILES', SPEAKER: 'SPEAKER' } as const;
export type RecordDefaultType = ValueOf<typeof RecordDefaultType>;

/**
 * 'TILES' is also a RecordDefaultType, so that one value passes for either type; 'STAGE' and
 * 'SPEAKER' don't.
 */
export const RecordPresentationType = { STAGE: 'STAGE', TILES: 'TILES', CONTENT: 'CONTENT' } as const;
export type RecordPresentationType = ValueOf<typeof RecordPresentationType>;

/** A conference's `recording_status`. */
export const RecordingStatus = {
  INITIALIZING: 'initializing',
  INIT_RECORD_FAILED: 'init_record_failed',
  RECORDING: 'recording',
} as const;
export type RecordingStatus = ValueOf<typeof RecordingStatus>;

/** A recording's `publishing_state`. */
export const PublishingState = {
  PREPARE_RECORDING: 'prepare_recording',
  RECORDING: 'recording',
  PROCESSING: 'processing',
  PUBLISHED: 'published',
} as const;
/**
 * 'recording' is a RecordingStatus as well, so comparing a value of one type with the other's
 * RECORDING compiles and can be true.
 */
export type PublishingState = ValueOf<typeof PublishingState>;

/**
 * The long prefix keeps these apart from PublishingState: its 'processing' never equals PROCESSING
 * here.
 */
export const RecordingUploadState = {
  IDLE: 'RECORDING_UPLOAD_STATE_IDLE',
  UPLOADING: 'RECORDING_UPLOAD_STATE_UPLOADING',
  PROCESSING: 'RECORDING_UPLOAD_STATE_PROCESSING',
  FAILED: 'RECORDING_UPLOAD_STATE_FAILED',
} as const;
export type RecordingUploadState = ValueOf<typeof RecordingUploadState>;

export const CallSummaryTab = {
  ATTENDEES: 'CALL_SUMMARY_TAB_ATTENDEES',
  CHAT: 'CALL_SUMMARY_TAB_CHAT',
  TRANSCRIPT: 'CALL_SUMMARY_TAB_TRANSCRIPT',
  DOCUMENTS: 'CALL_SUMMARY_TAB_DOCUMENTS',
  STREAMING_ATTENDEES: 'CALL_SUMMARY_TAB_STREAMING_ATTENDEES',
} as const;
export type CallSummaryTab = ValueOf<typeof CallSummaryTab>;

/** Where a meeting is streamed to: a server of the user's own, or one of the known networks. */
export const StreamingTarget = {
  CUSTOM: 'CUSTOM',
  YOUTUBE: 'YOUTUBE',
  ORVIK: 'ORVIK',
  ORVIK_BROADCAST: 'ORVIK_BROADCAST',
} as const;
export type StreamingTarget = ValueOf<typeof StreamingTarget>;

import type { ValueOf } from './ValueOf';

export const MediaKind = { AUDIO: 'audio', VIDEO: 'video' } as const;
export type MediaKind = ValueOf<typeof MediaKind>;

export const VideoType = { CAMERA: 'camera', DESKTOP: 'desktop' } as const;
export type VideoType = ValueOf<typeof VideoType>;

/** The main connection, and the one that carries shared screens. */
export const MediaChannelType = { VIDEO: 'video', CONTENT: 'content' } as const;
export type MediaChannelType = ValueOf<typeof MediaChannelType>;

/** Properties that the engine sets on local tracks. */
export const TrackFlag = {
  /** The untouched stream behind a processed track. */
  SOURCE_MEDIA: 'sourceMedia',
  AUDIO_ONLY: 'audioOnly',
  MULTI_CAMERA: 'multiCamera',
  ORIGINAL_ASPECT_RATIO: 'originalAR',
} as const;
export type TrackFlag = ValueOf<typeof TrackFlag>;

export const DeviceKind = {
  VIDEO_INPUT: 'videoinput',
  AUDIO_INPUT: 'audioinput',
  AUDIO_OUTPUT: 'audiooutput',
} as const;
export type DeviceKind = ValueOf<typeof DeviceKind>;

/** The bands of media quality, in per cent. */
export const QualityLevel = {
  veryLow: { from: 0, below: 10 },
  low: { from: 10, below: 60 },
  med: { from: 60, below: 90 },
  high: { from: 90, below: 101 },
} as const;
export type QualityLevel = keyof typeof QualityLevel;

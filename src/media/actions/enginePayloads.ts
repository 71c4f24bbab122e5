import type { MediaChannelType } from '@/core/constants';
import type { Nothing } from '@/core/dispatcher';
import type { RemoteTrack } from '../conferencing';

/** The connection that an action speaks of. */
export interface ChannelInfo {
  readonly channel?: MediaChannelType;
}

/** What the figures of a connection say about one participant. */
export interface VideoConnectionStats {
  readonly channel?: MediaChannelType;
  readonly resolution?: Resolution;
  /** On the viewer's own entry: what they send. */
  readonly sendingResolution?: Resolution;
  readonly framerate?: number;
  readonly codec?: { readonly audio?: string; readonly video?: string };
  readonly jitter?: { readonly jitter: number };
  readonly receiveTime?: Date | string;
  /** Round trip in ms. */
  readonly rtt?: number;
  readonly serverRegion?: string;
  /** 0 to 100. */
  readonly quality?: number;
  /** In kbps. */
  readonly bitrate?: UpAndDown & { readonly video?: UpAndDown };
  /** In per cent. */
  readonly packetLoss?: UpAndDown;
  readonly bandwidth?: Partial<UpAndDown>;
  readonly transport?: Transport;
}

interface Resolution {
  readonly width: number;
  readonly height: number;
}
interface UpAndDown {
  readonly upload: number;
  readonly download: number;
}
interface Transport {
  readonly type: string;
  readonly localip: string;
  readonly ip: string;
}

/** One piece of what somebody said. */
export interface Transcription {
  /** Milliseconds since the epoch. */
  readonly timestamp: number;
  readonly message_id: string;
  readonly language: string;
  readonly text: string;
  readonly confidence?: number;
  readonly stability?: number;
  readonly is_interim?: boolean;
}

/** Sound of an endpoint that came or went. */
interface RemoteAudioChange extends ChannelInfo {
  /** The endpoint's id in the conferencing service. */
  readonly participantId: string;
  readonly track: RemoteTrack;
}

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    VIDEO_RECEIVE_CONFIG_ERROR: { message: string };
    VIDEO_LIBRARY_INIT_ERROR: Nothing;
    VIDEO_CONNECTION_ESTABLISHED: Nothing;
    VIDEO_CONNECTION_ERROR: Nothing;
    VIDEO_JOIN_CONFERENCE_SUCCESS: ChannelInfo;
    VIDEO_DATA_CHANNEL_CLOSED: ChannelInfo & { code: number; reason: string };
    VIDEO_RESERVATION_ERROR: ChannelInfo;
    VIDEO_CONFERENCE_ERROR: ChannelInfo & { error?: unknown };
    VIDEO_LIMIT_REACHED: Nothing;
    VIDEO_PROTOCOL: ChannelInfo & { protocol: string };
    /** The viewer's own audio is connected: the others may be heard. */
    REMOTE_AUDIO_ENABLED: Nothing;
    /** Whether the viewer is seen, or will be as soon as their camera is open. */
    CAMERA_WANTED: { isWanted: boolean };
    /** The browser asks for the camera or the microphone. */
    WEBRTC_USER_MEDIA_REQUEST: Nothing;
    WEBRTC_USER_MEDIA_REQUEST_DONE: Nothing;

    RECEIVE_REMOTE_AUDIO_TRACK: RemoteAudioChange;
    REMOTE_AUDIO_TRACK_STOPPED: RemoteAudioChange;
    AUDIO_LEVEL_CHANGED: { participantId: number; audioLevel: number };
    /** One participant's sound, or without an id everybody's. */
    VOLUME_CHANGE: { quenzoId?: number; volume?: number; pan?: number };

    CLEAR_SCREEN_SHARING_ERRORS: Nothing;
    DESKTOP_SHELL_SCREEN_SHARING_ERROR: Nothing;
    /** The camera sends an empty placeholder, or a picture again. */
    LOCAL_VIDEO_TRACK_2x2_FEED: ChannelInfo;
    LOCAL_VIDEO_TRACK_NON_2x2_FEED: ChannelInfo;

    SET_TRANSCRIBER_LANGUAGE: { language: string };
    UPDATE_TRANSCRIBER_ID: { userId: string | null };
    UPDATE_TRANSCRIPTION_STATUS: { enabled: boolean };
    RECEIVE_TRANSCRIPTION: Transcription & { participantId: string };

    RECEIVE_VIDEO_CONNECTION_STATS: {
      /** Statistics by participant id. */
      stats: Readonly<Record<string, VideoConnectionStats>>;
      current: boolean;
      active: boolean;
    };
    RECEIVE_SCREEN_SHARING_STATS: { stats: VideoConnectionStats; participantID: string };
  }
}

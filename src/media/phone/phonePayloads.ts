/*
 * Describes the data that phone and microphone actions carry, and merges it into the dispatcher's
 * table of payloads. It holds types only and does nothing at run time.
 */
import type { Nothing } from '@/core/dispatcher';
import type { VideoConfiguration } from '../players/VideoStore';

/** How the service tells a client to reach the meeting's media. */
export interface MediaConfiguration {
  /**
   * May be absent: Phone then stores an empty configuration.
   */
  readonly video?: VideoConfiguration;
}

export interface AudioConnectionStats {
  /** Seconds. */
  readonly roundTripTime: number;
  readonly jitter: { readonly upload: number; readonly download: number };
  readonly packetLoss: { readonly upload: number; readonly download: number };
  readonly bitrate: { readonly upload: number; readonly download: number };
  readonly avgJBDelay?: number;
  readonly transport?: object;
  readonly codec?: { readonly mimeType: string; readonly clockRate: number };
  readonly serverRegion?: string;
}

/**
 * This adds to the dispatcher's interface instead of declaring the module anew, which holds only
 * while the file has an import or export at its top level.
 */
declare module '@/core/dispatcher' {
  interface ActionPayloads {
    RECEIVE_PHONE_CONFIG: { config: MediaConfiguration };
    PHONE_CONNECTED: Nothing;
    PHONE_DISCONNECTED: Nothing;
    PHONE_CALL_STARTING: Nothing;
    PHONE_CALL_ACCEPTED: Nothing;
    PHONE_CALL_TERMINATED: Nothing;
    PHONE_CALL_CANCELLED: Nothing;
    PHONE_PROTOCOL: { protocol: string };
    PHONE_GOOD_QUALITY: Nothing;
    PHONE_POOR_QUALITY: Nothing;
    /**
     * The literal type rules out sending active as false.
     */
    RECEIVE_AUDIO_CONNECTION_STATS: { stats: AudioConnectionStats; active: true };
    /** The system lets the microphone through again, or has muted it. */
    MIC_WORKING: { removeOnly?: true };
    MIC_NOT_WORKING: Nothing;
    WEBRTC_PERMISSION_GRANTED: Nothing;
  }
}

import type { Nothing } from '@/core/dispatcher';
import type { CameraDevice } from '../devices/CameraDevice';

/** How a call begins. */
export interface JoinOptions {
  /** Connect the computer's audio, microphone and remote sound. */
  readonly connectAudio: boolean;
  readonly joinWithCamera: boolean;
  /** Wait until the system gives the microphone free: a phone call may just have ended. */
  readonly ensureMicUnmuted: boolean;
}

/** What to show in place of a screen: a second camera, or a media file that plays. */
export interface MediaSharingOptions {
  readonly mediaStream?: MediaStream;
  readonly mediaElement?: HTMLMediaElement;
  readonly mediaUrl?: string;
  readonly autoplay?: boolean;
  readonly secondCamera?: boolean;
}

/** What the media read of a file of the drive. */
export interface PresentableFile {
  readonly id: number;
  /** Sound or film: it can be played to the meeting. */
  readonly isAVFile: boolean;
  readonly isAudioFile?: boolean;
  readonly filename?: string;
  readonly download_link?: string;
}

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    START_CALL: { options: JoinOptions };
    RESTART_VIDEO: Nothing;
    SET_MULTI_CAMERA: { devices: readonly CameraDevice[] | null };
    SET_REMOTE_MEDIA_STREAM: { mediaStream: MediaStream | null };
    SET_CONTENT_MEDIA_STREAM: { mediaStream: MediaStream | null };
    SET_REMOTE_CONTENT_MEDIA_STREAM: { mediaStream: MediaStream | null };
    SET_MEDIA_SHARE_STREAM: { mediaStream: MediaStream | null };
    DISABLE_CAMERA: Nothing;
    ENABLE_CAMERA: Nothing;
    ENABLE_AUDIO: Nothing;
    /** With options: of something that is no screen. */
    START_SCREEN_SHARING: { options?: MediaSharingOptions };
    SCREEN_SHARING_UNSUPPORTED: Nothing;
    SCREEN_SHARING_PERMISSION_DENIED: Nothing;
    SCREEN_SHARING_STARTED: Nothing;
    SECOND_CAMERA_SHARING_STARTED: Nothing;
    SCREEN_SHARING_FAILED: Nothing;
    STOP_SCREEN_SHARING: Nothing;
    SCREEN_SHARING_STOPPED: Nothing;
    MEDIA_CLIENT_RESET: Nothing;
    TOGGLE_SPEAKER: { force?: boolean };
    ALLOW_INCOMING_VIDEO: { allowed: boolean };
    PRESENT_MEDIA_FILE: { driveFile: PresentableFile | null };

    /** Why a camera or microphone didn't open. */
    WEBRTC_PERMISSION_DENIED: { showConnectionTestLink?: boolean; device?: 'audio' | 'video' };
    VIDEO_WEBRTC_CAMERA_NOT_FOUND: Nothing;
    VIDEO_WEBRTC_CAMERA_NOT_READABLE: Nothing;
    VIDEO_GENERIC_GUM_ERROR: Nothing;
    WEBRTC_MIC_NOT_READABLE: Nothing;
    WEBRTC_GET_MIC_FAILED: Nothing;
  }
}

/*
 * Types the payloads of the device actions by merging them into the dispatcher's `ActionPayloads`,
 * so that those who dispatch and the stores that handle are checked against the same shapes. It
 * holds types alone and leaves nothing at run time.
 */
import type { Nothing } from '@/core/dispatcher';

/** A device as the browser lists it. */
export type ListedDevice = Pick<MediaDeviceInfo, 'deviceId' | 'groupId' | 'kind' | 'label'>;

/** What stands behind the camera's picture. */
export interface VirtualBackgroundSettings {
  readonly enabled: boolean;
  readonly url?: string;
}

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    /**
     * The whole list each time, with cameras, microphones and speakers mixed; a store picks out
     * its own kind.
     */
    MEDIA_DEVICES_GOT_DEVICES: { devices: readonly ListedDevice[] };
    MEDIA_DEVICES_GOT_DEVICES_ERROR: Nothing;
    /**
     * Anything can be thrown, so handlers must not count on an `Error`.
     */
    MEDIA_DEVICES_GET_AUDIO_ERROR: { error: unknown };
    MEDIA_DEVICES_GET_VIDEO_ERROR: { error: unknown };
    GOT_AUDIO_PREVIEW_STREAM: Nothing;
    GOT_VIDEO_PREVIEW_STREAM: Nothing;

    INIT_JOIN_SETTINGS: { options: { joinWithMic: boolean; joinWithCamera: boolean } };
    SET_JOIN_WITH_MIC: { joinWithMic: boolean };
    SET_JOIN_WITH_CAMERA: { joinWithCamera: boolean; persist?: boolean };
    SET_CONNECT_AUDIO: { connectAudio: boolean; persist?: boolean };
    SET_AUDIO_INPUT_DEVICE: { deviceId: string };
    SET_VIDEO_INPUT_DEVICE: { deviceId: string };
    SET_AUDIO_OUTPUT_DEVICE: { deviceId: string };
    CANCEL_SELECT_MEDIA_DEVICES: Nothing;
    /**
     * With `emitUpdate` the camera store reports a save even if the camera is the same as before.
     */
    SAVE_MEDIA_DEVICES: { emitUpdate?: boolean };

    SET_CAMERA_MAX_HEIGHT: { value: number };
    SET_VIRTUAL_BACKGROUND_SETTINGS: { settings: VirtualBackgroundSettings };
    SET_MIRROR_PREVIEW_PREFERENCE: { enabled: boolean; persist: boolean };
    SET_NOISE_SUPPRESSION_PREFERENCE: { enabled: boolean; persist: boolean };
  }
}

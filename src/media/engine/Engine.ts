import type { RemoteTrack } from '../conferencing';
import type { CameraDevice } from '../devices/CameraDevice';
import type { SwitchedOff } from './EngineOptions';
import type { SelectionState } from './receiving/VideoSelection';

export interface StartMediaOptions {
  /** Another device takes the place of the one in use. */
  readonly deviceChange?: boolean;
  readonly mutedMic?: boolean;
  /** What had been switched off when the viewer wished for these devices; as it is now, unless told. */
  readonly since?: SwitchedOff;
}

/** What the parts of the engine ask of its front. */
export interface Engine {
  readonly selection: SelectionState;
  getRoom(): string;
  /** Hands over the last pictures of an ended conference: they stay on the screen until the call is back, or over. */
  keep(videos: readonly RemoteTrack[]): void;
  stop(reset?: boolean): Promise<void>;
  restart(): Promise<void>;
  startMedia(
    camera: boolean | readonly CameraDevice[],
    mic: boolean,
    options?: StartMediaOptions,
  ): Promise<void>;
  updateDevice(cameraChanged?: boolean, micChanged?: boolean, delay?: number): void;
  stopCamera(): Promise<void>;
  stopMicrophone(): Promise<void>;
  stopScreenSharing(): Promise<void>;
}

import type { CameraDevice } from '../actions/mediaPayloads';
import type { VideoConfiguration } from '../phone/phonePayloads';
import type { ParticipantSelection, RetryOptions, SelectionLayout, StartOptions } from './EngineOptions';

/** The media engine's one front. */
class MediaEngine {
  #room: string | undefined;

  init = async (
    _config: VideoConfiguration | undefined,
    _retry?: RetryOptions | null,
    _options: StartOptions = {},
  ): Promise<void> => undefined;
  stop = async (_reset = true): Promise<void> => undefined;
  restart = async (): Promise<void> => undefined;

  getRoom = (): string => {
    if (!this.#room) throw new Error('Video room id not set');
    return this.#room;
  };
  setRoom = (room: string): void => {
    this.#room = room;
  };

  startMedia = async (
    _camera: boolean | readonly CameraDevice[],
    _mic: boolean,
    _options: { deviceChange?: boolean; mutedMic?: boolean } = {},
  ): Promise<void> => undefined;
  updateDevice = (_cameraChanged = false, _micChanged = false, _delay = 250): void => undefined;
  stopCamera = async (): Promise<void> => undefined;
  stopMicrophone = async (): Promise<void> => undefined;
  pauseCamera = async (): Promise<void> => undefined;
  resumeCamera = async (): Promise<void> => undefined;
  startScreenSharing = async (_stream: MediaStream | null): Promise<void> => undefined;
  stopScreenSharing = async (): Promise<void> => undefined;

  get sharingVideo(): boolean | undefined {
    return undefined;
  }
  get sharingAudio(): boolean | undefined {
    return undefined;
  }

  selectParticipants = (_selection: ParticipantSelection, _layout: SelectionLayout = {}): boolean => false;
  toggleE2EE = (_enabled: boolean): void => undefined;
  toggleTranscription = (_enable = false, _language = 'en'): void => undefined;
  toggleBackgroundEffect = async (_enable?: boolean, _imageUrl?: string): Promise<boolean> => false;
  toggleNoiseSuppression = async (_enable = false): Promise<boolean> => false;
  createMediaBridge = async (_requested = false): Promise<boolean> => false;
}

export const Video = Object.freeze(new MediaEngine());

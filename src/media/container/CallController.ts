import { Features } from '@/core/features';
import { MediaActions } from '../actions/MediaActions';
import type { JoinOptions } from '../actions/mediaPayloads';
import { VideoServerActions } from '../actions/VideoServerActions';
import { AudioInputStore } from '../devices/AudioInputStore';
import type { CameraDevice } from '../devices/CameraDevice';
import { DoorDevices } from '../devices/DoorDevices';
import { MediaDevices } from '../devices/MediaDevices';
import { VideoInputStore } from '../devices/VideoInputStore';
import { type VideoSource, VideoSourceStore } from '../devices/VideoSourceStore';
import { MediaConfigActions } from '../engine/MediaConfigActions';
import { VideoActions } from '../engine/VideoActions';
import { sleep } from '../engine/VideoHelpers';
import { type CableEvents, Meeting } from '../MeetingLink';
import { keepCameras, VideoStore } from '../players/VideoStore';
import { MediaStreamStore } from '../streams/MediaStreamStore';
import { followNoisePreference } from './followNoisePreference';

/** Carries out what the screens ask of the media. */
export class CallController {
  /** The engine was started: once for each call. */
  #started = false;
  #isServiceAway = false;
  #isMultiCamera = false;
  /** Whether the viewer has switched the camera off: another person's choice of cameras doesn't put it on air again. */
  #isSwitchedOff = false;
  #sources: readonly VideoSource[] = [];

  /** Returns the function that ends it. The engine itself is stopped where the call is taken off the page. */
  start(): () => void {
    Meeting.log.clearChannel();
    const { cable } = Meeting;
    cable.on('QUENZO_WEBSOCKET_STATE', this.#followCable);
    const ends = [
      () => void cable.off('QUENZO_WEBSOCKET_STATE', this.#followCable),
      MediaStreamStore.listen('START_CALL', this.#startCall),
      MediaStreamStore.listen('DISABLE_CAMERA', () => {
        this.#isSwitchedOff = true;
        keepCameras([]);
        void VideoActions.stopCamera();
      }),
      MediaStreamStore.listen('ENABLE_CAMERA', () => {
        this.#isSwitchedOff = false;
        const cameras = this.#selectedCameras();
        keepCameras(cameras.length > 0 ? VideoStore.getCameraDevices() : []);
        void VideoActions.startCamera(cameras.length > 0 ? cameras : null);
      }),
      MediaStreamStore.listen('ENABLE_AUDIO', this.#enableAudio),
      VideoStore.listen('SET_MULTI_CAMERA', this.#sendCameras),
      VideoStore.listen('RESTART_VIDEO', () => void VideoActions.restart()),
      Features.listen('CHANGE', this.#followFeatures),
      AudioInputStore.listen('SET_NOISE_SUPPRESSION_PREFERENCE', () => void followNoisePreference()),
      AudioInputStore.listen('SAVE_MEDIA_DEVICES', () => VideoActions.updateDevice()),
      VideoInputStore.listen('SAVE_MEDIA_DEVICES', () => VideoActions.updateDevice()),
      VideoSourceStore.listen('CHANGE', this.#followSources),
      () => MediaDevices.unsubscribe(),
    ];
    this.#followFeatures();
    this.#followSources();
    void MediaDevices.subscribe();
    return () => {
      for (const end of ends) end();
    };
  }

  readonly #followCable = ({ connected }: CableEvents['QUENZO_WEBSOCKET_STATE'][0]): void => {
    this.#isServiceAway = !connected;
  };

  readonly #startCall = async (options: JoinOptions): Promise<void> => {
    if (this.#started) return;
    this.#started = true;
    const wantsCamera = () => options.joinWithCamera && this.#selectedCameras().length === 0;
    DoorDevices.keep({ audio: options.connectAudio, video: wantsCamera() });
    // the first attempts take their time, and until they fail the room would only be empty
    if (this.#isServiceAway)
      VideoServerActions.conferenceDataChannelClosed({ code: 1006, reason: 'The service is away.' });
    // from now on the engine hears of new devices by itself
    MediaDevices.unsubscribe();
    // The join page closes first what the call doesn't take over: two who use one camera both get the lesser picture.
    await Promise.all([sleep(0), MediaConfigActions.fetchMissingToken()]);
    await VideoActions.init(VideoStore.getConfig(), null, {
      connectAudio: options.connectAudio,
      ensureMicUnmuted: options.ensureMicUnmuted,
      autoStartMic: AudioInputStore.joinWithMic(),
      autoStartCamera: wantsCamera(),
    });
    // brings the saved choice of cameras back, where there is one
    if (this.#isMultiCamera && VideoStore.getCameraDevices().length > 0) MediaActions.setCameraDevices(null);
  };

  readonly #enableAudio = async (): Promise<void> => {
    if (!(await VideoActions.startAudio({ muted: true }))) {
      // why there is no microphone they read already
      VideoActions.hearOthers();
      return;
    }
    const participantId = Meeting.conference.getParticipantId();
    if (participantId !== undefined && !Meeting.conference.shouldJoinMuted())
      Meeting.actions.unmute(participantId);
  };

  /** Nothing where the viewer sends a single one. */
  readonly #selectedCameras = (): readonly CameraDevice[] =>
    this.#isMultiCamera ? VideoStore.getCameraDevices().filter(({ selected }) => selected) : [];

  readonly #sendCameras = (selected: readonly CameraDevice[]): void => {
    if (!this.#started || this.#isSwitchedOff) return;
    keepCameras(VideoStore.getCameraDevices());
    if (selected.length > 0) void VideoActions.startCamera(selected);
    else void VideoActions.stopCamera();
  };

  readonly #followFeatures = (): void => {
    const isMultiCamera = Features.enabled('FEATURE_FLAG_MULTI_CAMERA');
    // a composed picture is no mirror
    if (isMultiCamera && !this.#isMultiCamera) VideoActions.setMirrorPreviewPreference(false, false);
    this.#isMultiCamera = isMultiCamera;
  };

  /** A camera position that was switched on or off takes its camera along. */
  readonly #followSources = (): void => {
    const before = this.#sources;
    this.#sources = VideoSourceStore.all();
    const changed = this.#sources.filter(
      ({ position, broadcast }) =>
        before.find((source) => source.position === position)?.broadcast !== broadcast,
    );
    if (changed.length === 0) return;
    MediaActions.setCameraDevices(
      VideoStore.getCameraDevices().map((camera) => ({
        ...camera,
        selected: changed.find(({ position }) => position === camera.position)?.broadcast ?? camera.selected,
      })),
    );
  };
}

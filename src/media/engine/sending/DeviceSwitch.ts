import { VideoType } from '@/core/constants';
import { Logger } from '@/core/errors';
import { Mutex, NativeShellHelpers, Platform } from '@/core/platform';
import { MediaActions } from '../../actions/MediaActions';
import { VideoServerActions } from '../../actions/VideoServerActions';
import { conferencingLibrary, type LocalTrack } from '../../conferencing';
import { AudioInputStore } from '../../devices/AudioInputStore';
import type { CameraDevice } from '../../devices/CameraDevice';
import { DoorDevices } from '../../devices/DoorDevices';
import { VideoInputStore } from '../../devices/VideoInputStore';
import { Meeting } from '../../MeetingLink';
import { VideoStore } from '../../players/VideoStore';
import type { CallRunner } from '../CallRunner';
import type { StartMediaOptions } from '../Engine';
import type { SwitchedOff } from '../EngineOptions';
import { VideoConfiguration } from '../VideoConfiguration';
import { reportVideoError } from '../VideoHelpers';
import { createAVTracks } from './createAVTracks';
import { disposeTracks } from './disposeTracks';
import { flagsOf, type LocalMedia } from './LocalMedia';

/** Switches the viewer's camera and microphone, on, off and over. */
export class DeviceSwitch {
  readonly #call: CallRunner;
  readonly #mutex = new Mutex('devices');
  #update: { timer?: ReturnType<typeof setTimeout>; camera: boolean; mic: boolean } = {
    camera: false,
    mic: false,
  };

  /** How often the camera had been switched off when the page was hidden; nothing where none was on. */
  #stopsWhenPaused: number | undefined;
  /** The call whose page is hidden. */
  #hidden: AbortSignal | undefined;

  constructor(call: CallRunner) {
    this.#call = call;
  }

  get #local(): LocalMedia | undefined {
    return this.#call.main.conference?.local;
  }

  get #camera(): LocalTrack | undefined {
    const track = this.#local?.localVideoTrack;
    return track?.videoType === VideoType.CAMERA ? track : undefined;
  }

  /** Sends the camera, or several, and the microphone. One request after the other. */
  async startMedia(
    camera: boolean | readonly CameraDevice[],
    mic: boolean,
    { deviceChange = false, mutedMic = false, since = { ...this.#call.switchedOff } }: StartMediaOptions,
  ): Promise<void> {
    const { signal } = this.#call;
    if (!signal) throw new Error('Video is shutting down.');
    if (camera && since.video === this.#call.switchedOff.video) VideoServerActions.cameraWanted(true);
    const isOpen = mic && !deviceChange && (await this.#setMuted(mutedMic));
    const audio = mic && !isOpen;
    if (!camera && !audio) {
      Logger.info('startMedia', 'Skipped');
      return;
    }
    await this.#mutex.run(async () => {
      if (signal.aborted) return;
      if (typeof camera !== 'boolean') return this.#openSeveral(camera, signal, since);
      await this.#open(camera, audio, mutedMic, signal, since);
    });
    if (!camera) return;
    await this.hideWithPage();
    this.#tellCamera(since.video);
  }

  /** Hides a camera again that came while the page was hidden, or while the call was put together anew. */
  async hideWithPage(): Promise<void> {
    if (this.#hidden && this.#hidden === this.#call.signal) await this.pauseCamera();
  }

  async stopCamera(): Promise<void> {
    this.#call.switchedOff.video += 1;
    VideoServerActions.cameraWanted(false);
    DoorDevices.close('video');
    await this.#local?.useVideoStream();
  }

  async stopMicrophone(): Promise<void> {
    this.#call.switchedOff.audio += 1;
    await this.#local?.muteMic().catch((error) => reportVideoError('mute', error));
  }

  /** Hides the viewer while the page is hidden. */
  async pauseCamera(): Promise<void> {
    this.#hidden = this.#call.signal;
    const camera = this.#camera;
    const { video: stops } = this.#call.switchedOff;
    // the last call may have ended while the page was hidden
    this.#stopsWhenPaused = camera && stops;
    if (!camera) return;
    await camera.mute().catch(() => undefined);
    this.#tellCamera(stops);
  }

  /**
   * Shows the viewer again. A camera with a background is opened anew, as is one that a call which broke in between came
   * back without.
   */
  async resumeCamera(): Promise<void> {
    const stops = this.#stopsWhenPaused;
    this.#stopsWhenPaused = undefined;
    this.#hidden = undefined;
    if (stops === undefined) return;
    let isLost = false;
    await this.#camera?.unmute().catch(() => {
      isLost = true;
    });
    await this.#call.restarted;
    const isOff = (isLost || !this.#local?.localVideoTrack) && stops === this.#call.switchedOff.video;
    if (isOff && this.#call.signal) await this.startMedia(true, false, {});
    else this.#tellCamera(stops);
  }

  /** Goes over to the devices of the viewer's choice. Calls in a row count as one. */
  updateDevice(cameraChanged: boolean, micChanged: boolean, delay: number): void {
    Logger.info('updateDevice', cameraChanged, micChanged, delay);
    clearTimeout(this.#update.timer);
    this.#update = {
      camera: this.#update.camera || cameraChanged,
      mic: this.#update.mic || micChanged,
      timer: setTimeout(() => {
        const { camera, mic } = this.#update;
        this.#update = { camera: false, mic: false };
        this.#changeDevices(camera, mic).catch((error) => reportVideoError('updateDevice', error));
      }, delay),
    };
  }

  async #changeDevices(cameraChanged: boolean, micChanged: boolean): Promise<void> {
    const local = this.#local;
    const since = { ...this.#call.switchedOff };
    Logger.info('updateDevice run', cameraChanged, micChanged);
    if (!local || !this.#call.signal) return;
    const { localVideoTrack, localAudioTrack } = local;
    const camera =
      localVideoTrack?.videoType === VideoType.CAMERA &&
      !flagsOf(localVideoTrack).multiCamera &&
      !localVideoTrack.muted &&
      (cameraChanged || this.#wantsOtherCamera());
    // a single one of several cameras goes out as it is: when it ends, the others would see its last picture
    if (flagsOf(localVideoTrack).multiCamera && localVideoTrack?.mediaTrack.readyState === 'ended') {
      await local.useVideoStream();
      const cameras = VideoStore.getCameraDevices().filter(({ selected }) => selected);
      await this.startMedia(cameras, false, { since });
    }
    const mic = localAudioTrack !== undefined && (micChanged || !AudioInputStore.usingPreferredDevice());
    if (!camera && !mic) return;
    // a browser may not open two cameras at once
    if (camera) await local.useVideoStream();
    const mutedMic = localAudioTrack?.muted ?? false;
    if (mic) await local.useAudioStream();
    await this.startMedia(camera, mic, { deviceChange: true, mutedMic, since });
  }

  /**
   * Whether the viewer is seen after all. A call that is broken or over says nothing about their wish, nor does a camera
   * that has been switched off since and still goes out.
   */
  #tellCamera(stops: number): void {
    if (this.#local && stops === this.#call.switchedOff.video)
      VideoServerActions.cameraWanted(this.#local.isSharingVideo());
  }

  #wantsOtherCamera(): boolean {
    const height = VideoConfiguration.tracks.constraints.video.height.ideal;
    return !VideoInputStore.usingPreferredDevice() || height !== VideoInputStore.getCameraMaxHeight();
  }

  /** False when there is no microphone yet. */
  async #setMuted(muted: boolean): Promise<boolean> {
    const local = this.#local;
    return (await (muted ? local?.muteMic() : local?.unmuteMic())) ?? false;
  }

  /** Sends several cameras as one picture. */
  async #openSeveral(
    cameras: readonly CameraDevice[],
    signal: AbortSignal,
    since: SwitchedOff,
  ): Promise<void> {
    Logger.info('startMedia', cameras);
    try {
      const { MultiCamera } = await import('../../cameras/MultiCamera');
      const stream = await new MultiCamera().start(cameras, { columns: cameras.length > 2 ? 2 : 1 });
      if (!stream.active) return MediaActions.webrtcCameraNotReadable();
      const tracks =
        conferencingLibrary()?.createLocalTracksFromStreams([
          { stream, sourceType: 'orvik', mediaType: 'video', videoType: VideoType.CAMERA },
        ]) ?? [];
      const isWanted = () => !signal.aborted && this.#call.switchedOff.video === since.video;
      const local = isWanted() ? this.#local : undefined;
      if (local) await local.addLocalTracks(tracks, { isWanted, isMuted: () => false });
      else await disposeTracks(...tracks);
    } catch (error) {
      Logger.warn('startMedia', error);
    }
  }

  async #open(
    camera: boolean,
    mic: boolean,
    mutedMic: boolean,
    signal: AbortSignal,
    since: SwitchedOff,
  ): Promise<void> {
    if (Platform.isPhoneShell())
      try {
        await NativeShellHelpers.requestPermissions(mic, camera);
      } catch (error) {
        Logger.warn('startMedia', error);
        return MediaActions.webrtcPermissionDenied(false);
      }
    const { switchedOff } = this.#call;
    const local = this.#local;
    await createAVTracks({
      video: camera,
      audio: mic,
      conference: () => (signal.aborted ? undefined : this.#call.main.conference),
      isWanted: (kind) => kind === 'audio' || switchedOff.video === since.video,
      isMuted: () => mutedMic || switchedOff.audio !== since.audio,
    });
    const participantId = Meeting.conference.getParticipantId();
    // a call that was put together anew meanwhile opens the microphone by itself
    const isOver = signal.aborted || this.#local !== local;
    if (!mic || isOver || local?.isSharingAudio() || participantId === undefined) return;
    // the others must not believe that they would hear the viewer
    if (!Meeting.participants.isCurrentMuted()) void Meeting.actions.mute(participantId);
  }
}

/*
 * Gives the rest of the program one object through which to drive a call's media. Most members
 * hand over to a single `CallRunner`, or to the `DeviceSwitch` built on that same runner. What
 * concerns the running conference goes through `#main`, which may be undefined, so members fall
 * back to a neutral answer or do nothing. The engine itself holds only the room id, a flag for a
 * screen share under way and the latest switch of each feature.
 */
import { Logger } from '@/core/errors';
import { MediaActions } from '../actions/MediaActions';
import { VideoServerActions } from '../actions/VideoServerActions';
import type { RemoteTrack } from '../conferencing';
import type { CameraDevice } from '../devices/CameraDevice';
import type { VideoConfiguration } from '../players/VideoStore';
import { CallRunner } from './CallRunner';
import type { VideoConference } from './conference/VideoConference';
import { publishDebugHandles } from './debugHandles';
import type { Engine, StartMediaOptions } from './Engine';
import type { ParticipantSelection, RetryOptions, SelectionLayout, StartOptions } from './EngineOptions';
import type { SelectionState } from './receiving/VideoSelection';
import { DeviceSwitch } from './sending/DeviceSwitch';
import { startDesktopSharing } from './sending/startDesktopSharing';
import { StoppedError } from './VideoHelpers';

/** Participant ids come as texts and numbers, with gaps. */
const numbers = (ids: ParticipantSelection['selected']) => (ids ?? []).filter(Boolean).map(Number);

/** The media engine's one front: whatever a call sends and receives is driven from here. */
class MediaEngine implements Engine {
  /**
   * Fields are set from top to bottom: `#devices` needs the runner, so it stays below. The runner
   * receives an engine whose later fields don't exist yet, so its constructor can't call them.
   */
  readonly #call = new CallRunner(this);
  readonly #devices = new DeviceSwitch(this.#call);
  #room: string | undefined;
  #isPicking = false;
  /** The latest switch of each feature: the next one waits for it. */
  readonly #latest = new Map<string, Promise<boolean>>();

  constructor() {
    // All fields are set before a constructor's body runs, so the handles get a complete engine.
    publishDebugHandles(this, this.#call);
  }

  get selection(): SelectionState {
    return this.#call.selection;
  }
  /**
   * Read anew at each use and never kept, because the runner's conference can come and go between
   * two calls.
   */
  get #main(): VideoConference | undefined {
    return this.#call.main.conference;
  }

  /** Connects ahead of time, so that `init` is quick. */
  prepare = (config: VideoConfiguration): void => this.#call.prepare(config);
  /** Connects to the meeting's media and joins, with camera and microphone as asked for. */
  init = (
    config: VideoConfiguration | undefined,
    retry?: RetryOptions | null,
    options: StartOptions = {},
  ): Promise<void> => this.#call.init(config, retry, options);
  stop = (reset = true): Promise<void> => this.#call.stop(reset);
  restart = (): Promise<void> => this.#call.restart();

  keep = (videos: readonly RemoteTrack[]): void => this.#call.keep(videos);

  getRoom = (): string => {
    // An empty id counts as not set, too.
    if (!this.#room) throw new Error('Video room id not set');
    return this.#room;
  };
  setRoom = (room: string): void => {
    this.#room = room;
  };

  startMedia = (
    camera: boolean | readonly CameraDevice[],
    mic: boolean,
    options: StartMediaOptions = {},
  ): Promise<void> => this.#devices.startMedia(camera, mic, options);
  updateDevice = (cameraChanged = false, micChanged = false, delay = 250): void =>
    this.#devices.updateDevice(cameraChanged, micChanged, delay);
  stopCamera = (): Promise<void> => this.#devices.stopCamera();
  stopMicrophone = (): Promise<void> => this.#devices.stopMicrophone();
  pauseCamera = (): Promise<void> => this.#devices.pauseCamera();
  resumeCamera = (): Promise<void> => this.#devices.resumeCamera();

  get sharingVideo(): boolean | undefined {
    return this.#main?.local.isSharingVideo();
  }
  get sharingMulticam(): boolean | undefined {
    return this.#main?.local.isSharingMulticam();
  }
  get sharingAudio(): boolean | undefined {
    return this.#main?.local.isSharingAudio();
  }
  /** There is an open microphone, muted or not. */
  get hasMicrophone(): boolean {
    return this.#main?.local.hasMicAudio() ?? false;
  }
  /** For those who have no microphone: the others are heard all the same. */
  hearOthers = (): void => {
    // Before the join neither step happens, so the server isn't told of sound that isn't
    // connected.
    if (!this.#main?.isJoined()) return;
    this.#main.local.connectAudio();
    VideoServerActions.remoteAudioEnabled();
  };
  get sharingContent(): boolean | undefined {
    // The content conference is asked first; the main one answers only when there is none.
    return (this.#call.content.conference ?? this.#main)?.local.isSharingScreen();
  }

  /** Shares a stream, or without one whatever the viewer picks. */
  startScreenSharing = async (stream: MediaStream | null = null): Promise<void> => {
    // The flag stays up until the whole share has settled, not just the picking, so a second call
    // meanwhile is rejected.
    if (this.#isPicking) throw new Error('In progress');
    this.#isPicking = true;
    const { switchedOff } = this.#call;
    // Remembers the count of switch-offs. If it is 3 here and `stopScreenSharing` makes it 4,
    // `isWanted` answers false from then on.
    const before = switchedOff.screen;
    const isWanted = () => switchedOff.screen === before;
    try {
      await startDesktopSharing('startScreenSharing', stream, async (tracks) => {
        try {
          // `isWanted` is handed on too, so that the runner can ask again during its own waits.
          if (isWanted()) await this.#call.share(tracks, isWanted);
        } catch (error) {
          // A failure after the viewer called it off is dropped here and ends as the
          // `StoppedError` below.
          if (isWanted()) throw error;
        }
        // what the viewer has called off meanwhile hasn't failed
        if (!isWanted()) throw new StoppedError();
      });
    } finally {
      this.#isPicking = false;
    }
  };
  stopScreenSharing = async (): Promise<void> => {
    // Counted before the first await, so that a share still being set up finds itself called off,
    // even when there is no content connection to stop.
    this.#call.switchedOff.screen += 1;
    const { content } = this.#call;
    if (content.connection) await content.stop();
    else Logger.warn('ContentChannel is off');
    MediaActions.screenSharingStopped();
  };

  /** Whose videos are on the screen: no others come in. */
  selectParticipants = (
    { selected, onStage }: ParticipantSelection,
    { onStageType = 'camera', totalTiles = 0 }: SelectionLayout = {},
  ): boolean => {
    // Changes the runner's own selection object in place, so the choice is kept even when there is
    // no conference and the answer is false. Ids such as ['12', '', 7] become [12, 7], and a
    // missing list becomes an empty one.
    const selection: SelectionState = Object.assign(this.#call.selection, {
      totalTiles,
      onStageType,
      selectedQuenzoIds: numbers(selected),
      onStageQuenzoIds: numbers(onStage),
    });
    return this.#main?.selection.selectParticipants(selection) ?? false;
  };

  /**
   * The main conference goes first here, the content one steps in without it. At run time only a
   * real `true` switches encryption on.
   */
  toggleE2EE = (enabled: boolean): void =>
    (this.#main ?? this.#call.content.conference)?.encryption.toggleE2EE(enabled === true);
  toggleTranscription = (enable = false, language = 'en'): void =>
    this.#main?.captions.toggleTranscription({ enable, language });
  hasTelephones = (): boolean => this.#main?.bridge.isPossible ?? false;
  createMediaBridge = (requested = false): Promise<boolean> =>
    this.#inTurn('bridge', ({ bridge }) => bridge.createMediaBridge(requested));
  /** Switches the background on or off; without `enable`, to the other state. */
  toggleBackgroundEffect = (enable?: boolean, imageUrl?: string): Promise<boolean> =>
    this.#inTurn('background', async ({ effects }) => {
      try {
        await effects.toggleBackgroundEffect(enable, imageUrl);
        await this.#devices.hideWithPage();
        return true;
      } catch (error) {
        // A failure is logged and answered with false, so callers of this switch get no rejection
        // from the effect.
        Logger.error('Effect', error);
        return false;
      }
    });
  /**
   * Unlike the background switch, a failure here reaches the caller.
   */
  toggleNoiseSuppression = (enable = false): Promise<boolean> =>
    this.#inTurn('noise', ({ effects }) => effects.toggleNoiseSuppression(enable));

  /**
   * Runs the work of one feature strictly one after another, while different features don't wait
   * for each other. Of two quick 'noise' calls the second starts once the first has settled.
   */
  #inTurn(feature: string, work: (conference: VideoConference) => Promise<boolean>): Promise<boolean> {
    // The conference is looked up when the turn comes, not when it was asked for; without one the
    // answer is false.
    const run = async () => (this.#main ? work(this.#main) : false);
    // `run` stands for both outcomes, so a failed switch doesn't block the ones behind it.
    const result = (this.#latest.get(feature) ?? Promise.resolve(true)).then(run, run);
    // Stored before anything is awaited, so that a call right after this one already queues behind
    // it.
    this.#latest.set(feature, result);
    return result;
  }
}

/**
 * Freezing guards the public members only; private fields such as `#room` still change. The
 * methods are arrow functions, so `VideoActions` can copy them without losing `this`.
 */
export const Video = Object.freeze(new MediaEngine());

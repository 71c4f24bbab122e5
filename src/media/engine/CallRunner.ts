import { MediaChannelType, VideoType } from '@/core/constants';
import { Logger } from '@/core/errors';
import { page } from '@/core/platform';
import { MediaActions } from '../actions/MediaActions';
import { VideoServerActions } from '../actions/VideoServerActions';
import { ConferenceStates, conferencingLibrary, type LocalTrack, type RemoteTrack } from '../conferencing';
import { DoorDevices } from '../devices/DoorDevices';
import { Meeting } from '../MeetingLink';
import type { VideoConfiguration as MeetingOptions } from '../players/VideoStore';
import { VideoStore } from '../players/VideoStore';
import { MediaStreamStore } from '../streams/MediaStreamStore';
import { ConnectRetryPolicy } from './ConnectRetryPolicy';
import type { Engine } from './Engine';
import type { RetryOptions, StartOptions, SwitchedOff } from './EngineOptions';
import { MediaChannel } from './MediaChannel';
import { takeOffScreen } from './receiving/RemoteTracks';
import { nobodySelected, type SelectionState } from './receiving/VideoSelection';
import { VideoTrackMonitor } from './receiving/VideoTrackMonitor';
import { disposeTracks } from './sending/disposeTracks';
import { warmMicrophoneUp } from './sending/warmMicrophoneUp';
import { configure, startLibrary } from './startLibrary';
import { reportVideoError, retryWithDelay, StoppedError, sleep, type Wake } from './VideoHelpers';

/** Who still sends is back by then. */
const RETURN_MS = 5_000;
/** How long a new call waits at most for the end of the last one. */
const LONGEST_END_MS = 3_000;
/** When many lose their connection at once, they don't all come back at once and again. */
const COOLDOWN_MS = 5_000;

/** The browser's network is back, or the service is heard again. */
const onReturn: Wake = (onBack) => {
  const follow = ({ connected }: { readonly connected: boolean }) => connected && onBack();
  const { cable } = Meeting;
  page.addEventListener('online', onBack);
  cable.on('QUENZO_WEBSOCKET_STATE', follow);
  return () => {
    page.removeEventListener('online', onBack);
    cable.off('QUENZO_WEBSOCKET_STATE', follow);
  };
};

interface Wanted {
  readonly connectAudio: boolean;
  readonly audio: boolean;
  readonly video: boolean;
  readonly multiCamera?: boolean;
  /** As it was then: what has been switched off since stays off. */
  readonly switchedOff: SwitchedOff;
}

/** What the viewer sent before the call broke. */
interface Sent extends Wanted {
  readonly multiCamera: boolean;
  /** Copies of the screen's tracks: the capture goes on, and nobody is asked again. */
  readonly screen: readonly MediaStreamTrack[];
}

/** Begins, ends and repairs the call: one connection for camera and microphone, one for a shared screen. */
export class CallRunner {
  readonly main: MediaChannel;
  readonly content: MediaChannel;
  readonly selection: SelectionState = nobodySelected();
  readonly switchedOff: SwitchedOff = { audio: 0, video: 0, screen: 0 };
  readonly #api: Engine;
  /** There while a call runs or begins; its end cancels whatever is under way. */
  #life: AbortController | undefined;
  /** With what the viewer wants to come in, until they are. */
  #wanted: Wanted | undefined;
  /** The attempts to begin. A restart takes their place. */
  #beginning: AbortController | undefined;
  #preparation: Promise<void> | undefined;
  #cancelPreparation: AbortController | undefined;
  #stopping: Promise<void> = Promise.resolve();
  /** The last pictures that came in before the call broke. */
  #leftovers: RemoteTrack[] = [];
  #lastRestart = Date.now();
  #restarting: Promise<void> | undefined;
  /** Ends the pause before the next attempt, which begins at once. */
  #tryNow: (() => void) | undefined;
  /** The call has broken again since the restart that runs now put it together. */
  #brokenAgain = false;

  constructor(api: Engine) {
    this.#api = api;
    this.main = new MediaChannel(api, MediaChannelType.VIDEO);
    this.content = new MediaChannel(api, MediaChannelType.CONTENT);
  }

  /** Nothing while no call runs. */
  get signal(): AbortSignal | undefined {
    return this.#life?.signal;
  }

  /** Reaches for the service while the viewer still decides how to come in. */
  prepare(config: MeetingOptions): void {
    if (this.#life || this.#preparation || !config.bosh) return;
    this.#cancelPreparation = new AbortController();
    const { signal } = this.#cancelPreparation;
    this.#preparation = (async () => {
      configure(config);
      await this.#waitForTurn(signal);
      if (startLibrary()) await this.main.prepare();
      if (signal.aborted) await this.main.stop();
    })().catch((error) => Logger.info('api/Video#prepare', error));
  }

  /** Connects and joins. Ends when the viewer is in, or has been told that it failed. */
  async init(
    config: MeetingOptions | undefined,
    retry: RetryOptions | null | undefined,
    { autoStartCamera, autoStartMic, connectAudio, ensureMicUnmuted }: StartOptions,
  ): Promise<void> {
    if (this.#life) {
      Logger.error('Video already initialized');
      return;
    }
    const signal = this.#begin();
    const since = { ...this.switchedOff };
    this.#wanted = {
      connectAudio: connectAudio ?? false,
      audio: autoStartMic ?? false,
      video: autoStartCamera ?? false,
      switchedOff: since,
    };
    if (!config?.bosh) {
      VideoServerActions.receiveConfigError('Invalid config');
      Meeting.actions.videoNotWorking();
      reportVideoError('Config', new Error('Invalid config'));
      return;
    }
    const preparation = this.#preparation;
    this.#preparation = undefined;
    const beginning = new AbortController();
    this.#beginning = beginning;
    try {
      await (preparation ?? this.#waitForTurn(signal));
      configure(config);
      if (signal.aborted || !startLibrary()) return;
      Object.assign(ConnectRetryPolicy.Retry, retry);
      if (connectAudio && autoStartMic && ensureMicUnmuted) await warmMicrophoneUp(signal);
      const Total = retry?.Total ?? ConnectRetryPolicy.InitialRetryTotal;
      const ends = AbortSignal.any([signal, beginning.signal]);
      await this.#connect({ ...ConnectRetryPolicy.Retry, Total }, ends);
    } catch (error) {
      if (signal.aborted || beginning.signal.aborted) return;
      Logger.warn('api/Video#init', error);
      Meeting.actions.videoNotWorking();
      return;
    }
    await this.#join({ autoStartCamera, autoStartMic, connectAudio, since }, signal);
  }

  /** Leaves and releases everything. Without `reset` the call counts as running: a restart may follow. */
  async stop(reset: boolean): Promise<void> {
    if (reset) {
      DoorDevices.close();
      this.#life?.abort();
      this.#life = undefined;
      this.#wanted = undefined;
      this.#cancelPreparation?.abort();
      this.#preparation = undefined;
      this.#brokenAgain = false;
      Object.assign(this.selection, nobodySelected());
    }
    const before = this.#stopping;
    const work = this.#stopChannels(before, reset);
    this.#stopping = work.catch(() => undefined);
    await work;
  }

  /**
   * Puts the call together anew, with what the viewer was sending. All who ask wait for the same end. While the service
   * is away that could only end what still goes from page to page: the library says when it is back.
   */
  restart(): Promise<void> {
    if (this.main.conference?.conference?.connectionState === ConferenceStates.SIGNALLING_LOST) {
      Logger.info('Restart waits for the service');
      return Promise.resolve();
    }
    if (this.#restarting) {
      this.#brokenAgain = true;
      this.#tryNow?.();
    }
    this.#restarting ??= this.#repair().finally(() => {
      this.#restarting = undefined;
    });
    return this.#restarting;
  }

  /** Ends with the restart that runs now, if one does. */
  get restarted(): Promise<void> | undefined {
    return this.#restarting;
  }

  async #repair(): Promise<void> {
    const signal = this.signal ?? this.#begin();
    let sent: Sent | undefined;
    try {
      do {
        await sleep(this.#lastRestart + COOLDOWN_MS - Date.now(), signal);
        this.#lastRestart = Date.now();
        this.#brokenAgain = false;
        this.#beginning?.abort();
        sent ??= this.#remember();
        await this.#rebuild(sent, signal);
      } while (this.#brokenAgain);
    } catch (error) {
      if (!(error instanceof StoppedError)) throw error;
    } finally {
      for (const track of sent?.screen ?? []) track.stop();
      if (signal.aborted && sent?.screen.length) MediaActions.screenSharingStopped();
    }
    // the call was ended meanwhile, and is wanted back since
    if (signal.aborted && this.#brokenAgain) await this.#repair();
  }

  /** Sends these tracks as the viewer's screen, unless it isn't wanted any more once they could go out. */
  async share(tracks: readonly LocalTrack[], isWanted: () => boolean): Promise<void> {
    const { signal } = this;
    if (!signal) throw new StoppedError();
    await this.content.start();
    if (signal.aborted || !isWanted()) {
      await this.content.stop();
      throw new StoppedError();
    }
    this.main.conference?.broadcastFloorStatus();
    try {
      await this.content.joinConference({ tracks });
      if (!this.content.conference?.isJoined()) throw new Error('The screen could not join.');
    } catch (error) {
      await this.content.stop();
      throw error;
    }
  }

  async #waitForTurn(signal: AbortSignal): Promise<void> {
    const delay = await Meeting.actions.fetchConnectVideoDelay();
    if (delay) {
      const why = '(to throttle rate of clients connecting)';
      Logger.info(`VideoActions.init: waiting ${delay} ms before connecting... ${why}`);
    }
    await sleep(delay, signal);
  }

  keep(videos: readonly RemoteTrack[]): void {
    this.#leftovers.push(...videos);
  }

  /** Takes the pictures of those off the screen who haven't come back, or have paused their camera since. */
  #clearLeftovers(): void {
    const present = this.main.conference?.remote.participantMap;
    for (const video of this.#leftovers) {
      const now = present?.get(video['quenzo-id'] ?? '');
      if (!now || now.muted) takeOffScreen(video);
    }
    this.#leftovers = [];
  }

  #begin(): AbortSignal {
    this.#life = new AbortController();
    return this.#life.signal;
  }

  async #stopChannels(before: Promise<void>, reset: boolean): Promise<void> {
    await before;
    Logger.info('Stopping Video', reset);
    const wasSharing = this.content.connection !== undefined;
    await Promise.all([this.main.stop(), this.content.stop()]);
    if (!reset) return;
    this.#clearLeftovers();
    VideoTrackMonitor.stop();
    if (wasSharing) MediaActions.screenSharingStopped();
  }

  async #connect(retry: RetryOptions, signal: AbortSignal): Promise<void> {
    // the end of the last call must not end this one
    await Promise.race([this.#stopping, sleep(LONGEST_END_MS, signal)]);
    const wake: Wake = (onBack) => {
      this.#tryNow = onBack;
      return onReturn(onBack);
    };
    await retryWithDelay(() => this.main.start(), undefined, retry, { signal, wake });
    if (!signal.aborted) return;
    await this.main.stop();
    throw new StoppedError();
  }

  async #join(options: StartOptions, signal: AbortSignal): Promise<void> {
    // a wish that found no call to go into must not come true with a later one
    if (!options.autoStartCamera) VideoServerActions.cameraWanted(false);
    try {
      await this.main.joinConference(options);
      if (this.main.conference?.isJoined()) this.#wanted = undefined;
    } catch (error) {
      if (signal.aborted) return;
      Logger.warn('api/Video#join', error);
      void this.#api.restart();
    }
  }

  #remember(): Sent {
    const { local, connectAudio = false } = this.main.conference ?? {};
    const screen = this.content.conference?.local;
    // A camera that still opens may find no call to go into. Several are never replaced by a single one.
    const isCameraOpening =
      MediaStreamStore.isCameraWanted() && !VideoStore.getCameraDevices().some(({ selected }) => selected);
    // a microphone that has ended, and opens again, says nothing about whether its owner wants to be heard
    const isMicrophoneOpening =
      connectAudio && !local?.hasMicAudio() && !Meeting.participants.isCurrentMuted();
    return {
      connectAudio,
      audio: isMicrophoneOpening || (local?.isSharingAudio() ?? false),
      video: local !== undefined && (local.isSharingVideo() || isCameraOpening),
      multiCamera: local?.isSharingMulticam() ?? false,
      switchedOff: { ...this.switchedOff },
      // a copy of what ends with the connection would stand still
      screen: screen?.isDrawnHere()
        ? []
        : (screen?.getLocalTracks() ?? []).map((track) => track.mediaTrack.clone()),
      ...this.#wanted,
    };
  }

  async #rebuild(sent: Sent, signal: AbortSignal): Promise<void> {
    Logger.info('Restarting Video Connection');
    VideoServerActions.bufferVideoFeeds();
    Meeting.actions.videoNotWorking();
    await this.stop(false);
    try {
      await this.#connect(ConnectRetryPolicy.Retry, signal);
    } catch (error) {
      if (signal.aborted) throw new StoppedError();
      reportVideoError('restart.connection', error);
      // whoever tries again later comes back as they were, but for the screen: its capture ends here
      const { screen, ...wanted } = sent;
      this.#wanted = wanted;
      if (screen.length > 0) MediaActions.screenSharingStopped();
      return;
    }
    const isStillOn = (kind: keyof SwitchedOff) => this.switchedOff[kind] === sent.switchedOff[kind];
    await this.#join(
      {
        connectAudio: sent.connectAudio,
        autoStartMic: sent.audio && isStillOn('audio') && Meeting.conference.canUnmute(),
        autoStartCamera: sent.video && isStillOn('video') && !sent.multiCamera,
        since: sent.switchedOff,
      },
      signal,
    );
    if (!this.main.conference?.isJoined()) return;
    // whoever asked for a restart until now has got it
    this.#brokenAgain = false;
    setTimeout(() => this.#clearLeftovers(), RETURN_MS);
    // whoever has begun to share meanwhile isn't stopped by somebody who comes back
    const isScreenWanted = () => isStillOn('screen') && !this.main.conference?.endpoints.hasOtherScreen();
    if (sent.screen.length > 0) await this.#shareAgain(sent.screen, isScreenWanted);
    if (sent.multiCamera && isStillOn('video'))
      await this.#api.startMedia(
        VideoStore.getCameraDevices().filter(({ selected }) => selected),
        false,
      );
  }

  async #shareAgain(screen: readonly MediaStreamTrack[], isWanted: () => boolean): Promise<void> {
    if (!isWanted()) return MediaActions.screenSharingStopped();
    const tracks = conferencingLibrary()?.createLocalTracksFromStreams(
      screen.map((track) => ({
        stream: new MediaStream([track.clone()]),
        sourceType: 'orvik',
        mediaType: track.kind as 'audio' | 'video',
        ...(track.kind === 'video' && { videoType: VideoType.DESKTOP }),
      })),
    );
    try {
      await this.share(tracks ?? [], isWanted);
    } catch (error) {
      await disposeTracks(...(tracks ?? []));
      if (!(error instanceof StoppedError)) {
        reportVideoError('restart.content', error);
        MediaActions.screenSharingFailed();
      }
      MediaActions.screenSharingStopped();
    }
  }
}

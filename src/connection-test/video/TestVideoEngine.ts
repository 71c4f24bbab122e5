import { dispatch } from '@/core/dispatcher';
import { sendError } from '@/core/errors';
import { RequestHelper } from '@/core/requests';
import type { MediaConfiguration } from '@/media';
import {
  type ConferenceOptions,
  conferencingLibrary,
  MediaDevicesEvents,
  TrackErrors,
} from '@/media/conferencing';
import { WIDE } from '@/media/devices';
import { VideoConfiguration } from '@/media/engine';
import { VideoConnectionHandlers } from './VideoConnectionHandlers';

/** What the service's configuration doesn't say otherwise: the plainest way for one video. */
const OPTIONS: ConferenceOptions = {
  hosts: {},
  bosh: '',
  clientNode: 'https://velmora.example/connection-test',
  websocketKeepAlive: -1,
  nick: '',
  disableSimulcast: true,
  p2p: { enabled: false },
  e2eping: { pingInterval: -1, analyticsInterval: -1 },
  gatherStats: false,
  enableLayerSuspension: false,
  startSilent: true,
  preferRelay: true,
  videoQuality: { preferredCodec: 'VP9' },
  channelLastN: -1,
  adaptiveLastN: false,
};

const CAMERA: MediaTrackConstraints = {
  aspectRatio: { ideal: WIDE },
  height: { ideal: 360 },
  width: { ideal: 640 },
  frameRate: { ideal: 15 },
};

/** Why no camera opens. Anything else is a fault of ours. */
const REFUSALS: Partial<Record<string, 'VIDEO_WEBRTC_CAMERA_NOT_FOUND' | 'WEBRTC_PERMISSION_DENIED'>> = {
  [TrackErrors.NOT_FOUND]: 'VIDEO_WEBRTC_CAMERA_NOT_FOUND',
  [TrackErrors.PERMISSION_DENIED]: 'WEBRTC_PERMISSION_DENIED',
  [TrackErrors.GENERAL]: 'WEBRTC_PERMISSION_DENIED',
};

const tellPrompt = () => dispatch({ type: 'VIDEO_WEBRTC_PERMISSION_REQUEST' });

/** Ends something with the signal, or at once where it came too late. */
function endWith(signal: AbortSignal, end: () => void): void {
  if (signal.aborted) end();
  else signal.addEventListener('abort', end, { once: true });
}

/** Sends the camera's picture to the conferencing service and back, in a room that only this page knows. */
class VideoLoop {
  readonly #room = `webrtc-test-${crypto.randomUUID()}`;
  /** The connection that sends, as soon as the one that receives stands too. */
  #sender: Promise<VideoConnectionHandlers> | undefined;
  #stay = new AbortController();
  #filming = new AbortController();

  /** Connects, unless that is done or under way. Fails when it has told why, and when it is called off. */
  async init(): Promise<void> {
    this.#sender ??= this.#connect(this.#stay.signal);
    await this.#sender;
  }

  /** Sends the camera, in place of the one before. */
  async startSender(): Promise<void> {
    this.stop();
    const { signal } = this.#filming;
    let step = 'createLocalTracks';
    try {
      const tracks = await conferencingLibrary()!.createLocalTracks({
        devices: ['video'],
        constraints: { video: CAMERA },
        announcePermissionPrompt: true,
      });
      for (const track of tracks) endWith(signal, () => void track.dispose().catch(() => undefined));
      step = 'startSender';
      const sender = await this.#sender;
      if (!sender) throw new Error('no connection');
      for (const track of tracks) await sender.addTrack(track);
    } catch (error) {
      const { name } = error as Error;
      if (signal.aborted || name === TrackErrors.MUTE_UNMUTE_IN_PROGRESS) return;
      this.stop();
      const refusal = REFUSALS[name];
      if (!refusal) sendError(`api/Video#${step}`, error);
      dispatch({ type: refusal ?? 'VIDEO_TEST_FAILED' });
    }
  }

  /** Switches the camera off, also one that is still opening. */
  stop(): void {
    this.#filming.abort();
    this.#filming = new AbortController();
  }

  /** Leaves nothing open. */
  cleanUp(): void {
    this.stop();
    this.#stay.abort();
    this.#stay = new AbortController();
    this.#sender = undefined;
  }

  async #connect(signal: AbortSignal): Promise<VideoConnectionHandlers> {
    let step = 'fetchConfig';
    try {
      const { video } = await RequestHelper.getJSON<MediaConfiguration>('/config/web_phone', {
        _: Date.now(),
        resource: this.#room,
      });
      signal.throwIfAborted();
      step = 'connectionInit';
      startLibrary(signal);
      const options = { ...OPTIONS, ...video };
      options.serviceUrl = `${options.bosh}?room=${this.#room}`;
      const [sender] = await Promise.all([this.#open(options, signal), this.#open(options, signal)]);
      return sender;
    } catch (error) {
      // a connection that fails says so by itself
      if (!signal.aborted) {
        this.cleanUp();
        dispatch({ type: 'VIDEO_CONNECTION_ERROR' });
        sendError(`api/Video#${step}`, error);
      }
      throw error;
    }
  }

  #open(options: ConferenceOptions, signal: AbortSignal): Promise<VideoConnectionHandlers> {
    return new Promise((resolve, reject) => {
      // with one connection gone, also later, the other is of no use: the next attempt opens both anew
      const connection = new VideoConnectionHandlers(
        this.#room,
        { ...options },
        () => resolve(connection),
        () => this.cleanUp(),
      );
      endWith(signal, () => {
        reject(signal.reason);
        void connection.stop();
      });
    });
  }
}

/** Makes the conferencing library ready. */
function startLibrary(signal: AbortSignal): void {
  const library = conferencingLibrary();
  if (!library) throw new Error('There is no conferencing library.');
  const { logLevel } = VideoConfiguration.connection;
  if (logLevel) library.setLogLevel(logLevel);
  library.init(VideoConfiguration.init);
  library.mediaDevices.on(MediaDevicesEvents.PERMISSION_PROMPT_SHOWN, tellPrompt);
  endWith(signal, () => library.mediaDevices.off(MediaDevicesEvents.PERMISSION_PROMPT_SHOWN, tellPrompt));
}

export const TestVideoEngine = new VideoLoop();

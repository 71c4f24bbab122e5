import { Logger, sendError } from '@/core/errors';
import { Mutex, Platform, page } from '@/core/platform';
import { SharedAudioContext } from './SharedAudioContext';
import { whenTouched } from './whenTouched';

/** How long half of a move to the side takes, in seconds. */
const PAN_TIME = 0.1;

interface Panning {
  /** Keeps the raw stream flowing: the browser delivers it to no graph otherwise. */
  readonly feed: HTMLAudioElement;
  readonly source: MediaStreamAudioSourceNode;
  readonly panner: StereoPannerNode;
}

type SinkElement = HTMLAudioElement & { setSinkId?(id: string): Promise<void> };

/** Plays one stream, on the chosen speaker, from the chosen side. */
export class AudioPlayer {
  readonly id: string;
  audio: SinkElement | undefined;
  #muted: boolean;
  #volume: number;
  #panning: Panning | undefined;
  /** Ends the wait for a touch, where the browser wants one first. */
  #stopWaiting: (() => void) | undefined;
  readonly #mutex = new Mutex('AudioPlayer');

  constructor(id: string, muted = false, volume = 1) {
    this.id = id;
    this.#muted = muted;
    this.#volume = volume;
  }

  init(): void {
    if (this.audio) return;
    const audio = page.document.createElement('audio');
    audio.autoplay = true;
    audio.volume = this.#volume;
    audio.muted = this.#muted;
    audio.addEventListener('pause', this.#onPause);
    this.audio = audio;
  }

  async play(stream: MediaStream): Promise<void> {
    this.init();
    await this.#mutex.run(() => {
      if (!this.audio) return;
      if (!this.#panning && this.audio.srcObject !== stream) this.audio.srcObject = stream;
      // Not waited for: it ends with the first sound, and whoever is silent must be stoppable too.
      if (stream.active) this.audio.play().catch(this.#refused);
    });
  }

  async resume(): Promise<void> {
    if (this.active && this.audio?.paused) await this.play(this.stream!);
  }

  /** Whoever plays again right away gets an element that this stop doesn't reach. */
  stop(): void {
    this.#endPanning();
    this.#stopWaiting?.();
    const { audio } = this;
    this.audio = undefined;
    if (!audio) return;
    audio.removeEventListener('pause', this.#onPause);
    audio.pause();
    audio.srcObject = null;
  }

  /** Without a device, the sound goes where the system sends it. */
  async setOutput(deviceId = ''): Promise<void> {
    if (!Platform.supportsAudioOutputAPI() || (!deviceId && !this.audio?.sinkId)) return;
    this.init();
    await this.#mutex
      .run(() => this.audio?.setSinkId?.(deviceId))
      .catch((error) => this.#report('setOutput', error));
  }

  get muted(): boolean {
    return this.#muted;
  }
  set muted(muted: boolean) {
    this.init();
    this.#muted = muted;
    this.audio!.muted = muted;
    if (!muted) void this.resume();
  }

  get volume(): number {
    return this.#volume;
  }
  set volume(volume: number) {
    this.#volume = volume;
    if (this.audio) this.audio.volume = volume;
  }

  /** From -1, left, to 1, right. */
  get pan(): number {
    return this.#panning?.panner.pan.value ?? 0;
  }
  set pan(pan: number) {
    this.#panning ??= this.#startPanning();
    this.#panning?.panner.pan.setTargetAtTime(pan, SharedAudioContext.get().currentTime, PAN_TIME);
  }

  get stream(): MediaStream | null {
    return (this.audio?.srcObject as MediaStream | null | undefined) ?? null;
  }
  get active(): boolean {
    return this.stream?.active ?? false;
  }

  #startPanning(): Panning | undefined {
    const stream = this.stream;
    if (!('StereoPannerNode' in page) || !this.audio || !stream?.active) return undefined;
    const feed = page.document.createElement('audio');
    feed.muted = true;
    feed.srcObject = stream;
    const context = SharedAudioContext.get();
    const source = context.createMediaStreamSource(stream);
    // it reads the sound that is there now: a call may move to another connection
    stream.addEventListener('addtrack', this.#panAgain);
    const panner = context.createStereoPanner();
    const destination = context.createMediaStreamDestination();
    source.connect(panner).connect(destination);
    this.audio.srcObject = destination.stream;
    return { feed, source, panner };
  }

  readonly #panAgain = (): void => {
    if (!this.#panning || !this.audio) return;
    const { pan } = this;
    this.audio.srcObject = this.#panning.feed.srcObject;
    this.#endPanning();
    this.pan = pan;
  };

  #endPanning(): void {
    if (!this.#panning) return;
    const { feed, source, panner } = this.#panning;
    (feed.srcObject as MediaStream | null)?.removeEventListener('addtrack', this.#panAgain);
    source.disconnect();
    panner.disconnect();
    feed.srcObject = null;
    this.#panning = undefined;
  }

  readonly #onPause = (): void => {
    Logger.info(`AudioPlayer ${this.id}`, 'pause');
    // there the system pauses on purpose, and the keep-alive resumes
    if (!Platform.isIosBrowser()) void this.resume();
  };

  readonly #refused = (error: Error): void => {
    if (error.name !== 'NotAllowedError') {
      this.#report('play', error);
      return;
    }
    Logger.info(`AudioPlayer ${this.id}`, 'waits for a touch');
    this.#stopWaiting?.();
    this.#stopWaiting = whenTouched(() => void this.resume());
  };

  #report(operation: 'play' | 'setOutput', error: unknown): void {
    // a stop, or the next stream, came in between
    if ((error as Error).name === 'AbortError') return;
    Logger.warn(`AudioPlayer#${operation}`, this.id, error);
    sendError(`AudioPlayer#${operation}`, error, `PlayerID=${this.id}`);
  }
}

/** Plays what belongs to the viewer's own call, beside the people in it. */
export const sharedPlayer = new AudioPlayer('shared');

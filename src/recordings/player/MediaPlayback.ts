import { Emitter, type StoreEvents } from '@/core/dispatcher';

/** What plays: an audio or video element, or something that behaves like one. */
export type MediaDriver = Pick<HTMLMediaElement, 'play' | 'pause' | 'currentTime' | 'volume' | 'muted'>;

export interface PlaybackState {
  /** The file is fetched; before that nothing is known of it. */
  readonly loadUrl: boolean;
  /** In seconds, like all times here. */
  readonly currentTime: number;
  readonly progress: number;
  readonly duration: number;
  readonly volume: number;
  readonly isPlaying: boolean;
  readonly isMuted: boolean;
  readonly minimized: boolean;
  readonly showControls: boolean;
  readonly seekToQueue: number | null;
  readonly queuePlay: boolean;
}

const INITIAL: PlaybackState = {
  loadUrl: false,
  currentTime: 0,
  progress: 0,
  duration: 0.1,
  volume: 1,
  isPlaying: false,
  isMuted: false,
  minimized: false,
  showControls: true,
  seekToQueue: null,
  queuePlay: false,
};
/** Whoever turns the sound on wants to hear something. */
const LEAST_VOLUME = 0.1;

/** Where one player is, and what can be done with it. Its controls and its media element both follow it. */
export class MediaPlayback extends Emitter<StoreEvents> {
  #state: PlaybackState;
  #driver: MediaDriver | null = null;
  #lastVolume = 1;

  constructor(startMinimized = false) {
    super();
    this.#state = { ...INITIAL, minimized: startMinimized };
  }

  getState = (): PlaybackState => this.#state;
  set = (change: Partial<PlaybackState>): void => {
    this.#state = { ...this.#state, ...change };
    this.emit('CHANGE');
  };

  /** The media element has come, or is gone. */
  attach = (driver: MediaDriver | null): void => {
    this.#driver = driver;
    if (driver) this.#drive();
  };

  play = (): void => this.#become({ loadUrl: true, minimized: false, isPlaying: true });
  pause = (): void => this.#become({ isPlaying: false, showControls: true });
  playPause = (): void =>
    this.#become({ loadUrl: true, minimized: false, isPlaying: !this.#state.isPlaying });
  stop = (): void => {
    this.#become({
      loadUrl: false,
      isPlaying: false,
      currentTime: 0,
      progress: 0,
      duration: 0,
      showControls: true,
    });
  };
  seekTo = (currentTime: number): void => {
    if (this.#driver) this.#driver.currentTime = currentTime;
    this.set({ loadUrl: true, currentTime });
  };
  /** Goes there as soon as it plays. */
  queueSeekTo = (seekToQueue: number): void => this.set({ loadUrl: true, seekToQueue });
  /** Plays as soon as it can. */
  queuePlay = (): void => this.set({ loadUrl: true, queuePlay: true });

  mute = (isMuted = true): void => {
    const { volume } = this.#state;
    if (isMuted) this.#lastVolume = volume;
    this.#become({ isMuted, volume: isMuted ? 0 : this.#lastVolume > 0 ? this.#lastVolume : LEAST_VOLUME });
  };
  unmute = (): void => this.mute(false);
  muteUnmute = (): void => this.mute(!this.#state.isMuted);
  setVolume = (volume: number): void => {
    const isMuted = volume <= 0;
    if (isMuted !== this.#state.isMuted) this.mute(isMuted);
    else this.#lastVolume = volume;
    this.#become({ volume });
  };

  // What the media element reports

  started = (): void => {
    const { seekToQueue } = this.#state;
    if (seekToQueue) this.seekTo(seekToQueue);
    this.set({ isPlaying: true, queuePlay: false, seekToQueue: null });
  };
  ready = (): void => {
    if (!this.#state.queuePlay) return;
    this.set({ queuePlay: false });
    this.play();
  };

  #become(change: Partial<PlaybackState>): void {
    this.set(change);
    this.#drive();
  }
  #drive(): void {
    const driver = this.#driver;
    const { isPlaying, volume, isMuted } = this.#state;
    if (!driver) return;
    driver.volume = Math.min(1, Math.max(0, volume));
    driver.muted = isMuted;
    if (!isPlaying) driver.pause();
    // A browser that wants a press of a button first says so by an error, which the player shows as paused.
    else void driver.play()?.catch(({ name }: Error) => name === 'NotAllowedError' && this.pause());
  }
}

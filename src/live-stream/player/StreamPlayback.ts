import type Hls from 'hls.js';
import type { HlsConfig, Loader, PlaylistLoaderContext } from 'hls.js';
import { Logger } from '@/core/errors';
import { pooledAddress } from './pooledAddress';

/** What became of playing by itself: it needs a press, has no sound, or is heard. */
export type AutoplayState = 'blocked' | 'muted' | 'playing';

export interface PlaybackOptions {
  readonly autoplay: boolean;
  /** Moves on to the servers that share the load, once the stream plays. */
  readonly usePool: boolean;
  readonly onAutoplayResolved: (state: AutoplayState) => void;
  /** Neither the library nor the browser can play it. */
  readonly onUnsupported: () => void;
  readonly loadLibrary?: () => Promise<{ default: typeof Hls }>;
}

const STREAM_TYPE = 'application/vnd.apple.mpegurl';
/** How long a network that has failed is left alone, unless the browser is online sooner. */
const NETWORK_MS = 5_000;
/** After other failures each attempt waits twice as long as the one before, up to a minute. */
const FIRST_MS = 1_000;
const LAST_MS = 60_000;
/** How long a stream has to play to count as well again: its next failure is a new one. */
const WELL_MS = 30_000;
const RELOAD_MS = 1_000;
/** Lower pictures come from the recorder itself, before the others have them. */
const POOL_LINES = 180;

const loadHls = () => import('hls.js/light');

/**
 * Plays one stream in one video element, for hours: it holds little in memory, comes back after failures, and tries to
 * be heard without a press.
 */
export class StreamPlayback {
  readonly #video: HTMLVideoElement;
  readonly #options: PlaybackOptions;
  #address: string;
  #Library: typeof Hls | undefined;
  #stream: Hls | undefined;
  #hasInteracted = false;
  #isOver = false;
  #failures = 0;
  #timer: ReturnType<typeof setTimeout> | undefined;
  #well: ReturnType<typeof setTimeout> | undefined;
  #isOffline = false;
  #hasRecovered = false;

  constructor(video: HTMLVideoElement, address: string, options: PlaybackOptions) {
    this.#video = video;
    this.#address = address;
    this.#options = options;
  }

  get hasInteracted(): boolean {
    return this.#hasInteracted;
  }

  async start(): Promise<void> {
    window.addEventListener('online', this.#goOn);
    try {
      this.#Library = (await (this.#options.loadLibrary ?? loadHls)()).default;
    } catch (error) {
      Logger.error('HLSPlayer: error', error);
    }
    if (this.#isOver) return;
    if (this.#Library?.isSupported()) this.#startLibrary(this.#Library);
    else this.#playDirectly();
  }
  end(): void {
    this.#isOver = true;
    window.removeEventListener('online', this.#goOn);
    clearTimeout(this.#timer);
    clearTimeout(this.#well);
    this.#stream?.destroy();
    this.#video.onerror = null;
    this.#video.onloadedmetadata = null;
    if (!this.#stream) this.#video.removeAttribute('src');
  }

  unmute(): void {
    this.#hasInteracted = true;
    this.#video.muted = false;
  }
  unpause(): void {
    this.#hasInteracted = true;
    this.#video.play().catch(() => undefined);
    this.#video.muted = false;
  }

  async tryAutoplay(): Promise<void> {
    if (!this.#options.autoplay || this.#isOver) return;
    const video = this.#video;
    // The start of another picture stops the first attempt, which refuses nothing.
    const isRefused = ({ name }: Error) => name !== 'AbortError';
    try {
      Logger.debug('HLSPlayer: attempting autoplay (with sound)');
      await video.play();
      return;
    } catch (error) {
      if (!isRefused(error as Error) || this.#isOver) return;
    }
    try {
      video.muted = true;
      Logger.debug('HLSPlayer: attempting autoplay (without sound / muted)');
      await video.play();
    } catch (error) {
      if (!isRefused(error as Error) || this.#isOver) return;
      this.#options.onAutoplayResolved('blocked');
      Logger.debug('HLSPlayer: autoplay failed, manually starting playback required');
    }
  }

  // What the video element reports

  canPlayThrough(): void {
    const { videoHeight } = this.#video;
    // Only its sound has arrived; a second time it has no more than that.
    if (videoHeight === 0 && !this.#hasRecovered) {
      this.#hasRecovered = true;
      this.#later(RELOAD_MS, () => this.#stream?.recoverMediaError());
    } else if (this.#options.usePool && videoHeight > POOL_LINES) {
      const pooled = pooledAddress(this.#address);
      if (pooled === this.#address) {
        if (this.#video.paused && !this.#hasInteracted) void this.tryAutoplay();
        return;
      }
      this.#address = pooled;
      if (this.#stream) void this.tryAutoplay();
      else this.#playDirectly();
    } else void this.tryAutoplay();
  }
  playing(): void {
    if (!this.#hasInteracted) this.#options.onAutoplayResolved(this.#video.muted ? 'muted' : 'playing');
    clearTimeout(this.#well);
    this.#well = setTimeout(() => {
      this.#failures = 0;
    }, WELL_MS);
  }

  #later(ms: number, act: () => void): void {
    clearTimeout(this.#timer);
    this.#timer = setTimeout(act, ms);
  }
  /** Goes on as soon as the network is back, without waiting for the timer. */
  #goOn = () => {
    if (!this.#isOffline) return;
    this.#isOffline = false;
    clearTimeout(this.#timer);
    this.#stream?.loadSource(this.#address);
  };

  #startLibrary(Library: typeof Hls): void {
    this.#stream?.destroy();
    const stream = new Library(settings(Library, () => this.#address));
    this.#stream = stream;
    const { Events, ErrorTypes } = Library;
    stream.on(Events.MEDIA_ATTACHED, () => stream.loadSource(this.#address));
    stream.on(Events.MANIFEST_PARSED, () => void this.tryAutoplay());
    stream.on(Events.ERROR, (_, { type, fatal, details }) => {
      Logger.warn('HLSPlayer: error ', details);
      if (!fatal) return;
      clearTimeout(this.#well);
      if (type === ErrorTypes.NETWORK_ERROR) {
        this.#isOffline = true;
        this.#later(NETWORK_MS, this.#goOn);
        return;
      }
      const isFirst = this.#failures === 0;
      const delay = Math.min(LAST_MS, FIRST_MS * 2 ** this.#failures);
      this.#failures += 1;
      if (type === ErrorTypes.MEDIA_ERROR && isFirst) stream.recoverMediaError();
      else this.#later(delay, () => this.#startLibrary(Library));
    });
    stream.attachMedia(this.#video);
  }

  /** Safari reads streams by itself. */
  #playDirectly(): void {
    const video = this.#video;
    if (!video.canPlayType(STREAM_TYPE)) {
      Logger.warn(`HLSPlayer: cant play type: ${STREAM_TYPE}`);
      this.#options.onUnsupported();
      return;
    }
    const address = this.#address;
    video.onerror = () => {
      Logger.warn('HLSPlayer: error playing video', video.error?.code);
      this.#later(RELOAD_MS, () => {
        if (video.paused && this.#address === address) video.load();
      });
    };
    video.onloadedmetadata = () => {
      video.onerror = null;
      void this.tryAutoplay();
    };
    video.src = address;
  }
}

/** Little is held, before and behind what plays: people watch for hours. */
function settings(Library: typeof Hls, getAddress: () => string): Partial<HlsConfig> {
  const { manifestLoadPolicy, loader: BasicLoader } = Library.DefaultConfig;
  const first = getAddress();
  /** Asks for the list of parts where the stream is now: it may have moved to other servers. */
  class ListLoader extends (BasicLoader as unknown as new (
    config: HlsConfig,
  ) => Loader<PlaylistLoaderContext>) {
    override load(...[context, ...rest]: Parameters<Loader<PlaylistLoaderContext>['load']>): void {
      if (String(context.type) === 'level' && context.url === first) context.url = getAddress();
      super.load(context, ...rest);
    }
  }
  return {
    debug: false,
    enableWorker: false,
    maxBufferLength: 30,
    maxMaxBufferLength: 30,
    backBufferLength: 10,
    liveSyncDurationCount: 1,
    liveDurationInfinity: false,
    manifestLoadPolicy: {
      default: {
        ...manifestLoadPolicy.default,
        errorRetry: { maxNumRetry: 5, retryDelayMs: 2_000, maxRetryDelayMs: 64_000 },
      },
    },
    pLoader: ListLoader as unknown as HlsConfig['pLoader'],
  };
}

import type { VideoTrack } from '@/meeting/state';

/** What a video is shown as. These never change for one participant and kind. */
export interface ShownVideo {
  readonly participantId: number;
  readonly track: VideoTrack;
  readonly isSelf: boolean;
  readonly isMirrored: boolean;
}

export interface PooledVideo {
  readonly key: string;
  /** Travels from place to place with the video in it. */
  readonly node: HTMLElement;
  video: ShownVideo;
  /** Whether there is a picture, and whoever waits for it. */
  isPlaying: boolean;
  onPlay: (() => void) | undefined;
  /** Since when nobody shows it. */
  restsSince: number | undefined;
}

type Place = { readonly host: HTMLElement; readonly pooled: PooledVideo };

/** Who comes back within this time, from behind a shared screen say, is seen at once. */
const REST_MS = 30_000;

/**
 * Keeps the video elements while the layout around them changes: whoever stops showing a video and whoever shows it
 * next hand over the same element, which plays on.
 */
export class VideoPool {
  #videos: readonly PooledVideo[] = [];
  readonly #places = new Map<string, Place>();
  readonly #listeners = new Set<() => void>();
  #sweep: ReturnType<typeof setTimeout> | undefined;
  readonly #now: () => number;

  constructor(now = () => performance.now()) {
    this.#now = now;
  }

  /** Ends the pool: nothing will be shown any more. */
  end(): void {
    clearTimeout(this.#sweep);
    this.#videos = [];
  }

  subscribe = (listener: () => void): (() => void) => {
    this.#listeners.add(listener);
    return () => void this.#listeners.delete(listener);
  };
  getAll = (): readonly PooledVideo[] => this.#videos;

  /** Shows a video in `host` until the function that it gives is called. */
  show(host: HTMLElement, video: ShownVideo, onPlay?: () => void): () => void {
    const pooled = this.#take(video);
    const place = { host, pooled };
    this.#places.set(pooled.key, place);
    pooled.onPlay = onPlay;
    pooled.restsSince = undefined;
    host.append(pooled.node);
    if (pooled.isPlaying) onPlay?.();
    return () => {
      if (this.#places.get(pooled.key) !== place) return;
      this.#places.delete(pooled.key);
      pooled.onPlay = undefined;
      pooled.restsSince = this.#now();
      this.#sweep ??= setTimeout(this.#removeRested, REST_MS);
    };
  }

  /** The element of this video; a second one only while the first is shown elsewhere. */
  #take(video: ShownVideo): PooledVideo {
    const name = `${video.participantId}-${video.track.videoType ?? 'camera'}`;
    let key = name;
    for (let copy = 2; this.#places.has(key); copy++) key = `${name}-${copy}`;
    const held = this.#videos.find((one) => one.key === key);
    if (!held) {
      const pooled = {
        key,
        node: createNode(),
        video,
        isPlaying: false,
        onPlay: undefined,
        restsSince: undefined,
      };
      this.#set([...this.#videos, pooled]);
      return pooled;
    }
    if (held.video.track.stream !== video.track.stream) held.isPlaying = false;
    if (!isSame(held.video, video)) {
      held.video = video;
      this.#set([...this.#videos]);
    }
    return held;
  }

  readonly #removeRested = (): void => {
    const now = this.#now();
    const hasRested = ({ restsSince }: PooledVideo) =>
      restsSince !== undefined && now - restsSince >= REST_MS;
    const left = this.#videos.filter((one) => !hasRested(one));
    if (left.length < this.#videos.length) this.#set(left);
    const isNeeded = left.some(({ restsSince }) => restsSince !== undefined);
    this.#sweep = isNeeded ? setTimeout(this.#removeRested, REST_MS) : undefined;
  };

  #set(videos: readonly PooledVideo[]): void {
    this.#videos = videos;
    for (const listener of this.#listeners) listener();
  }
}

function createNode(): HTMLElement {
  const node = document.createElement('div');
  node.className = 'lasting-video';
  return node;
}

const isSame = (a: ShownVideo, b: ShownVideo) =>
  a.track.stream === b.track.stream && a.isSelf === b.isSelf && a.isMirrored === b.isMirrored;

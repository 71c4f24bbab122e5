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
}

type Place = { readonly host: HTMLElement; readonly pooled: PooledVideo };

/**
 * Keeps the video elements while the layout around them changes: whoever stops showing a video and whoever shows it
 * next within the same drawing hand over the same element, which plays on.
 */
export class VideoPool {
  #videos: readonly PooledVideo[] = [];
  readonly #places = new Map<string, Place>();
  readonly #listeners = new Set<() => void>();
  #sweep: ReturnType<typeof setTimeout> | undefined;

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
    host.append(pooled.node);
    if (pooled.isPlaying) onPlay?.();
    return () => {
      if (this.#places.get(pooled.key) !== place) return;
      this.#places.delete(pooled.key);
      pooled.onPlay = undefined;
      // whoever shows it next does so before anything else can happen
      this.#sweep ??= setTimeout(() => this.#removeUnused());
    };
  }

  /** The element of this video; a second one only while the first is shown elsewhere. */
  #take(video: ShownVideo): PooledVideo {
    const name = `${video.participantId}-${video.track.videoType ?? 'camera'}`;
    let key = name;
    for (let copy = 2; this.#places.has(key); copy++) key = `${name}-${copy}`;
    const held = this.#videos.find((one) => one.key === key);
    if (!held) {
      const pooled = { key, node: createNode(), video, isPlaying: false, onPlay: undefined };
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

  #removeUnused(): void {
    this.#sweep = undefined;
    const used = this.#videos.filter(({ key }) => this.#places.has(key));
    if (used.length < this.#videos.length) this.#set(used);
  }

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

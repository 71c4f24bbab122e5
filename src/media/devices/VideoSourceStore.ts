import { Dispatcher, Store } from '@/core/dispatcher';

/** One camera position of a meeting room that sends several cameras at once. */
export interface VideoSource {
  readonly id: number;
  /** The source's slot in the composed picture. */
  readonly position: number;
  /** Whether its camera is sent. */
  readonly broadcast: boolean;
  readonly display_name?: string;
  /** Picks the camera by its label. */
  readonly device_label_regex_as_regex?: RegExp | string | null;
  readonly numeric_aspect_ratio?: number;
  readonly flip_x?: boolean;
  readonly flip_y?: boolean;
}

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    RECEIVE_VIDEO_SOURCES: { sources: readonly VideoSource[] };
  }
}

interface SourcesState {
  readonly sources: readonly VideoSource[] | undefined;
}

const NONE: readonly VideoSource[] = [];

/** The camera positions that the meeting's company has set up. */
class VideoSources extends Store<SourcesState> {
  protected override handlers = this.handle({
    RECEIVE_VIDEO_SOURCES: (state, { sources }) => {
      state.sources = [...sources];
    },
    ACCOUNT_SIGN_OUT: (state) => {
      state.sources = undefined;
    },
  });

  isLoaded = () => this.state.sources !== undefined;
  all = () => this.state.sources ?? NONE;
  findByAttribute = <K extends keyof VideoSource>(key: K, value: VideoSource[K]) =>
    this.all().find((source) => source[key] === value);
}

export const VideoSourceStore = new VideoSources({ sources: undefined }, Dispatcher);

/** What the meeting asks of the media engine. */
export interface MediaEngine {
  /** True when the microphone is sent afterwards. */
  startAudio(): Promise<boolean>;
  /** True when the microphone is no longer sent. */
  stopAudio(): Promise<boolean>;
  disableCamera(): void;
  /** Connects the meeting to the telephone network; true when it is. */
  createMediaBridge(): Promise<boolean>;
  toggleE2EE(on: boolean): unknown;
  /** Where the statistics go. */
  setStatsUrl(target: StatsTarget): void;
}

export interface StatsTarget {
  readonly method: string;
  readonly url: string;
}

const ABSENT: MediaEngine = {
  startAudio: async () => false,
  stopAudio: async () => false,
  disableCamera: () => undefined,
  createMediaBridge: async () => false,
  toggleE2EE: () => undefined,
  setStatsUrl: () => undefined,
};

/**
 * The meeting's way to its media. The engine is loaded late and connects itself; before that there is no
 * microphone to switch, and the answers say so.
 */
export class CallMediaPort implements MediaEngine {
  /** The name of the media room, as the loaded meeting has it. */
  room = '';
  #statsUrl: StatsTarget | undefined;
  #engine = ABSENT;

  /** Answers the function that disconnects. */
  connect(engine: MediaEngine): () => void {
    this.#engine = engine;
    if (this.#statsUrl) engine.setStatsUrl(this.#statsUrl);
    return () => {
      if (this.#engine === engine) this.#engine = ABSENT;
    };
  }

  startAudio = () => this.#engine.startAudio();
  stopAudio = () => this.#engine.stopAudio();
  disableCamera = () => this.#engine.disableCamera();
  createMediaBridge = () => this.#engine.createMediaBridge();
  toggleE2EE = (on: boolean) => this.#engine.toggleE2EE(on);
  setStatsUrl(target: StatsTarget): void {
    this.#statsUrl = target;
    this.#engine.setStatsUrl(target);
  }
}

export const CallMedia = new CallMediaPort();

import { Logger } from '@/core/errors';
import { Mutex, page } from '@/core/platform';

type SinkElement = HTMLAudioElement & { setSinkId?(id: string): Promise<void> };

export interface PlayOptions {
  /** The speaker; without one the default that was set, with an empty one whichever was used last. */
  readonly deviceId?: string;
  /** The sound is over, or another one has taken its place. Never called for one that repeats. */
  readonly onended?: () => void;
}

/** Plays one short sound at a time. */
export class TonePlayer {
  readonly #create: () => SinkElement;
  readonly #mutex = new Mutex('ToneHelper');
  #audio: SinkElement | undefined;
  #outputDeviceId = '';
  #onended: (() => void) | undefined;

  constructor(create: () => SinkElement = () => new page.Audio()) {
    this.#create = create;
  }

  setOutputDeviceId(deviceId: string): void {
    this.#outputDeviceId = deviceId;
  }

  /** False when the browser refused to play. */
  play(uri: string, volume: number, loop = false, { deviceId, onended }: PlayOptions = {}): Promise<boolean> {
    this.#audio ??= this.#create();
    const audio = this.#audio;
    return this.#mutex.run(async () => {
      this.#interrupt(audio);
      Object.assign(audio, { volume, src: uri, loop });
      const sink = deviceId ?? this.#outputDeviceId;
      if (sink && audio.setSinkId)
        await audio.setSinkId(sink).catch((error) => Logger.warn('ToneHelper#setSinkId', error));
      audio.load();
      this.#onended = onended;
      audio.onended = () => this.#end();
      try {
        await audio.play();
        return true;
      } catch (error) {
        Logger.warn('ToneHelper#play', error);
        this.#onended = undefined;
        return false;
      }
    });
  }

  async pause(): Promise<void> {
    await this.#mutex.run(() => this.#audio && this.#interrupt(this.#audio));
  }

  #interrupt(audio: SinkElement): void {
    audio.pause();
    if (audio.loop) this.#onended = undefined;
    else this.#end();
  }

  #end(): void {
    const onended = this.#onended;
    this.#onended = undefined;
    onended?.();
  }
}

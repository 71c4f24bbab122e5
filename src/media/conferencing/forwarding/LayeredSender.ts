import { log } from '../log';
import type { Layer } from '../signalling/protocol';
import type { VideoType } from '../types';
import { encodingsFor } from './layers';

/** Encodes the one captured picture in the sizes that somebody wants. */
export class LayeredSender {
  readonly #sender: RTCRtpSender;
  #wanted: readonly Layer[] = [];
  #videoType: VideoType | undefined;
  #applied = '';
  #agreed = false;
  #work: Promise<unknown> = Promise.resolve();

  constructor(sender: RTCRtpSender) {
    this.#sender = sender;
  }

  /** The server has answered. It must not take a size that rests at the start for one that never comes. */
  agree(): void {
    this.#agreed = true;
    this.refresh();
  }

  setWanted(wanted: readonly Layer[]): void {
    this.#wanted = wanted;
    this.refresh();
  }

  setVideoType(videoType: VideoType | undefined): void {
    this.#videoType = videoType;
    this.refresh();
  }

  /** Fits the encoder to the picture's size of now. */
  refresh(): void {
    this.#work = this.#work
      .then(() => this.#apply())
      .catch((error) => log.warn('the encoder refused its settings', error));
  }

  async #apply(): Promise<void> {
    // the connection may have ended meanwhile
    if (!this.#agreed || this.#sender.transport?.state === 'closed') return;
    const { width, height } = this.#sender.track?.getSettings() ?? {};
    const encodings = encodingsFor(this.#wanted, { width, height, videoType: this.#videoType });
    const key = JSON.stringify([encodings, this.#videoType]);
    if (key === this.#applied) return;
    const parameters = this.#sender.getParameters();
    for (const encoding of parameters.encodings)
      Object.assign(
        encoding,
        encodings.find(({ rid }) => rid === encoding.rid),
      );
    Object.assign(parameters, {
      degradationPreference: this.#videoType === 'desktop' ? 'maintain-resolution' : 'maintain-framerate',
    });
    await this.#sender.setParameters(parameters);
    this.#applied = key;
  }
}

import { log } from '../log';
import type { VideoType } from '../types';
import { encodingFor, type VideoRequest } from './encoding';

/** How long a picture keeps its size: its first moments are coarse, and the encoder would make it small for many seconds. */
const BEGINNING_MS = 4_000;

/** Sends the one captured picture to one receiver, as large and fast as that receiver asked for. */
export class VideoSender {
  readonly #sender: RTCRtpSender;
  #request: VideoRequest;
  readonly #countReceivers: () => number;
  #videoType: VideoType | undefined;
  #applied = '';
  #agreed = false;
  #hasBegun = false;
  #work: Promise<unknown> = Promise.resolve();

  constructor(sender: RTCRtpSender, request: VideoRequest, countReceivers: () => number) {
    this.#sender = sender;
    this.#request = request;
    this.#countReceivers = countReceivers;
  }

  /** The two sides have agreed on the line: from here on the encoder can be set. */
  agree(): void {
    if (this.#agreed) return;
    this.#agreed = true;
    this.refresh();
    setTimeout(() => {
      this.#hasBegun = true;
      this.refresh();
    }, BEGINNING_MS);
  }

  setRequest(request: VideoRequest): Promise<void> {
    this.#request = request;
    return this.refresh();
  }

  setVideoType(videoType: VideoType | undefined): Promise<void> {
    this.#videoType = videoType;
    return this.refresh();
  }

  /** Fits the encoder to the request and to the picture's size of now. */
  refresh(): Promise<void> {
    this.#work = this.#work
      .then(() => this.#apply())
      .catch((error) => log.warn('the encoder refused its settings', error));
    return this.#work as Promise<void>;
  }

  async #apply(): Promise<void> {
    // the connection may have ended meanwhile
    if (!this.#agreed || this.#sender.transport?.state === 'closed') return;
    const { width, height } = this.#sender.track?.getSettings() ?? {};
    const encoding = encodingFor(this.#request, {
      width,
      height,
      videoType: this.#videoType,
      receivers: this.#countReceivers(),
    });
    // of a screen the letters must stay sharp, of a person the movement must stay smooth
    const keepsSize = this.#videoType === 'desktop' || !this.#hasBegun;
    const key = JSON.stringify([encoding, keepsSize]);
    // reading them stops the page until a busy encoder has time for it
    if (key === this.#applied) return;
    const parameters = this.#sender.getParameters();
    if (!parameters.encodings[0]) return;
    Object.assign(parameters.encodings[0], encoding);
    if (encoding.maxFramerate === undefined) delete parameters.encodings[0].maxFramerate;
    Object.assign(parameters, {
      degradationPreference: keepsSize ? 'maintain-resolution' : 'maintain-framerate',
    });
    await this.#sender.setParameters(parameters);
    this.#applied = key;
  }
}

import { log } from '../log';
import type { VideoType } from '../types';
import { encodingFor, type VideoRequest } from './encoding';

/** Sends the one captured picture to one receiver, as large and fast as that receiver asked for. */
export class VideoSender {
  readonly #sender: RTCRtpSender;
  #request: VideoRequest;
  #videoType: VideoType | undefined;
  #applied = '';
  #work: Promise<unknown> = Promise.resolve();

  constructor(sender: RTCRtpSender, request: VideoRequest) {
    this.#sender = sender;
    this.#request = request;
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
      // while the two sides agree, the settings may change between the reading and the writing
      .catch(() => this.#apply())
      .catch((error) => log.warn('the encoder refused its settings', error));
    return this.#work as Promise<void>;
  }

  async #apply(): Promise<void> {
    const { width, height } = this.#sender.track?.getSettings() ?? {};
    const encoding = encodingFor(this.#request, { width, height, videoType: this.#videoType });
    const key = JSON.stringify([encoding, this.#videoType]);
    const parameters = this.#sender.getParameters();
    if (key === this.#applied || !parameters.encodings[0]) return;
    Object.assign(parameters.encodings[0], encoding);
    if (encoding.maxFramerate === undefined) delete parameters.encodings[0].maxFramerate;
    // of a screen the letters must stay sharp, of a person the movement must stay smooth
    Object.assign(parameters, {
      degradationPreference: this.#videoType === 'desktop' ? 'maintain-resolution' : 'maintain-framerate',
    });
    await this.#sender.setParameters(parameters);
    this.#applied = key;
  }
}

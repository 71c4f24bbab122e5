import { page, SPEAKERLESS } from '@/core/platform';

/**
 * The sound of a film as one track. What the browser captures of it ends with the film, and is another track when the
 * film is played again: whoever listens has only this one.
 */
export class LastingSound {
  readonly #context: AudioContext = new page.AudioContext(SPEAKERLESS);
  readonly #out = this.#context.createMediaStreamDestination();
  readonly #element: HTMLMediaElement;
  readonly #capture: () => MediaStream;
  #source: MediaStreamAudioSourceNode | undefined;
  #heard: MediaStreamTrack;

  constructor(element: HTMLMediaElement, first: MediaStreamTrack, capture: () => MediaStream) {
    this.#element = element;
    this.#capture = capture;
    this.#heard = first;
    this.#hear(first);
    element.addEventListener('playing', this.#playing);
  }

  get track(): MediaStreamTrack | undefined {
    return this.#out.stream.getAudioTracks()[0];
  }

  end(): void {
    this.#element.removeEventListener('playing', this.#playing);
    this.#heard.stop();
    void this.#context.close().catch(() => undefined);
  }

  readonly #playing = (): void => {
    if (this.#context.state !== 'running') void this.#context.resume().catch(() => undefined);
    if (this.#heard.readyState === 'live') return;
    const again = this.#capture();
    // the picture is taken from the element itself
    for (const track of again.getVideoTracks()) track.stop();
    const [sound] = again.getAudioTracks();
    if (sound) this.#hear(sound);
  };

  #hear(track: MediaStreamTrack): void {
    this.#heard = track;
    this.#source?.disconnect();
    this.#source = this.#context.createMediaStreamSource(new MediaStream([track]));
    this.#source.connect(this.#out);
  }
}

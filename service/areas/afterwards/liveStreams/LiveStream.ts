import { type Fragment, type Header, readFragments } from './readFragments';

/** How many parts the list has for players: people who come in begin near its end. */
const LISTED = 6;
/** How many parts are kept: a few more, for those who read the list a moment ago. */
const KEPT = 12;

interface Part {
  readonly number: number;
  readonly bytes: Buffer;
  readonly seconds: number;
}

/** One film as people watch it while it is made: its last seconds, and a list of them (HLS). It never grows. */
export class LiveStream {
  #read = readFragments();
  #header: Buffer | undefined;
  #parts: Part[] = [];
  #count = 0;
  #longest = 1;
  #isOver = false;

  /** Takes the next piece of the film, and answers what was complete with it. */
  add(piece: Uint8Array): readonly (Header | Fragment)[] {
    const complete = this.#read(piece);
    for (const found of complete) {
      if (found.kind === 'header') {
        this.#header = found.bytes;
        continue;
      }
      this.#parts.push({ number: this.#count++, bytes: found.bytes, seconds: found.seconds });
      this.#longest = Math.max(this.#longest, Math.round(found.seconds));
      if (this.#parts.length > KEPT) this.#parts.shift();
    }
    return complete;
  }
  /** Nothing follows: players stop at the end, and don't wait. */
  end(): void {
    this.#isOver = true;
  }

  /** There is something to see. */
  get isReady(): boolean {
    return this.#header !== undefined && this.#parts.length > 0;
  }

  getList(): string {
    const listed = this.#parts.slice(-LISTED);
    return [
      '#EXTM3U',
      '#EXT-X-VERSION:7',
      `#EXT-X-TARGETDURATION:${this.#longest}`,
      `#EXT-X-MEDIA-SEQUENCE:${listed[0]?.number ?? 0}`,
      '#EXT-X-MAP:URI="header.mp4"',
      ...listed.flatMap(({ number, seconds }) => [`#EXTINF:${seconds.toFixed(3)},`, `${number}.m4s`]),
      ...(this.#isOver ? ['#EXT-X-ENDLIST'] : []),
      '',
    ].join('\n');
  }
  getHeader = (): Buffer | undefined => this.#header;
  getPart = (number: number): Buffer | undefined => this.#parts.find((part) => part.number === number)?.bytes;
}

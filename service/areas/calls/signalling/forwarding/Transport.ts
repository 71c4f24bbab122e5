import type { ForwardingAnswer, Layer } from '../../../../../src/media/conferencing/signalling/protocol';
import type { MediaKind } from '../../../../../src/media/conferencing/types';
import { type Handle, type JanusLink, type Line, MissingFeed } from './JanusLink';

/** A sound or picture that somebody sends. */
export interface Stream {
  feed: string;
  mid: string;
}

interface Options {
  room: string;
  /** The server's name for it: the endpoint that it belongs to, and which of its connections it is. */
  feed: string;
  link: JanusLink;
  receives: boolean;
  /** What it should get. */
  streams(): Stream[];
  layerOf(stream: Stream): Layer;
  nameOf(stream: Stream): string;
  tell(answer: ForwardingAnswer): void;
  /** What it sends reaches the server. */
  onUp(): void;
  onBroken(): void;
}

/** A page always sends its sound over the first line, its picture over the second. */
export const MIDS: Record<MediaKind, string> = { audio: '0', video: '1' };
/** A page answers at once, unless it is gone or asleep, or its computer has its hands full: starting over costs that more. */
const ANSWER_MS = 45_000;
/**
 * When a picture pauses for so long, the server takes its smaller size meanwhile, and asks the sender for a whole picture in
 * each. A screen on which nothing moves comes once a second; the server's own quarter of a second is too short for that.
 */
const PATIENCE_US = 2_500_000;
/** How long it takes at most until a participant who has left is known to be gone. */
const NEWS_MS = 500;

const keyOf = ({ feed, mid }: Stream) => `${feed}/${mid}`;

/** The two connections of one page to a forwarding server: one sends, one receives. */
export class Transport {
  isUp = false;
  private over = false;
  private readonly options: Options;
  private readonly handles: Handle[] = [];
  private receiving: Handle | undefined;
  private lines: readonly Line[] = [];
  private isJoined = false;
  /** What the server was told last of the picture on each receiving line. */
  private readonly chosen = new Map<string, string>();
  private answered: ((sdp: string) => void) | undefined;
  private work: Promise<unknown> = Promise.resolve();
  private isAsked = false;
  /** What the server has taken of this page's offer. */
  private sent: readonly Line[] = [];
  private again: NodeJS.Timeout | undefined;

  constructor(options: Options) {
    this.options = options;
  }

  async open(offer: string) {
    const { room, feed, receives } = this.options;
    const [sending, receiving] = await Promise.all([
      this.attach((event) => event === 'webrtcup' && this.rise()),
      receives ? this.attach(() => undefined) : undefined,
    ]);
    this.receiving = receiving;
    const join = { request: 'joinandconfigure', ptype: 'publisher', room, id: feed, bitrate: 0 };
    const { jsep, lines } = await sending.ask(join, { type: 'offer', sdp: offer });
    if (!jsep) throw new Error('The forwarding server gave no answer.');
    this.sent = lines;
    this.options.tell({ answer: jsep.sdp });
    this.refresh();
  }

  /** Whether the server has a line of this kind: it refuses all wishes of a page that asks for one that isn't there. */
  sends(kind: MediaKind) {
    const isLine = ({ type, mid, disabled }: Line) => type === kind && mid === MIDS[kind] && !disabled;
    return this.isUp && this.sent.some(isLine);
  }

  /** The page has answered the last offer. */
  answer(sdp: string) {
    this.answered?.(sdp);
  }

  /** Follows a change: an endpoint sends more or less than before, or this page wants something else. */
  refresh() {
    if (this.isAsked || !this.receiving) return;
    this.isAsked = true;
    this.work = this.work
      .then(() => {
        this.isAsked = false;
        return this.over ? undefined : this.subscribe();
      })
      .catch((error) => {
        if (!(error instanceof MissingFeed)) return this.fail(error);
        clearTimeout(this.again);
        this.again = setTimeout(() => this.refresh(), NEWS_MS);
      });
  }

  close() {
    this.over = true;
    clearTimeout(this.again);
    for (const handle of this.handles) handle.detach();
  }

  private async attach(hear: (event: string) => void) {
    const handle = await this.options.link.attach((event) => {
      if (this.over) return;
      if (event === 'hangup' || event === 'detached') this.fail(event);
      else hear(event);
    });
    this.handles.push(handle);
    // whoever was removed meanwhile stays out
    if (this.over) {
      handle.detach();
      throw new Error('The connection was given up.');
    }
    return handle;
  }

  private rise() {
    this.isUp = true;
    this.options.onUp();
  }

  private fail(reason: unknown) {
    if (this.over) return;
    // pages that close end their connections first
    if (reason instanceof Error) console.warn('Forwarding: a connection ended.', reason.message);
    this.close();
    this.options.tell({ broken: true });
    this.options.onBroken();
  }

  /** Brings what comes in to what should, one change after the other. */
  private async subscribe() {
    const { room, streams } = this.options;
    const held = this.lines.filter(({ feed_id }) => feed_id).map(streamOf);
    const wanted = streams();
    const without = (some: Stream[], others: Stream[]) => {
      const keys = new Set(others.map(keyOf));
      return some.filter((stream) => !keys.has(keyOf(stream)));
    };
    const [subscribe, unsubscribe] = [without(wanted, held), without(held, wanted)];
    if (subscribe.length + unsubscribe.length > 0) {
      const asked = subscribe.map((stream) => ({ ...stream, ...this.choiceOf(stream) }));
      const { lines, jsep } = await this.receiving!.ask(
        this.isJoined
          ? {
              request: 'update',
              ...(subscribe.length > 0 && { subscribe: asked }),
              ...(unsubscribe.length > 0 && { unsubscribe }),
            }
          : {
              request: 'join',
              ptype: 'subscriber',
              room,
              autoupdate: false,
              use_msid: false,
              streams: asked,
            },
      );
      this.isJoined = true;
      // where nothing changes the server names none
      if (lines.length > 0) this.lines = lines;
      if (jsep) await this.agree(jsep.sdp);
    }
    await this.choose();
  }

  private async agree(offer: string) {
    const names = this.lines
      .filter(({ feed_id }) => feed_id)
      .map((line) => [line.mid, this.options.nameOf(streamOf(line))]);
    const answer = new Promise<string>((resolve, reject) => {
      const late = setTimeout(() => reject(new Error('The page gave no answer.')), ANSWER_MS);
      this.answered = (sdp) => {
        clearTimeout(late);
        resolve(sdp);
      };
    });
    // a browser takes two tracks with one name for the same, and the server counts from 0 on each connection
    const named = offer.replace(/(msid:\S+ \S+)/g, `$1-${this.options.feed}`);
    this.options.tell({ offer: named, lines: Object.fromEntries(names) });
    await this.receiving!.ask({ request: 'start' }, { type: 'answer', sdp: await answer });
  }

  /** Tells the server which size of each picture to send, where that has changed. */
  private async choose() {
    const streams = [];
    for (const line of this.lines) {
      if (line.type !== 'video' || !line.feed_id) continue;
      const choice = this.choiceOf(streamOf(line));
      const key = JSON.stringify([line.feed_id, choice]);
      if (this.chosen.get(line.mid) === key) continue;
      this.chosen.set(line.mid, key);
      streams.push({ mid: line.mid, ...choice });
    }
    if (streams.length > 0) await this.receiving!.ask({ request: 'configure', streams });
  }

  private choiceOf(stream: Stream) {
    if (stream.mid !== MIDS.video) return {};
    const layer = this.options.layerOf(stream);
    return layer === 0 ? { send: false } : { send: true, substream: layer - 1, fallback: PATIENCE_US };
  }
}

const streamOf = ({ feed_id, feed_mid }: Line): Stream => ({ feed: feed_id!, mid: feed_mid! });

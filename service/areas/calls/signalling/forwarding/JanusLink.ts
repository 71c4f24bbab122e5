import { WebSocket } from 'ws';

export interface Description {
  type: 'offer' | 'answer';
  sdp: string;
}

/** A line of a connection, as the room of the server names it. */
export interface Line {
  mid: string;
  type: 'audio' | 'video' | 'data';
  /** The server doesn't take it. */
  disabled?: boolean;
  feed_id?: string;
  feed_mid?: string;
}

interface Said {
  janus: string;
  transaction?: string;
  sender?: number;
  data?: { id: number };
  error?: { reason: string };
  plugindata?: { data: { error?: string; error_code?: number; streams?: Line[] } };
  jsep?: Description;
}

/** What the server answers when somebody has just left, or never sent what is asked for. */
const NO_SUCH_FEED = 428;
export class MissingFeed extends Error {}

interface Waiting {
  /** An "ack" only confirms a message to a room: the answer follows as an event. */
  isConfirmedFirst: boolean;
  resolve(said: Said): void;
  reject(error: Error): void;
}

/** What happens on one of the two connections of a page: "webrtcup", "hangup" and more. */
export type Hear = (event: string) => void;
export type Handle = Awaited<ReturnType<JanusLink['attach']>>;

const ANSWER_MS = 10_000;
/** How often the server hears of us: it forgets a client that keeps quiet for a minute. */
const BEAT_MS = 2_000;
/** How many beats without an answer mean that the server is gone. */
const MISSED_BEATS = 3;

/** The way to one forwarding server. Nobody but this service speaks with it. */
export class JanusLink {
  private readonly socket: WebSocket;
  private readonly secret: string;
  private readonly waiting = new Map<string, Waiting>();
  private readonly handles = new Map<number, Hear>();
  private session: number | undefined;
  private count = 0;
  private missed = 0;
  private beat: NodeJS.Timeout | undefined;

  private constructor(address: string, secret: string) {
    this.secret = secret;
    this.socket = new WebSocket(address, 'janus-protocol', { handshakeTimeout: 3_000 });
  }

  /** `onEnd` hears once that the server doesn't answer any more. */
  static async open(address: string, secret: string, onEnd: () => void) {
    const link = new JanusLink(address, secret);
    const { socket } = link;
    await new Promise((resolve, reject) => socket.on('open', resolve).on('error', reject));
    socket.on('message', (text) => link.hear(JSON.parse(String(text))));
    socket.on('close', () => {
      clearInterval(link.beat);
      for (const { reject } of link.waiting.values()) reject(new Error('The forwarding server is gone.'));
      if (link.session) onEnd();
    });
    try {
      link.session = (await link.send({ janus: 'create' })).data!.id;
    } catch (error) {
      socket.terminate();
      throw error;
    }
    link.beat = setInterval(() => link.ping(), BEAT_MS);
    return link;
  }

  /** One connection of a page: it either sends or receives. */
  async attach(hear: Hear) {
    const { id } = (await this.send({ janus: 'attach', plugin: 'janus.plugin.videoroom' })).data!;
    this.handles.set(id, hear);
    return {
      ask: async (body: object, jsep?: Description) => {
        const said = await this.send({ janus: 'message', handle_id: id, body, ...(jsep && { jsep }) });
        return { lines: said.plugindata?.data.streams ?? [], jsep: said.jsep };
      },
      detach: () => {
        if (this.handles.delete(id)) this.send({ janus: 'detach', handle_id: id }).catch(() => undefined);
      },
    };
  }

  close() {
    this.socket.terminate();
  }

  private ping() {
    if (this.missed >= MISSED_BEATS) return this.socket.terminate();
    this.missed += 1;
    this.send({ janus: 'keepalive' }).catch(() => undefined);
  }

  private send(message: object): Promise<Said> {
    const transaction = String(++this.count);
    const { secret: apisecret, session: session_id } = this;
    return new Promise((resolve, reject) => {
      if (this.socket.readyState !== WebSocket.OPEN)
        return reject(new Error('The forwarding server is gone.'));
      const late = setTimeout(() => {
        this.waiting.delete(transaction);
        reject(new Error('The forwarding server is silent.'));
      }, ANSWER_MS);
      const settled =
        <T>(settle: (value: T) => void) =>
        (value: T) => {
          clearTimeout(late);
          this.waiting.delete(transaction);
          settle(value);
        };
      const isConfirmedFirst = 'body' in message;
      this.waiting.set(transaction, { isConfirmedFirst, resolve: settled(resolve), reject: settled(reject) });
      this.socket.send(
        JSON.stringify({ ...message, transaction, apisecret, ...(session_id && { session_id }) }),
      );
    });
  }

  private hear(said: Said) {
    this.missed = 0;
    const asked = this.waiting.get(said.transaction ?? '');
    if (!asked) return this.handles.get(said.sender ?? 0)?.(said.janus);
    const { error, error_code } = said.plugindata?.data ?? {};
    const failure = said.error?.reason ?? error;
    if (failure) asked.reject(error_code === NO_SUCH_FEED ? new MissingFeed(failure) : new Error(failure));
    else if (said.janus !== 'ack' || !asked.isConfirmedFirst) asked.resolve(said);
  }
}

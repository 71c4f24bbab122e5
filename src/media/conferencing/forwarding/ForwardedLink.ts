import { log } from '../log';
import { startRateFor } from '../peers/encoding';
import { withPauses, withStartRate, withStereo } from '../peers/Negotiation';
import { prefer } from '../peers/pair';
import type { Routes } from '../peers/routes';
import type { ForwardingAnswer, ForwardingRequest, Layer } from '../signalling/protocol';
import type { LocalMediaTrack } from '../tracks/LocalMediaTrack';
import type { CallConnection, MediaKind } from '../types';
import { LayeredSender } from './LayeredSender';
import { RIDS } from './layers';

interface Options {
  routes: Routes;
  stereo: boolean;
  /** What goes over it is encrypted, for its whole life. */
  isProtected: boolean;
  /** Takes each line before anything goes over it. `source`: what comes in there. */
  cover(transceiver: RTCRtpTransceiver, source?: string): void;
  send(request: ForwardingRequest): void;
  way: number;
  /** What comes in over which line has changed. */
  onLines(): void;
  onChange(): void;
  /** The link leads nowhere, or not any more. */
  onBroken(): void;
}

/** A connection that comes about does so in a second or two, unless the computer has its hands full. */
const PATIENCE_MS = { opening: 20_000, disconnected: 3_000 };

/** One pair of connections to a forwarding server: over one this page sends, over the other everything comes in. */
export class ForwardedLink {
  /** The name of the source on each line. */
  lines: Readonly<Record<string, string>> = {};
  readonly #options: Options;
  readonly #sending: RTCPeerConnection;
  readonly #senders = new Map<MediaKind, RTCRtpSender>();
  readonly #picture: LayeredSender;
  #receiving: RTCPeerConnection | undefined;
  #patience: ReturnType<typeof setTimeout> | undefined;
  #work: Promise<unknown> = Promise.resolve();
  #hasArrived = false;
  /** The receiving connection comes about later, with the first who sends. */
  #hasReceived = false;
  #over = false;

  constructor(options: Options) {
    this.#options = options;
    this.#sending = this.#connect();
    const add = (kind: MediaKind, sendEncodings?: RTCRtpEncodingParameters[]) => {
      const transceiver = this.#sending.addTransceiver(kind, { direction: 'sendonly', sendEncodings });
      options.cover(transceiver);
      this.#senders.set(kind, transceiver.sender);
      return transceiver;
    };
    add('audio');
    const video = add(
      'video',
      RIDS.map((rid, index) => ({ rid, scaleResolutionDownBy: 2 ** index })),
    );
    prefer(video, 'VP8');
    this.#picture = new LayeredSender(video.sender);
    this.#patience = setTimeout(() => this.#break('it doesn’t come about'), PATIENCE_MS.opening);
    this.#do(() => this.#offer());
  }

  get isProtected(): boolean {
    return this.#options.isProtected;
  }

  get connected(): boolean {
    return this.#sending.connectionState === 'connected' && this.#isReceiving;
  }

  /** Whether the link worked once, and doesn't now. */
  get interrupted(): boolean {
    const isCut = this.#sending.connectionState !== 'connected' || (this.#hasReceived && !this.#isReceiving);
    return this.#hasArrived && isCut;
  }

  /** Both connections as one: a call has one sound that it sends, and one state. */
  readonly whole: CallConnection = (() => {
    const both = () => [...(this.#receiving ? [this.#receiving] : []), this.#sending];
    const isConnected = () => this.connected;
    return {
      get connectionState() {
        return isConnected()
          ? 'connected'
          : both().find((one) => one.connectionState !== 'connected')!.connectionState;
      },
      getStats: async () =>
        new Map((await Promise.all(both().map((one) => one.getStats()))).flatMap((all) => [...all])),
      getSenders: () => this.#sending.getSenders(),
      getReceivers: () => this.#receiving?.getReceivers() ?? [],
    };
  })();

  /** The picture's size may have changed. */
  refresh(): void {
    this.#picture.refresh();
  }

  /** What comes in over which line. */
  get receivers(): { source: string; receiver: RTCRtpReceiver }[] {
    return (this.#receiving?.getTransceivers() ?? []).flatMap(({ mid, receiver }) => {
      const source = this.lines[mid ?? ''];
      return source ? { source, receiver } : [];
    });
  }

  receive(answer: ForwardingAnswer): void {
    this.#do(async () => {
      if ('broken' in answer) this.#break('the server gave it up');
      else if ('answer' in answer) {
        const agreed = withStartRate(answer.answer, startRateFor(1));
        // music has no pauses
        const sdp = this.#options.stereo ? agreed : withPauses(agreed);
        await this.#sending.setRemoteDescription({ type: 'answer', sdp });
        this.#picture.agree();
      } else await this.#take(answer.offer, answer.lines);
    });
  }

  /** Sends these tracks, or silence and darkness where there are none. */
  setTracks(tracks: ReadonlyMap<MediaKind, LocalMediaTrack>): void {
    this.#do(async () => {
      for (const [kind, sender] of this.#senders) {
        const local = tracks.get(kind);
        const track = local && !local.muted ? local.mediaTrack : null;
        if (sender.track !== track) await sender.replaceTrack(track);
      }
      this.#picture.setVideoType(tracks.get('video')?.videoType);
    });
  }

  setWanted(layers: readonly Layer[]): void {
    this.#picture.setWanted(layers);
  }

  close(): void {
    this.#over = true;
    clearTimeout(this.#patience);
    for (const connection of [this.#sending, this.#receiving]) {
      if (!connection) continue;
      connection.onconnectionstatechange = null;
      connection.close();
    }
  }

  get #isReceiving(): boolean {
    return !this.#receiving || this.#receiving.connectionState === 'connected';
  }

  #connect(): RTCPeerConnection {
    const connection = new RTCPeerConnection({ ...this.#options.routes, bundlePolicy: 'max-bundle' });
    connection.onconnectionstatechange = () => this.#follow(connection);
    return connection;
  }

  /** The server can be reached from everywhere: nobody has to wait for this side's addresses. */
  async #offer(): Promise<void> {
    const { sdp = '' } = await this.#sending.createOffer();
    const offer = this.#options.stereo ? withStereo(sdp) : sdp;
    await this.#sending.setLocalDescription({ type: 'offer', sdp: offer });
    this.#options.send({ way: this.#options.way, offer });
  }

  async #take(sdp: string, lines: Record<string, string>): Promise<void> {
    this.#receiving ??= this.#connect();
    const connection = this.#receiving;
    await connection.setRemoteDescription({ type: 'offer', sdp });
    for (const transceiver of connection.getTransceivers()) {
      const source = lines[transceiver.mid ?? ''];
      // a line may get another owner
      if (source && this.lines[transceiver.mid!] !== source) this.#options.cover(transceiver, source);
    }
    this.lines = lines;
    const { sdp: answer = '' } = await connection.createAnswer();
    const agreed = sdp.includes(';stereo=1') ? withStereo(answer) : answer;
    await connection.setLocalDescription({ type: 'answer', sdp: agreed });
    this.#options.send({ answer: agreed });
    this.#options.onLines();
  }

  #follow({ connectionState }: RTCPeerConnection): void {
    this.#hasReceived ||= this.#receiving?.connectionState === 'connected';
    if (this.connected) {
      clearTimeout(this.#patience);
      if (!this.#hasArrived) this.#options.send({ arrived: true });
      this.#hasArrived = true;
    } else if (connectionState === 'failed') this.#break('it failed');
    else if (connectionState === 'disconnected') {
      clearTimeout(this.#patience);
      this.#patience = setTimeout(() => this.#break('it is silent'), PATIENCE_MS.disconnected);
    }
    this.#options.onChange();
  }

  #break(reason: string): void {
    if (this.#over) return;
    log.warn('a connection to the server ends:', reason);
    this.close();
    this.#options.onBroken();
  }

  /** One change after the other. */
  #do(action: () => Promise<void>): void {
    this.#work = this.#work
      .then(() => (this.#over ? undefined : action()))
      .catch((error) => this.#over || this.#break(String(error)));
  }
}

import { log } from '../log';

export type NegotiationSignal =
  { description: RTCSessionDescriptionInit } | { candidate: RTCIceCandidateInit | null };

interface Options {
  /** Gives way when both sides make an offer at once. One of the two must be. */
  polite: boolean;
  /** Offer the sound of both channels. Whoever is offered it agrees. */
  stereo?: boolean;
  /** What this side's video may take at first, in kbps. */
  startRate?(): number;
  send(signal: NegotiationSignal): void;
  /** After an offer came in, before it is answered: the place to say what this side sends. */
  prepareAnswer(): Promise<void>;
}

/**
 * Keeps two sides of a peer connection in agreement, whoever wants to change something, and both at once. Signals
 * must arrive in the order in which they were sent.
 */
export class Negotiation {
  readonly #connection: RTCPeerConnection;
  readonly #options: Options;
  #makingOffer = false;
  #ignoringOffer = false;
  #signals: Promise<unknown> = Promise.resolve();

  constructor(connection: RTCPeerConnection, options: Options) {
    this.#connection = connection;
    this.#options = options;
    connection.onnegotiationneeded = () => this.#offer();
    connection.onicecandidate = ({ candidate }) =>
      options.send({ candidate: candidate ? candidate.toJSON() : null });
  }

  /** One signal after the other. */
  receive(signal: NegotiationSignal): Promise<void> {
    const result = this.#signals.then(() =>
      this.#connection.signalingState === 'closed' ? undefined : this.#handle(signal),
    );
    this.#signals = result.catch((error) => log.warn('a signal of the other side failed', error));
    return result;
  }

  async #offer(): Promise<void> {
    try {
      this.#makingOffer = true;
      await this.#describe();
    } catch (error) {
      log.warn('no offer could be made', error);
    } finally {
      this.#makingOffer = false;
    }
  }

  async #handle(signal: NegotiationSignal): Promise<void> {
    if ('candidate' in signal) {
      try {
        if (signal.candidate) await this.#connection.addIceCandidate(signal.candidate);
      } catch (error) {
        if (!this.#ignoringOffer) throw error;
      }
      return;
    }
    const { description } = signal;
    const collision =
      description.type === 'offer' && (this.#makingOffer || this.#connection.signalingState !== 'stable');
    this.#ignoringOffer = collision && !this.#options.polite;
    if (this.#ignoringOffer) return;
    // an offer of this side's own is rolled back by it
    await this.#connection.setRemoteDescription({
      ...description,
      sdp: withStartRate(description.sdp ?? '', this.#options.startRate?.()),
    });
    if (description.type !== 'offer') return;
    await this.#options.prepareAnswer();
    await this.#describe();
  }

  async #describe(): Promise<void> {
    const connection = this.#connection;
    const answering = connection.signalingState === 'have-remote-offer';
    const stereo = answering ? connection.remoteDescription?.sdp.includes(STEREO) : this.#options.stereo;
    if (stereo) {
      const { type, sdp = '' } = await (answering ? connection.createAnswer() : connection.createOffer());
      await connection.setLocalDescription({ type, sdp: withStereo(sdp) });
    } else await connection.setLocalDescription();
    this.tell();
  }

  /** Tells the other side how this one has described itself, with the addresses that it knows by now. */
  tell(): void {
    const { type, sdp } = this.#connection.localDescription!;
    this.#options.send({ description: { type, sdp } });
  }
}

const STEREO = ';stereo=1';

/** Browsers have no other way to ask for it. */
export const withStereo = (sdp: string) => withSound(sdp, STEREO);
/** Whoever is silent sends two packets a second in place of fifty: in a large call most are, and everybody gets them all. */
export const withPauses = (sdp: string) => withSound(sdp, ';usedtx=1');

function withSound(sdp: string, parameter: string): string {
  const opus = /^a=rtpmap:(\d+) opus\//m.exec(sdp)?.[1];
  return opus ? sdp.replace(new RegExp(`^(a=fmtp:${opus} .*?)(${parameter})?$`, 'm'), `$1${parameter}`) : sdp;
}

/**
 * Browsers try a new line out with 300 kbps: a picture of 320 × 180, that takes a quarter of a minute to grow. Those
 * built on Chromium begin with what the other side's description of a video codec says; the others pass over it.
 */
export function withStartRate(sdp: string, kbps: number | undefined): string {
  if (!kbps) return sdp;
  const rate = `x-google-start-bitrate=${Math.round(kbps)}`;
  let changed = sdp;
  for (const [line, codec] of sdp.matchAll(/^a=rtpmap:(\d+) (?:VP8|VP9|H264|H265|AV1)\/\d+/gm)) {
    const parameters = `a=fmtp:${codec} `;
    changed = sdp.includes(parameters)
      ? changed.replace(parameters, `${parameters}${rate};`)
      : changed.replace(line, `${line}\r\n${parameters}${rate}`);
  }
  return changed;
}

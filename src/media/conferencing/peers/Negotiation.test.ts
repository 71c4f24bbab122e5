/*
 * Runs two Negotiation objects against each other over fake connections, and checks the functions
 * that rewrite SDP. A fake carries its wish, a plain number, as its SDP. Each change raises the
 * wish and may call for an offer; the answer settles which number was agreed, and a newer wish
 * starts the next round.
 */
import { expect, test } from 'vitest';
import { Negotiation, type NegotiationSignal, withPauses, withStartRate, withStereo } from './Negotiation';

/** What a browser's connection does about offers and answers, with its wishes in place of media. */
class FakeConnection {
  signalingState: RTCSignalingState = 'stable';
  localDescription: { type: RTCSdpType; sdp: string } | null = null;
  remoteDescription: { type: RTCSdpType; sdp: string } | null = null;
  onnegotiationneeded: (() => void) | null = null;
  onicecandidate: unknown;
  /** What this side wants to be agreed, and what was. */
  wish = 0;
  agreed = 0;

  change() {
    this.wish += 1;
    this.#check();
  }

  async setLocalDescription() {
    await undefined;
    const answering = this.signalingState === 'have-remote-offer';
    this.localDescription = { type: answering ? 'answer' : 'offer', sdp: String(this.wish) };
    this.signalingState = answering ? 'stable' : 'have-local-offer';
    if (answering) this.#agree();
  }

  async setRemoteDescription(description: { type: RTCSdpType; sdp: string }) {
    await undefined;
    // Makes a stray answer fail loudly, while an offer is taken even in have-local-offer, which
    // stands for the implicit rollback on the polite side.
    if (description.type === 'answer' && this.signalingState !== 'have-local-offer')
      throw new Error('An answer to nothing.');
    this.remoteDescription = description;
    this.signalingState = description.type === 'offer' ? 'have-remote-offer' : 'stable';
    if (description.type === 'answer') this.#agree();
  }

  #agree() {
    // Takes the number that was described, not the present wish: if the offer said 3 and the wish
    // is 4 by now, 3 is agreed and the check asks for another round.
    this.agreed = Number(this.localDescription!.sdp);
    this.#check();
  }

  #check() {
    queueMicrotask(() => {
      // A change during an exchange is held back here, and picked up by the check after the
      // agreement.
      if (this.signalingState === 'stable' && this.agreed < this.wish) this.onnegotiationneeded?.();
    });
  }
}

test('two sides that change something at once both get their way', async () => {
  const connections = [new FakeConnection(), new FakeConnection()] as const;
  const under: Promise<unknown>[] = [];
  const sides: Negotiation[] = connections.map(
    (connection, side) =>
      new Negotiation(connection as unknown as RTCPeerConnection, {
        polite: side === 0,
        // Equal delays keep the signals in order, as Negotiation requires, and the other side is
        // looked up only once both exist.
        send: (signal: NegotiationSignal) =>
          under.push(
            new Promise((resolve) => setTimeout(resolve, 1)).then(() => sides[1 - side]!.receive(signal)),
          ),
        prepareAnswer: async () => undefined,
      }),
  );
  for (let round = 0; round < 20; round += 1) {
    // Both change in the same turn, so their offers can collide: side 0 gives way, side 1 ignores
    // the other's offer.
    for (const connection of connections) connection.change();
    // sometimes in the middle of the last change
    await new Promise((resolve) => setTimeout(resolve, round % 4));
  }
  await expect
    .poll(() => connections.map(({ signalingState, agreed }) => [signalingState, agreed]))
    .toEqual([
      ['stable', 20],
      ['stable', 20],
    ]);
  // Negotiation logs a failed signal and goes on, but receive still rejects, so a failure hidden
  // by a good end result shows here.
  await expect(Promise.all(under)).resolves.toBeTruthy();
});

test('stereo and pauses are asked for once, and of the right codec', () => {
  const sdp =
    'a=rtpmap:63 red/48000/2\r\na=fmtp:63 111/111\r\na=rtpmap:111 opus/48000/2\r\na=fmtp:111 minptime=10\r\n';
  // Only payload 111 may change: red comes first and has parameters too, but isn't opus.
  const expected = sdp.replace('minptime=10', 'minptime=10;stereo=1');
  expect(withStereo(sdp)).toBe(expected);
  expect(withStereo(expected)).toBe(expected);
  expect(withPauses(withPauses(expected))).toBe(expected.replace('stereo=1', 'stereo=1;usedtx=1'));
});

test('every video codec is told how to begin, with and without parameters of its own', () => {
  const sdp =
    'a=rtpmap:96 VP8/90000\r\na=rtpmap:97 rtx/90000\r\na=fmtp:97 apt=96\r\na=rtpmap:98 VP9/90000\r\na=fmtp:98 profile-id=0\r\n';
  // VP8 has no parameter line and gets one, VP9's is extended at its front, and rtx stays
  // untouched.
  expect(withStartRate(sdp, 1_500)).toBe(
    sdp
      .replace('VP8/90000', 'VP8/90000\r\na=fmtp:96 x-google-start-bitrate=1500')
      .replace('profile-id', 'x-google-start-bitrate=1500;profile-id'),
  );
  expect(withStartRate(sdp, undefined)).toBe(sdp);
});

/*
 * Checks how pictures are sized, how a poor line cuts them down, and what an exchange through the
 * server tells about people. The first two tests are plain arithmetic on encodingsFor, layerFor
 * and Thrift. The others drive an exchange over fake connections, which are connected from the
 * start and never report a change of state, so what gets told follows from the calls and messages
 * of the test.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { MediaExchange } from '../conference/MediaExchange';
import type { Participant } from '../conference/Participant';
import type { Layer } from '../signalling/protocol';
import { ForwardedExchange } from './ForwardedExchange';
import { encodingsFor, layerFor } from './layers';
import { Thrift } from './Thrift';

test('each size that somebody wants is encoded once, and none that is as large as a smaller one', () => {
  expect([0, 180, 360, 720, 2160].map((maxHeight) => layerFor({ maxHeight }))).toEqual([0, 1, 2, 3, 3]);
  // Gives the active sizes as height and frame rate, the largest first as in RIDS. The height is
  // worked back from the scale: 720 scaled down by 4 gives 180.
  const sent = (wanted: Layer[], height: number, videoType?: 'desktop') =>
    encodingsFor(wanted, { width: (height * 16) / 9, height, videoType })
      .filter(({ active }) => active)
      .map(
        ({ scaleResolutionDownBy, maxFramerate }) =>
          `${Math.round(height / scaleResolutionDownBy)} at ${maxFramerate}`,
      );
  expect(sent([], 720)).toEqual([]);
  expect(sent([1, 3], 720)).toEqual(['720 at 30', '180 at 15']);
  // At 360 the full size and the middle one are the same, so layer 3 falls together with layer 2
  // and two encodings do for three wishes.
  expect(sent([1, 2, 3], 360)).toEqual(['360 at 30', '180 at 15']);
  expect(sent([3], 180)).toEqual(['180 at 30']);
  expect(sent([1, 3], 1080, 'desktop')).toEqual(['1080 at 30', '270 at 5']);
  // The desktop's middle size is 720 high as well, so that one goes out, but at the 30 frames of
  // the full size that was asked for, not at its own 10.
  expect(sent([3], 720, 'desktop')).toEqual(['720 at 30']);
});

test('on a poor line pictures shrink, then go, and come back slowly', () => {
  const thrift = new Thrift();
  const wishes = { stage: 3, tile: 1, other: 1 } as const;
  // One thrift goes through all the looks below, so each expectation builds on the steps before
  // it.
  const look = (times: number, loss: number, rtt = 50) => {
    for (let time = 0; time < times; time += 1) thrift.follow({ loss, rtt });
    return thrift.limit(wishes);
  };
  expect(look(1, 30)).toEqual(wishes);
  expect(look(1, 30)).toEqual({ stage: 2, tile: 1, other: 1 });
  // Nothing is lost here, but 900 ms is more than the shortest round trip of 50 plus 400, which
  // counts as bad too.
  expect(look(2, 0, 900)).toEqual({ stage: 1, tile: 1, other: 1 });
  expect(look(2, 30)).toEqual({ stage: 1 });
  expect(look(20, 30)).toEqual({});
  // The steps down have doubled the patience from 5 to its ceiling of 40: 39 calm looks change
  // nothing, the 40th goes up a step, and three times 40 more lead back to all wishes.
  expect(look(39, 0)).toEqual({});
  expect(look(1, 0)).toEqual({ stage: 1 });
  expect(look(120, 0)).toEqual(wishes);
});

/**
 * Its mid is the key under which the server's lines name a source, as in `{ 0: 'ada-a' }`.
 */
const line = { mid: '0', sender: { replaceTrack: async () => undefined }, receiver: { track: 'a voice' } };
class RTCPeerConnection {
  connectionState = 'connected';
  addTransceiver = () => line;
  getTransceivers = () => [line];
  createOffer = async () => ({});
  createAnswer = async () => ({});
  setLocalDescription = async () => undefined;
  setRemoteDescription = async () => undefined;
  close() {}
}
type Options = ConstructorParameters<typeof ForwardedExchange>[0];

/** Media of this page through a server, among these people. */
function exchangeWith(people: object[], more: Partial<Options>): ForwardedExchange {
  vi.stubGlobal('RTCPeerConnection', RTCPeerConnection);
  vi.stubGlobal('RTCRtpReceiver', { getCapabilities: () => null });
  return new ForwardedExchange({
    me: { id: 'me', name: 'me' },
    participants: new Map((people as Participant[]).map((one) => [one.endpointId, one])),
    options: {},
    local: { tracks: new Map(), ids: new Map() },
    routes: () => ({}),
    send() {},
    reachable: () => true,
    onForwarding() {},
    onConnectionChange() {},
    ...more,
  } as unknown as Options);
}
afterEach(() => void vi.unstubAllGlobals());

test('tells when somebody is reached by a new line of a connection that was there before', async () => {
  const tracks = new Map();
  const ada = {
    endpointId: 'ada',
    remote: {
      tracks,
      announce() {},
      release() {},
      carry(_: unknown, lines: Map<string, unknown>) {
        for (const [kind, track] of lines) tracks.set(kind, track);
      },
    },
  } as unknown as Participant;
  const reached: boolean[] = [];
  const exchange: ForwardedExchange = exchangeWith([ada], {
    onConnectionChange: () => reached.push(exchange.reaches(ada)),
  });
  exchange.begin(1, false);
  exchange.announce(ada, { audio: { id: 1, muted: false } });
  expect(reached.at(-1)).toBe(false);
  exchange.follow({ type: 'forwarded', connection: 1, data: { offer: '', lines: { 0: 'ada-a' } } });
  // ForwardedLink takes an offer in its queue of promises, so the news comes only after follow has
  // returned.
  await vi.waitFor(() => expect(reached.at(-1)).toBe(true));
  exchange.end();
});

test('says of a picture whether it comes in before it says how, and nothing of those that take another way', () => {
  const said: string[] = [];
  const person = (endpointId: string, peer?: object) => {
    const picture = { setStreamingStatus: (how: string) => said.push(`${endpointId} ${how}`) };
    return { endpointId, peer, remote: { tracks: new Map([['video', picture]]), release() {} } };
  };
  const ada = person('ada');
  const exchange: ForwardedExchange = exchangeWith([ada, person('ben', { connected: true })], {
    onForwarding: () => said.push(String(exchange.forwards(ada as unknown as Participant))),
  });
  exchange.begin(1, false);
  for (const maxHeight of [180, 0, 180]) exchange.requestVideos(new Map([['ada-v0', { maxHeight }]]));
  expect(said.splice(0)).toEqual(['true', 'ada active', 'false', 'ada inactive', 'true', 'ada active']);
  // the line is too poor for it: it is held up
  for (let look = 0; look < 8; look += 1) exchange.followLine({ packetLoss: { upload: 0, download: 30 } });
  // By Thrift's count a small picture goes with the third step, after six bad looks. It still
  // counts as forwarded while it is held up, unlike one asked for at height 0.
  expect(said.slice(-2)).toEqual(['true', 'ada inactive']);
  exchange.end();
});

test('shows a picture again whose way from page to page broke while everybody moved to the server', async () => {
  vi.stubGlobal('RTCPeerConnection', RTCPeerConnection);
  vi.stubGlobal('RTCRtpReceiver', { getCapabilities: () => null });
  let status = '';
  const picture = { setStreamingStatus: (how: string) => (status = how) };
  const remote = { tracks: new Map([['video', picture]]), release() {} };
  const peer = { connected: true, setLocalTracks() {}, requestVideo() {}, close() {} };
  const ada = { endpointId: 'ada', side: 'answers', remote, peer };
  const exchange = new MediaExchange({
    options: {},
    participants: new Map([['ada', ada]]),
    send() {},
    reachable: () => true,
    onForwardedSources() {},
    onConnectionChange() {},
  } as unknown as ConstructorParameters<typeof MediaExchange>[0]);
  exchange.take(1);
  await vi.waitFor(() => expect(exchange.connections).toHaveLength(2));
  peer.connected = false;
  // Set by hand, so that `active` below can only come from the second take, which must say it
  // before it returns.
  picture.setStreamingStatus('interrupted');
  exchange.take(1, true);
  expect(status).toBe('active');
  exchange.close();
});

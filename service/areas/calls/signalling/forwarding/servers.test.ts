/*
 * Drives two real Janus servers through a test service, the way pages would, and skips everything
 * where no forwarder is installed. The servers start first, then the service is pointed at them by
 * environment variables. Clients enter rooms with tokens, send a fixed offer and look for an
 * answer with candidates. Then one server is killed, so that the single test covers spreading,
 * moving and removal in that order, each step building on the rooms before it.
 */
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { findForwarder } from '../../../../../scripts/forwarder.mjs';
import { startTestService } from '../../../../testing';
import { MediaClient } from '../../../../testing/MediaClient';
import { guardMediaRooms, issueMediaToken, removeFromMediaRoom } from '..';
import { startJanus } from './JanusProgram';

/** What a page would send, as short as a server takes it. */
const OFFER = [
  'v=0',
  'o=- 1 2 IN IP4 127.0.0.1',
  's=-',
  't=0 0',
  'a=group:BUNDLE 0 1',
  ...['audio 9 UDP/TLS/RTP/SAVPF 111', 'video 9 UDP/TLS/RTP/SAVPF 96'].flatMap((line, mid) => [
    `m=${line}`,
    'c=IN IP4 0.0.0.0',
    'a=ice-ufrag:abcd',
    'a=ice-pwd:abcdefghijklmnopqrstuvwx',
    `a=fingerprint:sha-256 ${Array(32).fill('AB').join(':')}`,
    'a=setup:actpass',
    `a=mid:${mid}`,
    'a=sendonly',
    'a=rtcp-mux',
    mid === 0 ? 'a=rtpmap:111 opus/48000/2' : 'a=rtpmap:96 VP8/90000',
  ]),
  '',
].join('\r\n');

const secret = 'a secret for tests alone';
let service: Awaited<ReturnType<typeof startTestService>>;
const servers: Awaited<ReturnType<typeof startJanus>>[] = [];

/**
 * Worked out while the file loads, since `skipIf` needs it before `beforeAll` has run.
 */
const isMissing = !findForwarder();
beforeAll(async () => {
  // Two neighbouring ports for each process: with pid 12345 they are 10000 + 2345 * 2 = 14690, and
  // 14691. The highest possible is 19999, just under the media ports, which begin at 20000 by
  // default.
  if (isMissing) return;
  // below those that the system gives to whoever wants any
  const ports = [0, 1].map((index) => 10_000 + (process.pid % 5_000) * 2 + index);
  for (const port of ports)
    servers.push(
      await startJanus(findForwarder()!, () => undefined, {
        secret,
        listen: `ws_ip = "127.0.0.1" ws_port = ${port}`,
      }),
    );
  vi.stubEnv('MEDIA_SERVERS', ports.map((port) => `ws://127.0.0.1:${port}`).join());
  vi.stubEnv('MEDIA_SERVER_SECRET', secret);
  vi.stubEnv('MEDIA_DIRECT_PEOPLE', '1');
  service = await startTestService();
  guardMediaRooms(service, { mayEnter: () => true, isSeen: () => true, show() {} });
}, 30_000);
// Where the forwarder is missing, `service` was never set and `servers` is empty, hence the `?.`.
// Stopping the server that the test has already killed does nothing.
afterAll(async () => {
  vi.unstubAllEnvs();
  await service?.close();
  for (const { stop } of servers) stop();
});

async function enter(room: string, participantId: number) {
  const identity = { room, participantId, name: '', role: 'participant' as const, gateway: false };
  const client = await new MediaClient(service.url, room, issueMediaToken(service, identity)).connect();
  return { client, joined: await client.join(String(participantId)) };
}

/**
 * Resolves to false, rather than throwing, when the service reports something other than an answer
 * or the answer names no candidate.
 */
async function connect(client: MediaClient, way: number, connection: number) {
  client.say({ type: 'forward', connection, data: { way, offer: OFFER } });
  const answer = await client.next('forwarded');
  expect(answer.connection).toBe(connection);
  return 'answer' in answer.data && /a=candidate/.test(answer.data.answer);
}

test.skipIf(isMissing)(
  'rooms are spread over the servers, and one that dies hands its rooms to the other',
  async () => {
    const rooms: MediaClient[][] = [];
    for (const name of ['one', 'two']) {
      const { client: anna, joined: alone } = await enter(name, 1);
      expect(alone.way).toBe(0);
      const { client: ben, joined } = await enter(name, 2);
      expect([joined.way, (await anna.next('forwarding')).way]).toEqual([1, 1]);
      for (const client of [anna, ben]) expect(await connect(client, 1, 1)).toBe(true);
      rooms.push([anna, ben]);
    }
    servers[0]!.stop();
    const moved = () => rooms.map(([anna]) => anna!.heard.filter(({ type }) => type === 'forwarding').length);
    // The first `forwarding` was taken by `next` above, so only a move is counted: one for the
    // room on the dead server, none for the other.
    await expect.poll(moved, { timeout: 9_000 }).toEqual([1, 0]);
    for (const client of rooms[0]!) expect(await connect(client, 2, 2)).toBe(true);

    // whoever was removed gets no answer any more, and the others go on
    removeFromMediaRoom(service, 'two', 2);
    const [anna, ben] = rooms[1]!;
    ben!.heard.length = 0;
    ben!.say({ type: 'forward', connection: 2, data: { way: 1, offer: OFFER } });
    // Anna's whole round trip gives a wrong answer to Ben time to arrive before his list is
    // checked.
    expect(await connect(anna!, 1, 2)).toBe(true);
    expect(ben!.heard).toEqual([]);
  },
  30_000,
);

/*
 * Runs a real `Room` against fake sessions and a pretend media server, all on a fake clock, to
 * check which way media take and which lines reach a page. `call` lets people join and records
 * what each page hears. `connect` then announces sources, sends offers and reports arrival, and
 * `linesOf` answers offers until no more come. The cases rely on `directPeople` giving its default
 * of 4, so a fifth person is what calls for a server.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type {
  ClientMessage,
  ForwardingAnswer,
  ServiceMessage,
} from '../../../../../src/media/conferencing/signalling/protocol';
import { Room } from '../Room';
import type { Session } from '../Session';
import type { ForwardingServers, OpenServer } from './ForwardingServers';
import { type Hear, type Line, MissingFeed } from './JanusLink';

// `ForwardedRoom.lost` compares `Date.now()` values while `Forwarding` looks on an interval, so
// clock and timers must move together. Failures are logged with `console.warn`, which would
// otherwise fill the output.
beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, 'warn').mockImplementation(() => undefined);
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/** People come one after the other, and then one of them shares a screen. */
function call(people: number, servers: Partial<ForwardingServers>) {
  const room = new Room('room', 'ny', undefined, undefined, servers as ForwardingServers);
  // The closing 0 becomes the screen: it joins last, as "c1", and `id || 1` gives it the
  // participant id of the first person.
  const pages = [...Array.from({ length: people }, (_, index) => index + 1), 0].map((id) => {
    const heard: ServiceMessage[] = [];
    const session = {
      identity: { participantId: id || 1, name: '', role: 'participant', gateway: false },
      connected: true,
      send: (message: ServiceMessage) => heard.push(message),
    } as unknown as Session;
    const say = (message: ClientMessage) => room.receive(session, message);
    say({ type: 'join', name: id ? String(id) : 'c1', properties: {} });
    /** What this page was told of the ways. */
    const ways = () =>
      heard.flatMap((message) => {
        if (message.type === 'direct') return `direct: ${message.endpoints.map(nameOf)}`;
        if (message.type === 'crowded') return 'crowded';
        return message.type === 'forwarding' ? `${message.way}${message.arrived ? ' arrived' : ''}` : [];
      });
    return { heard, say, ways };
  });
  const nameOf = (endpoint: string) => room.members.get(endpoint)?.name;
  return { room, pages };
}

/** A server as far as rooms need one: it refuses a wish for a line that isn't there, with all other wishes beside it. */
function pretendServer() {
  // Shared by all handles, so that one page's join finds what another has sent; `lines` below
  // belongs to a single handle.
  const feeds = new Map<string, Line[]>();
  const attach = async (hear: Hear) => {
    let lines: Line[] = [];
    const ask = async (
      body: { request: string; [field: string]: unknown },
      description?: { sdp: string },
    ) => {
      const { request, id, streams, subscribe = streams ?? [] } = body;
      if (request === 'joinandconfigure') {
        // An offer here is just the kinds with a space between them: "audio video" gives the mids
        // 0 and 1, "audio" only 0.
        const kinds = description!.sdp.split(' ') as Line['type'][];
        const sent = kinds.map((type) => ({ type, mid: type === 'audio' ? '0' : '1' }));
        feeds.set(String(id), sent);
        // Queued, so that the event comes after `ask` has returned, not in the middle of it.
        queueMicrotask(() => hear('webrtcup'));
        return { lines: sent, jsep: { type: 'answer', sdp: '' } };
      }
      if (request !== 'join' && request !== 'update') return { lines: [] };
      const wishes = subscribe as { feed: string; mid: string }[];
      for (const { feed, mid } of wishes)
        if (!feeds.get(feed)?.some((line) => line.mid === mid)) throw new MissingFeed(`No ${mid} in ${feed}`);
      const next = wishes.map(({ feed, mid }, index) => ({
        feed_id: feed,
        feed_mid: mid,
        mid: String(lines.length + index),
        type: mid === '0' ? ('audio' as const) : ('video' as const),
      }));
      // Each answer holds the whole list so far: two wishes get the mids 0 and 1, three more get 2
      // to 4, and five lines are returned.
      lines = [...lines, ...next];
      return { lines, jsep: { type: 'offer', sdp: '' } };
    };
    return { ask, detach: () => undefined };
  };
  const server = { server: { load: 0 }, link: { attach }, secret: '', onEnds: new Set() };
  return { available: true, open: async () => server as unknown as OpenServer };
}

type Pages = ReturnType<typeof call>['pages'];
/** Has the pages open connections, and answer what comes; those who reach the server say so. */
async function connect(
  pages: Pages,
  { offer = 'audio video', connection = 1, muted = false, reach = true } = {},
) {
  // Both kinds share this object, so `muted` holds for sound and picture alike. The offer names
  // way 1, and `Forwarding.receive` passes over offers for any way but the current one, so this
  // helper fits a room's first way only.
  const source = { id: 1, muted };
  for (const { say } of pages) {
    say({ type: 'sources', sources: { audio: source, video: source } });
    say({ type: 'forward', connection, data: { way: 1, offer } });
  }
  await vi.advanceTimersByTimeAsync(0);
  if (reach) for (const { say } of pages) say({ type: 'forward', connection, data: { arrived: true } });
}
const said = ({ heard }: Pages[number]) =>
  heard.flatMap((message) => (message.type === 'forwarded' ? message.data : []));
/** What comes in at a page that answers all offers. */
async function linesOf(page: Pages[number]) {
  // Starts at -1 so that a page without any offer returns an empty list after the first second.
  // Otherwise the loop ends once a full second brings no further offer. Answers name connection 1;
  // under another number they would be ignored.
  let answered = -1;
  for (;;) {
    await vi.advanceTimersByTimeAsync(1_000);
    const offers = said(page).filter(
      (data): data is Extract<ForwardingAnswer, { offer: string }> => 'offer' in data,
    );
    if (offers.length - 1 === answered) return Object.values(offers.at(-1)?.lines ?? {});
    answered = offers.length - 1;
    page.say({ type: 'forward', connection: 1, data: { answer: '' } });
  }
}

test('four people and a screen go from page to page, also while they are filmed', () => {
  const { pages, room } = call(4, { available: true });
  // Neither the recorder nor the screen is counted, so the count stays at 4, which isn't above the
  // limit.
  const recorder = { identity: { participantId: 9, recorder: true }, connected: true, send: () => undefined };
  room.receive(recorder as unknown as Session, { type: 'join', name: '9', properties: {} });
  expect(pages.flatMap(({ ways }) => ways())).toEqual([]);
});

test('without a server, people learn what a large call means, each of them once', () => {
  const { pages } = call(6, { available: false });
  // Seven are the six people and the screen: it doesn't count as a person, but is told all the
  // same.
  expect(pages.map(({ ways }) => ways())).toEqual(Array(7).fill(['crowded']));
});

test('a server that doesn’t start leaves the call as it is, and is tried again later', async () => {
  const open = vi.fn(() => Promise.reject(new Error('no')));
  const { pages, room } = call(5, { available: true, open });
  await vi.advanceTimersByTimeAsync(0);
  // The way is announced before the server has opened; the rejection then leads through `lose` to
  // `giveUp`, which announces way 0 and warns.
  expect(pages[0]!.ways()).toEqual(['1', '0', 'crowded']);
  await vi.advanceTimersByTimeAsync(31_000);
  expect(open).toHaveBeenCalledTimes(2);
  // each time with the same end: less and less often
  await vi.advanceTimersByTimeAsync(31_000);
  // The second try came at 30 seconds and doubled the rest to 60, so the third is due at 90; the
  // clock stands at 62.
  expect(open).toHaveBeenCalledTimes(2);
  room.close();
});

test('somebody who says that they send what they don’t send ends nobody’s media', async () => {
  const { pages, room } = call(5, pretendServer());
  const [liar, ...others] = pages as [Pages[number], ...Pages];
  // Its sources name sound and picture, but its offer holds sound alone. One wish for the missing
  // picture would make the server refuse the whole request of whoever asks.
  await connect([liar], { offer: 'audio' });
  await connect(others);
  for (const page of others.slice(0, 4)) {
    // of the others sound and picture, and a screen that isn't one's own; of the liar the sound alone
    expect(await linesOf(page)).toHaveLength(3 * 2 + 2 + 1);
    expect(said(page)).not.toContainEqual({ broken: true });
  }
  room.close();
});

test('whoever can’t reach the server stays connected from page to page, until they do', async () => {
  const { pages, room } = call(5, pretendServer());
  const [anna, ...others] = pages as [Pages[number], ...Pages];
  await connect([anna], { reach: false });
  await connect(others);
  // Looks come every 2 seconds and a page is lost after 12, so nothing has happened at 11. The
  // look at 12 makes Anna direct and stops waiting for her; as all others are there, `settle`
  // follows 1.5 seconds later, within the next 5.
  await vi.advanceTimersByTimeAsync(11_000);
  expect(others[0]!.ways()).toEqual(['1']);
  await vi.advanceTimersByTimeAsync(5_000);
  expect(others[0]!.ways()).toEqual(['1', 'direct: 1', '1 arrived']);
  await connect([anna], { connection: 2 });
  // Her arrival takes her off the direct list, and the empty list is sent so that the others learn
  // of it.
  expect(others[0]!.ways().at(-1)).toBe('direct: ');
  room.close();
});

test('in a room of hundreds those who are muted have no lines', async () => {
  const { pages, room } = call(120, pretendServer());
  const [anna, ben, ...others] = pages as [Pages[number], Pages[number], ...Pages];
  await connect([anna, ben]);
  await connect(others, { muted: true });
  // Ben's two open lines come first, and muted ones fill the rest up to 100, though the 118 other
  // people alone offer 236.
  expect(await linesOf(anna)).toHaveLength(100);
  room.close();
});

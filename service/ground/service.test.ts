/*
 * Starts a service with one small area of its own and talks to it from outside, by HTTP, by
 * WebSocket and by bare sockets, as browsers and strangers would. Most tests share that one
 * service and its list of notes, so their order counts: some take back what they added, and others
 * expect what an earlier one left. The service runs in the process of the tests, which lets them
 * look into its data and replace functions under it. Tests that need a restart or another
 * environment start services of their own.
 */
import { readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs';
import { connect } from 'node:net';
import { join } from 'node:path';
import { afterAll, beforeAll, expect, test, vi } from 'vitest';
import { WebSocket } from 'ws';
import { z } from 'zod';
import { startTestService, Visitor } from '../testing';
import { defineArea } from './area';
import { disk } from './disk';

/**
 * Adds the area's list to the type of the service's data, so that `data.notes` is typed in the
 * routes below as well as in the tests.
 */
declare module './area' {
  interface Data {
    notes: string[];
  }
}

/** Signs in without a password, and keeps notes. */
const notes = defineArea({
  name: 'notes',
  // Stands only where nothing was kept before: after a restart on the same folder the list still
  // has "seeded" once.
  seed: () => ['seeded'],
  start({ http, data, sessions, cable, files }) {
    // Account 7 is the number that the cable test expects back as the sender of a note.
    http.put('/test/sign-in', (request, reply) => {
      sessions.signIn(request, reply, 7);
      return {};
    });
    http.put('/test/sign-out', (request, reply) => {
      sessions.signOut(request, reply);
      return {};
    });
    http.get('/notes', () => data.notes);
    // Gives 6,000 characters and whatever the query says, so that a test can have a token in the
    // address and in the answer alike.
    http.get('/test/long', ({ query }) => ({ said: 'again '.repeat(1000), ...(query as object) }));
    // The body is parsed before anything is pushed, so one without a text throws and leaves the
    // list as it was.
    http.post('/notes', ({ body }) => {
      data.notes.push(z.object({ text: z.string() }).parse(body).text);
      return data.notes;
    });
    // The name tries to climb out of its folder and ends like a web page. With `most` at 10 bytes,
    // a few letters are enough to test the limit. Each call makes a new key, so the upload tests
    // don't meet each other's files.
    http.post('/notes/file', () => {
      const key = files.newKey('../../page.HTML');
      return { upload: files.uploadAddress(key, { owner: 'tests', most: 10 }), read: files.address(key) };
    });
    cable.channel('NotesChannel', {
      // What this returns decides on the subscription and is handed to the actions as `who`. A
      // guest has no account and stays out. The first argument, what the browser claims about
      // itself, is left unread.
      admit: (_, { accountId }) => accountId,
      performs: {
        // The second argument picks the receivers: only subscribers that were admitted with the
        // same account hear of the note.
        add: ({ who, channel }, { text }) =>
          channel.push({ event: 'CREATE', text, by: who }, (other) => other === who),
      },
    });
  },
});

let service: Awaited<ReturnType<typeof startTestService>>;
beforeAll(async () => {
  service = await startTestService({ areas: [notes] });
});
afterAll(() => service.close());

// A thousand messages of 5 ms each make about five seconds of work. If they were done at one
// stretch, the second visitor would get an answer only after all of them.
test('a browser that sends without end waits for itself, and nobody waits for it', async () => {
  let done = 0;
  service.cable.channel('BusyChannel', {
    admit: () => true,
    performs: {
      work() {
        // `cpuUsage` counts in microseconds, so 5,000 are 5 ms.
        done += 1;
        // of its own time: beside other programs it takes longer by the clock
        for (const start = process.cpuUsage(); process.cpuUsage(start).user < 5_000; );
      },
    },
  });
  const flood = (await Visitor.open(service)).subscribe('BusyChannel');
  await flood.confirmed;
  // each is large, so that few are read at once
  for (let sent = 0; sent < 1_000; sent++) flood.perform('work', { text: 'x'.repeat(10_000) });
  await vi.waitFor(() => expect(done).toBeGreaterThan(50), 30_000);
  expect((await (await Visitor.open(service)).get('/notes')).status).toBe(200);
  // The second visitor was answered while at least 300 of the 1,000 messages were still waiting.
  // The lower bound above makes sure that the flood was really being worked on by then.
  expect(done).toBeLessThan(700);
  flood.socket.terminate();
});

test('one person who takes all connections and subscriptions leaves the others theirs', async () => {
  const participant = {};
  // Every subscriber gets a new object around the same `participant`, so it must be the
  // participant by which subscriptions are counted as one person's.
  const channel = service.cable.channel('CrowdedChannel', { admit: () => ({ participant }) });
  const greedy = await Visitor.open(service);
  const pages = Array.from({ length: 110 }, (_, page) => greedy.subscribe('CrowdedChannel', { page }));
  const confirmed = await Promise.all(pages.map((page) => page.confirmed));
  // Of 110 attempts 50 are admitted. 100 connections stay open, so a refused subscription alone
  // doesn't close its connection; only the ten beyond a hundred are hung up on.
  expect([confirmed.filter(Boolean).length, channel.subscribers.size]).toEqual([50, 50]);
  const isOpen = ({ socket }: (typeof pages)[number]) => socket.readyState === socket.OPEN;
  expect(pages.filter(isOpen)).toHaveLength(100);
  // the same person by another browser, and somebody else
  expect(await (await Visitor.open(service)).subscribe('CrowdedChannel').confirmed).toBe(false);
  expect(await (await Visitor.open(service)).subscribe('ReloadChannel').confirmed).toBe(true);
  for (const page of pages) page.close();
  // The service hears of closed sockets a little later. Asking again before the count is 0 could
  // still meet the old limit.
  await expect.poll(() => channel.subscribers.size).toBe(0);
  expect(await greedy.subscribe('CrowdedChannel').confirmed).toBe(true);
  const page = 'x'.repeat(20_000);
  // There is room again, so this refusal comes from the 20,000 characters among the parameters.
  expect(await greedy.subscribe('CrowdedChannel', { page }).confirmed).toBe(false);
});

// Each action changes the data and pushes a message in the same go. The number of the kept version
// is noted whenever such a message really leaves: if one left before its change was written, it
// would carry the number from before.
test('what people are told of a change leaves when it is kept', async () => {
  const anna = await Visitor.open(service);
  await anna.put('/test/sign-in');
  let said = 0;
  service.cable.channel('CountingChannel', {
    admit: () => true,
    performs: {
      count({ push }) {
        said += 1;
        service.data.notes.push(`count ${said}`);
        push({ said });
      },
    },
  });
  const channels = Array.from({ length: 5 }, () => anna.subscribe('CountingChannel'));
  await Promise.all(channels.map(({ confirmed }) => confirmed));
  // the copy in the database is written under this number
  const before = service.version();
  const versions: number[] = [];
  // Taken before the spy replaces it, since the spy calls it to send for real.
  const { send } = WebSocket.prototype;
  const sending = vi.spyOn(WebSocket.prototype, 'send').mockImplementation(function (
    this: WebSocket,
    ...sent
  ) {
    // The spy sees the sockets of both sides, as they live in one process. Only the service's
    // answers hold the key "said"; what the visitor sends names the action "count".
    if (String(sent[0]).includes('"said"')) versions.push(service.version());
    return send.apply(this, sent as never);
  });
  for (const channel of channels) channel.perform('count');
  await Promise.all(channels.map((channel) => channel.next()));
  sending.mockRestore();
  expect(versions).toHaveLength(5);
  expect(Math.min(...versions)).toBeGreaterThan(before);
  // Cuts the five counts off again, since the next test that reads the notes expects "seeded"
  // alone at the start.
  service.data.notes.length = 1;
});

// Both messages go over one channel in this order, so once "prompt" is done, "late" has had its
// turn. Had it been carried out, the list would begin with "late" and never equal what is
// expected.
test('does nothing that lay in a dead line until its sender was told that it failed', async () => {
  const done: string[] = [];
  service.cable.channel('LateChannel', {
    admit: () => true,
    performs: { end: (_, { by }) => void done.push(by) },
  });
  const channel = (await Visitor.open(service)).subscribe('LateChannel');
  await channel.confirmed;
  channel.perform('end', { by: 'late', valid_until: Date.now() - 1 });
  channel.perform('end', { by: 'prompt', valid_until: Date.now() + 5_000 });
  await expect.poll(() => done).toEqual(['prompt']);
});

test('only a page of the service may change something', async () => {
  const anna = await Visitor.open(service);
  expect(await anna.post('/notes', { text: 'one' })).toMatchObject({ status: 200, body: ['seeded', 'one'] });
  expect(await anna.post('/notes', {})).toMatchObject({
    status: 422,
    body: { errors: { text: [expect.any(String)] } },
  });
  // A visitor that was constructed but not opened has no token from a page yet.
  expect((await new Visitor(service).post('/notes', { text: 'no token' })).status).toBe(403);

  // Here the token is the right one, so the refusal can only come from the origin.
  const foreign = {
    origin: 'https://evil.test',
    'x-csrf-token': anna.token,
    'content-type': 'application/json',
  };
  const answer = await anna.fetch('/notes', { method: 'POST', headers: foreign, body: '{"text":"foreign"}' });
  expect(answer.status).toBe(403);
  // Neither refused request has left a note, nor has the one without a text.
  expect((await anna.get('/notes')).body).toEqual(['seeded', 'one']);
});

// An old cookie must be worth nothing after either step. The thief holds first the cookie from
// before signing in, then the one that signing out ended, and gets 401 both times: the session
// itself is over, not just the cookie in Anna's browser.
test('signing in changes the cookie, keeps the page going, and signing out ends it', async () => {
  const anna = await Visitor.open(service);
  const before = anna.cookie;
  await anna.put('/test/sign-in');
  const signedIn = anna.cookie;
  expect(signedIn).not.toBe(before);
  expect((await anna.post('/accounts/ping')).status).toBe(200);

  const thief = new Visitor(service);
  thief.cookie = before;
  expect((await thief.post('/accounts/ping')).status).toBe(401);

  await anna.put('/test/sign-out');
  thief.cookie = signedIn;
  expect((await thief.post('/accounts/ping')).status).toBe(401);
});

test('the cable knows people by their session, and hangs up on foreign pages', async () => {
  const [anna, guest] = [await Visitor.open(service), await Visitor.open(service)];
  await anna.put('/test/sign-in');
  // Anna claims to be account 1 and is still known as 7, by her session.
  const channel = anna.subscribe('NotesChannel', { accountId: 1 });
  expect(await channel.confirmed).toBe(true);
  // Every plain object inherits something called "constructor". It must not count as an action,
  // and the channel has to go on working: the next message is the one from "add".
  channel.perform('constructor');
  channel.perform('add', { text: 'hello' });
  expect(await channel.next()).toEqual({ event: 'CREATE', text: 'hello', by: 7 });

  expect(await guest.subscribe('NotesChannel', { accountId: 7 }).confirmed).toBe(false);
  expect(await guest.subscribe('NoSuchChannel').confirmed).toBe(false);
  expect(await anna.subscribe('NotesChannel', {}, 'https://evil.test').confirmed).toBe(false);

  // Listens before signing out, so that a close which comes at once isn't missed.
  const closed = new Promise((resolve) => channel.socket.on('close', resolve));
  await anna.put('/test/sign-out');
  await closed;
});

// The same address serves both: `/notes` is a route with a list for an answer, yet asking for HTML
// brings the start page with its token. A slash at the end finds the same route.
test('what a person opens in the browser gets the start page, what the client asks for its answer', async () => {
  const visitor = new Visitor(service);
  const opened = await visitor.fetch('/notes', { headers: { accept: 'text/html,*/*' } });
  expect(await opened.text()).toContain('csrf-token');
  expect(opened.headers.get('content-security-policy')).toContain("default-src 'self'");
  expect((await visitor.get('/notes/')).status).toBe(200);
  expect((await visitor.get('/nowhere')).status).toBe(404);
});

test('texts of some length are packed as the browser asks, but no page and nothing with a secret', async () => {
  const get = (path: string, headers: Record<string, string>) => fetch(service.url + path, { headers });
  const packing = async (path: string, accepted: string, accept = '*/*') =>
    (await get(path, { 'accept-encoding': accepted, accept })).headers.get('content-encoding');
  // `fetch` unpacks by itself, so this shows that the packed text comes out whole. The header
  // still tells how it was packed.
  expect(await (await get('/test/long', { 'accept-encoding': 'br' })).json()).toMatchObject({
    said: expect.stringMatching(/^(again ){1000}$/),
  });
  // A weight of `q=0` rules a packing out, so the second falls back to gzip. The two addresses
  // with a token stay unpacked, even where the token stands inside the value of another parameter,
  // and so does the start page.
  expect([
    await packing('/test/long', 'gzip, deflate, br'),
    await packing('/test/long', 'br;q=0, gzip'),
    await packing('/test/long', 'identity'),
    await packing('/test/long?upload_token=1', 'br'),
    await packing('/test/long?link=/room?joinToken=1', 'br'),
    await packing('/test/long', 'br', 'text/html'),
  ]).toEqual(['br', 'gzip', null, null, null, null]);
});

// Thirty guesses from thirty different IPv6 addresses use up one allowance, because the first four
// groups are the same; a single household can have all of these. The 31st gets 429, while a
// neighbour whose fourth group differs still gets the plain 404.
test('a stranger is the same one at all addresses of their own', async () => {
  const visitor = await Visitor.open(service);
  const guess = async (from: string) => {
    const headers = {
      'content-type': 'application/json',
      'x-forwarded-for': from,
      'x-csrf-token': visitor.token,
      cookie: visitor.cookie,
    };
    const body = JSON.stringify({ number: '0000000000' });
    return (await fetch(`${service.url}/calls`, { method: 'POST', headers, body })).status;
  };
  for (let host = 1; host <= 30; host++) expect(await guess(`2001:db8:1:2::${host}`)).toBe(404);
  expect([await guess('2001:db8:1:2::31'), await guess('2001:db8:1:3::31')]).toEqual([429, 404]);
});

// Each of the 15 requests announces 9 million bytes and sends a single one. Eleven, 99 million
// together, are left waiting and four are turned away, so it is the announced length that takes up
// room, not what has arrived.
test('a stranger who sends much slowly has room for some of it', async () => {
  const visitor = await Visitor.open(service);
  const { port, host } = new URL(service.url);
  const lines = [
    'POST /notes HTTP/1.1',
    `Host: ${host}`,
    `Cookie: ${visitor.cookie}`,
    `X-CSRF-Token: ${visitor.token}`,
    'Content-Type: application/json',
    'Content-Length: 9000000',
  ];
  const answers: string[] = [];
  const sockets = Array.from({ length: 15 }, () => {
    const socket = connect(Number(port), 'localhost');
    // An answer begins with "HTTP/1.1 429", and characters 9 to 11 of it are the status.
    socket.on('data', (answer) => answers.push(String(answer).slice(9, 12)));
    socket.write(`${lines.join('\r\n')}\r\n\r\n"`);
    return socket;
  });
  await expect.poll(() => answers).toEqual(['429', '429', '429', '429']);
  for (const socket of sockets) socket.destroy();
  // now there is room, and it is only too long: to read it would stop everybody else for a moment
  await expect.poll(async () => (await visitor.post('/notes', { text: 'x'.repeat(9e6) })).status).toBe(413);
  expect((await visitor.post('/notes', { text: 'x'.repeat(9e5) })).status).toBe(200);
  // Takes the 900,000 letters out of the shared list again.
  service.data.notes.pop();
});

test('a stranger’s form fills no memory', async () => {
  const send = async (count: number, length: number) => {
    const form = new FormData();
    for (let field = 0; field < count; field++) form.append(`field${field}`, 'x'.repeat(length));
    return (await fetch(`${service.url}/custom_prompt/uploads`, { method: 'POST', body: form })).status;
  };
  // The large form holds only 10,000 characters, but in a hundred fields, and is stopped with 413.
  // The small one is read to its end and refused for what it says.
  expect([await send(3, 100), await send(100, 100)]).toEqual([422, 413]);
});

test('whoever opens an address by themselves reads in a page why it is refused', async () => {
  const answer = async (accept: string) => {
    const headers = { accept, 'accept-language': 'de' };
    const { status, body } = await fetch(`${service.url}/conf/rsvp/old`, { headers }).then(async (one) => ({
      status: one.status,
      body: await one.text(),
    }));
    return [status, body];
  };
  // The same refusal comes as a page or as JSON, depending on `accept`, and in the reader's
  // language both times. The heading must hold no brace.
  const [status, page] = await answer('text/html,*/*');
  expect(status).toBe(404);
  expect(page).toMatch(/lang="de">.*<h1>Diese Besprechung ist beendet[^{]*<\/h1>/s);
  expect(await answer('*/*')).toEqual([404, expect.stringMatching(/^{"error":"Diese Besprechung/)]);
});

// The first body has 1,040,000 bytes where 10 are allowed, and leaves no file behind. The markup
// has 9 and fits. It is sent as a form's content type, which must not lead to its being parsed:
// the bytes come back just as they were.
test('an upload address takes one file of a limited length, and no markup is ever shown', async () => {
  const anna = await Visitor.open(service);
  const { upload, read } = (await anna.post('/notes/file')).body;
  const put = (body: string) =>
    fetch(service.url + upload, { method: 'PUT', body, headers: { 'content-type': 'multipart/form-data' } });
  // The browser goes on with the same connection: what was left of the body must not lie in its way.
  expect((await put('far too long '.repeat(80_000))).status).toBe(413);
  expect((await fetch(service.url + read)).status).toBe(404);
  expect((await put('<b>hi</b>')).status).toBe(204);
  const answer = await fetch(service.url + read);
  expect(await answer.text()).toBe('<b>hi</b>');
  expect(answer.headers.get('content-disposition')).toMatch(/^attachment/);
  // whoever hasn't heard that it came may send it again, and nobody may exchange it
  expect((await put('<b>hi</b>')).status).toBe(204);
  expect((await put('<i>hi</i>')).status).toBe(403);
  expect(await (await fetch(service.url + read)).text()).toBe('<b>hi</b>');
  // The rest of the address was made for another key, so it opens no other file.
  expect((await fetch(service.url + read.replace(/\/files\/\w+/, '/files/other'))).status).toBe(403);
});

test('a file that is sent again before the first try has ended is whole', async () => {
  const anna = await Visitor.open(service);
  const { upload, read } = (await anna.post('/notes/file')).body;
  const put = (body: BodyInit) => {
    const headers = { 'content-type': 'text/plain' };
    return fetch(service.url + upload, { method: 'PUT', body, headers, duplex: 'half' } as RequestInit);
  };
  const { readable, writable } = new TransformStream<Uint8Array>();
  const writer = writable.getWriter();
  // Not awaited, since it can't end before the writer closes. The service may break it off;
  // without the `catch` that would be an unhandled rejection.
  const first = put(readable).catch(() => undefined);
  await writer.write(Buffer.from('first'));
  expect((await put('second')).status).toBe(204);
  await writer.close().catch(() => undefined);
  // Either the connection broke, which gives `undefined`, or the service refused. A 204 would
  // promise a file that the second try has already replaced.
  expect((await first)?.status).not.toBe(204);
  expect(await (await fetch(service.url + read)).text()).toBe('second');
});

test('a large file comes in pieces, and a piece that broke off comes again', async () => {
  const anna = await Visitor.open(service);
  const { upload, read } = (await anna.post('/notes/file')).body;
  const put = async (body: string, range: string) => {
    const headers = { 'content-type': 'text/plain', 'content-range': `bytes ${range}` };
    return (await fetch(service.url + upload, { method: 'PUT', body, headers })).status;
  };
  // One byte only, but of a file that is to have 11, so the limit of 10 refuses it at the first
  // piece.
  expect(await put('0', '0-0/11')).toBe(413);
  expect(await put('0123', '0-3/8')).toBe(204);
  // Four bytes are there, so a piece that begins at 7 would leave a gap: 409. The next one begins
  // rightly but brings one byte where its range promises four: 400. Neither may harm what is
  // already there.
  expect(await put('7', '7-7/8')).toBe(409);
  expect(await put('4', '4-7/8')).toBe(400);
  expect((await fetch(service.url + read)).status).toBe(404);
  expect(await put('4567', '4-7/8')).toBe(204);
  // The last piece comes twice, as when its answer was lost, and isn't appended a second time.
  expect(await put('4567', '4-7/8')).toBe(204);
  expect(await (await fetch(service.url + read)).text()).toBe('01234567');
});

test('a file is no larger than its last piece says', async () => {
  const anna = await Visitor.open(service);
  const { upload } = (await anna.post('/notes/file')).body;
  const put = async (body: string, range: string) => {
    const headers = { 'content-range': `bytes ${range}` };
    return (await fetch(service.url + upload, { method: 'PUT', body, headers })).status;
  };
  // Eight bytes lie there when a piece claims that the whole has two. Taking it as the end would
  // finish a file longer than it says. The refused piece changes nothing, and the ninth byte
  // completes the file.
  expect([await put('01234567', '0-7/9'), await put('1', '1-1/2')]).toEqual([204, 409]);
  expect(await put('8', '8-8/9')).toBe(204);
});

test('on a full disk nothing is promised that a crash would take back, and people can still come in', async () => {
  const anna = await Visitor.open(service);
  // Pretends that about 1 MB is left on the disk.
  const free = vi.spyOn(disk, 'free').mockReturnValue(1_000_000);
  const refused = await anna.post('/notes', { text: 'too late' });
  expect(refused).toMatchObject({ status: 409, body: { error: expect.stringContaining('no room') } });
  const answer = await anna.put('/login/login_page', {
    username: 'hanna@northlight.example',
    password: 'Velmora-2027',
  });
  expect(answer.status).toBe(200);
  free.mockRestore();
  // The refused note isn't in memory either, or it would show up here.
  expect((await anna.post('/notes', { text: 'in time' })).body).not.toContain('too late');
});

test('whoever hangs up while they are turned away harms nobody', async () => {
  const { port, host } = new URL(service.url);
  const lines = ['GET /nowhere HTTP/1.1', `Host: ${host}`, 'Connection: Upgrade', 'Upgrade: websocket'];
  for (let time = 0; time < 20; time++) {
    const socket = connect(Number(port), 'localhost');
    // An "error" event without a listener would end the process of the tests.
    socket.on('error', () => undefined);
    await new Promise((resolve) => socket.write(`${lines.join('\r\n')}\r\n\r\n`, resolve));
    // Resets the connection right after the request is written, so the service's answer meets a
    // socket that is already gone. Twenty tries give the two many chances to cross.
    socket.resetAndDestroy();
  }
  expect((await new Visitor(service).get('/notes')).status).toBe(200);
});

test('pages that robots fetch leave nothing behind, and browsers keep theirs', async () => {
  const { sessions } = service.data;
  const reader = await Visitor.open(service);
  // Comes back once with its cookie, which the fetches below never do.
  await reader.get('/notes');
  const before = Object.keys(sessions).length;
  const fetchPage = () => fetch(service.url, { headers: { accept: 'text/html' } });
  for (let count = 0; count < 20; count++) await fetchPage();
  // Only the date is moved, by six minutes; real timers keep running, as the requests need them.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 6 * 60_000 });
  try {
    await fetchPage();
  } finally {
    vi.useRealTimers();
  }
  // The 20 sessions are gone by the time of the last fetch, and the one more allowed is its own.
  expect(Object.keys(sessions).length).toBeLessThanOrEqual(before + 1);
  expect(await reader.post('/notes', { text: 'still here' })).toMatchObject({ status: 200 });
});

test('lists in lists without end are refused, however they come', async () => {
  const visitor = await Visitor.open(service);
  const send = async (body: string) => {
    const headers = { 'x-csrf-token': visitor.token, 'content-type': 'application/json' };
    return (await visitor.fetch('/notes', { method: 'POST', headers, body })).status;
  };
  const inEachOther = (count: number) => '['.repeat(count) + ']'.repeat(count);
  // `readJson` counts the object as the first level, so the hundredth bracket reaches 101 and is
  // refused, before anything is parsed.
  expect(await send(`{"text":"plain","more":${inEachOther(4000)}}`)).toBe(400);
  // As JSON the end of this text has three backslashes before the quote. An odd number means that
  // the quote belongs to the text, so the brackets in it are no lists.
  const text = JSON.stringify(`${inEachOther(4000)} \\"[`);
  // The 500 short lists close again one by one, so the depth is never more than 22. If closing
  // weren't counted, they would pass the limit of 100.
  expect(await send(`{"text":${text},"more":[${'[1],'.repeat(500)}${inEachOther(20)}]}`)).toBe(200);
});

test('data outlives the service, and a damaged file is named and left alone', async () => {
  const first = await startTestService({ areas: [notes] });
  const anna = await Visitor.open(first);
  await anna.post('/notes', { text: 'kept' });
  const { upload, read } = (await anna.post('/notes/file')).body;
  const put = async (url: string, body: string, range: string) => {
    const headers = { 'content-type': 'text/plain', 'content-range': `bytes ${range}` };
    return (await fetch(url + upload, { method: 'PUT', body, headers })).status;
  };
  expect(await put(first.url, '0123', '0-3/8')).toBe(204);
  for (const subject of ['first', 'second']) first.mailbox.send({ to: 'anna', subject, text: '' });
  const path = join(first.folder, 'data.db');
  // Two services must not write to one folder: the second gives up and names it.
  await expect(startTestService({ folder: first.folder })).rejects.toThrow(first.folder);
  await first.stop();
  // No rights for the group or for others. Read as latin1, every byte of the file is a character,
  // so the cookie's value can be searched for in it.
  expect(statSync(path).mode & 0o077).toBe(0);
  expect(readFileSync(path, 'latin1')).not.toContain(anna.cookie.split('=')[1]);

  const second = await startTestService({ areas: [notes], folder: first.folder });
  // Anna keeps her cookie and token, and the new service still knows them.
  anna.service = second;
  expect(second.mailbox.latest('anna')?.subject).toBe('second');
  expect((await anna.post('/notes', { text: 'more' })).body).toEqual(['seeded', 'kept', 'more']);
  // a large file goes on where it was
  expect(await put(second.url, '4567', '4-7/8')).toBe(204);
  expect(await (await fetch(second.url + read)).text()).toBe('01234567');
  await second.stop();

  // An area that fails at its start as SQLite does when it can write no more, code 13. The message
  // has to name the folder instead.
  const start = () => {
    throw Object.assign(new Error('database or disk is full'), { errcode: 13 });
  };
  const full = startTestService({ areas: [{ start }], folder: first.folder });
  await expect(full).rejects.toThrow(`${first.folder} is full`);

  writeFileSync(path, 'no database, but '.repeat(100));
  await expect(startTestService({ folder: first.folder })).rejects.toThrow("can't be read");
  // The damaged file is still what it was; no fresh database was put in its place.
  expect(readFileSync(path, 'utf8')).toContain('no database');
  await second.close();
});

test('where others reach the service nobody opens its mails, whatever they say of themselves', async () => {
  const statusBy = async (headers: Record<string, string>) =>
    (await fetch(`${service.url}/mailbox`, { headers })).status;
  expect([await statusBy({}), await statusBy({ 'x-forwarded-for': '203.0.113.7' })]).toEqual([200, 404]);
  // With a public address set, even a direct request from this machine gets no mailbox.
  vi.stubEnv('PUBLIC_URL', 'https://meet.example');
  const open = await startTestService();
  const files = [{ name: 'meeting.ics', type: 'text/calendar', content: 'BEGIN:VCALENDAR' }];
  // The line break in the subject tries to begin a header of its own, and the name of that header
  // must not appear anywhere in the file.
  open.mailbox.send({ to: 'anna@x.example', subject: 'Hi\r\nBcc: all', text: 'A link', files });
  const { status } = await fetch(`${open.url}/mailbox`, { headers: { accept: 'application/json' } });
  expect(status).toBe(404);
  const mails = join(open.folder, 'mails');
  const mail = readFileSync(join(mails, readdirSync(mails)[0]!), 'utf8');
  // Text and file have 6 and 15 bytes, both multiples of three, so their base64 has no padding at
  // its end and is found even if more follows.
  expect(mail).toContain(Buffer.from('A link').toString('base64'));
  expect(mail).toContain(Buffer.from(files[0]!.content).toString('base64'));
  expect(mail).not.toContain('Bcc');
  await open.close();
  vi.unstubAllEnvs();
});

/*
 * Tries the limits that keep callers from forging, guessing, filling the memory or crowding out
 * others. Tokens and attempts run on a clock that the test sets by hand, sessions are aged by
 * moving `lastSeen`, and unread answers pile up on a real local server. The tests that need tokens
 * share one temporary folder, and with it the secret that the first `Tokens` writes there.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { createServer } from 'node:http';
import { type AddressInfo, connect, type Socket } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setFlagsFromString } from 'node:v8';
import { runInNewContext } from 'node:vm';
import type { FastifyReply, FastifyRequest } from 'fastify';
import { afterAll, expect, test, vi } from 'vitest';
import { beginningOf } from './beginningOf';
import { Limits } from './Limits';
import { callerOf } from './origin';
import { hashPassword, passwordMatches } from './passwords';
import { readJson } from './readJson';
import { Sessions } from './Sessions';
import { Share } from './Shares';
import { Tokens } from './Tokens';
import { Unread } from './Unread';

const folder = mkdtempSync(join(tmpdir(), 'velmora-'));
afterAll(() => rmSync(folder, { recursive: true }));

test('a token is good for its purpose, unchanged, until it runs out', () => {
  let now = 0;
  const tokens = new Tokens(folder, () => now);
  const token = tokens.sign('participant', { id: 7 }, 60);
  // A new `Tokens` for each reading takes the secret from the folder again, so a token has to
  // outlive the object that signed it.
  const read = (text: unknown, purpose = 'participant') => new Tokens(folder, () => now).read(purpose, text);
  // Well-formed content under the signature of another: it has to fail by its signature, not by
  // its shape.
  const forged = `${Buffer.from('[{"id":8},60000]').toString('base64url')}.${token.split('.')[1]}`;

  expect(read(token)).toEqual({ id: 7 });
  for (const bad of [read(token, 'account'), read(forged), read(`${token}x`), read(undefined), read('')])
    expect(bad).toBeUndefined();
  // Signed at 0 for 60 seconds, the token ends at 60,000. `read` wants the end to be later than
  // now, so it is refused at that very millisecond.
  now = 60_000;
  expect(read(token)).toBeUndefined();
});

test('guessing ends after a few tries, for that target and that time', () => {
  let now = 0;
  const limits = new Limits(() => now);
  const guess = (key: string) => limits.count(key, 2, 60);
  guess('pin:1');
  guess('pin:1');
  expect(() => guess('pin:1')).toThrow('Too many attempts');
  guess('pin:2');
  now = 60_000;
  guess('pin:1');
});

test('whoever comes as ever more guests pushes out the silent ones among them, and nobody elsewhere', () => {
  const sessions = new Sessions({}, new Tokens(folder));
  const come = (ip: string) => {
    const request = { session: sessions.find({}), ip, cookies: {}, headers: {} } as unknown as FastifyRequest;
    sessions.open(request, { setCookie: () => undefined } as unknown as FastifyReply);
    return request.session;
  };
  const [elsewhere, silent, busy] = [come('198.51.100.7'), come('203.0.113.9'), come('203.0.113.9')];
  // Both are a minute older than the newcomers, but only `silent` shares their address. That
  // `elsewhere` stays shows that age alone pushes nobody out.
  for (const one of [elsewhere, silent]) one.lastSeen -= 60_000;
  busy.lastSeen += 60_000;
  const others = Array.from({ length: 15_000 }, () => come('203.0.113.9'));
  expect([elsewhere, silent, busy, others.at(-1)!].map(sessions.has)).toEqual([true, false, true, true]);
  expect(others.filter(sessions.has).length).toBeLessThan(10_000);
});

test('what is kept of a long text holds on to nothing else of it', () => {
  // The flag is set while the program already runs, so `gc` appears only in a context made
  // afterwards. Hence the new one on the next line.
  setFlagsFromString('--expose-gc');
  const collect = runInNewContext('gc') as () => void;
  const held = () => {
    collect();
    return process.memoryUsage().heapUsed;
  };
  const limits = new Limits();
  const kept: string[] = [];
  const before = held();
  for (let number = 0; number < 50; number++) {
    // Each text has about a million letters. If only one of the three kinds were held on to, 50
    // rounds would leave some 50 MB, well above the 20 MB allowed at the end.
    const long = (text: string) => `${number} ${text}`.padEnd(1e6, text);
    limits.count(`password for ${long('x')}`, 2, 60);
    kept.push(beginningOf(long('y'), 30));
    const read = readJson(JSON.stringify({ name: long('A street and its number'.padEnd(1e6)) }));
    kept.push((read as { name: string }).name.trim());
  }
  expect(kept.slice(0, 2)).toEqual([`0 ${'y'.repeat(28)}`, '0 A street and its number']);
  expect(held() - before).toBeLessThan(20e6);
});

test('passwords are kept hashed, each in its own way', async () => {
  const [one, other] = [await hashPassword('secret'), await hashPassword('secret')];
  expect(one).not.toBe(other);
  expect(await passwordMatches('secret', one)).toBe(true);
  expect(await passwordMatches('Secret', one)).toBe(false);
  // Where no hash is kept, no password fits, not even an empty one.
  expect(await passwordMatches('', undefined)).toBe(false);
});

test('whoever asks for much and reads nothing is cut off, and nobody else', async () => {
  const server = createServer(({ url }, response) =>
    response.end(Buffer.alloc(url === '/much' ? 20e6 : 1e6)),
  );
  // Nobody calls `add` with a person here, so each connection answers for itself. With four
  // answers of 20 MB waiting, 80 MB shrink to 60, 40 and 20 as three lines are cut, and the last
  // one fits below 30.
  new Unread(30e6).follow(server);
  const cut = vi.fn();
  server.on('connection', (line) => line.on('close', cut));
  await new Promise<void>((go) => server.listen(0, 'localhost', go));
  const { port } = server.address() as AddressInfo;
  // Paused sockets take nothing out of their buffers, so the rest of the answer stays in the
  // server's memory.
  const silent = Array.from({ length: 4 }, () => connect(port, 'localhost').pause());
  for (const line of silent) line.write('GET /much HTTP/1.1\r\nHost: localhost\r\n\r\n');
  await expect.poll(() => cut.mock.calls.length).toBeGreaterThan(1);
  const answer = await fetch(`http://localhost:${port}/`);
  expect((await answer.arrayBuffer()).byteLength).toBe(1e6);
  // The server closes only once its connections have ended, and its `close` event is what stops
  // the timer of `Unread`.
  for (const line of silent) line.destroy();
  server.close();
});

test('of hundreds of requests one is answered before the others have their turn', async () => {
  const [greedy, other] = [new Share(), new Share()];
  const order: string[] = [];
  const ask = async (who: string, share: Share) => {
    await share.turn();
    order.push(who);
  };
  const many = Array.from({ length: 300 }, () => ask('greedy', greedy));
  // Lets the 300 requests get under way first. Served in order of arrival, `other` would then come
  // last.
  await new Promise(setImmediate);
  await ask('other', other);
  await Promise.all(many);
  // Also proves that `other` is in the list: if it were missing, `indexOf` would give -1 and pass
  // the next check.
  expect(order).toHaveLength(301);
  expect(order.indexOf('other')).toBeLessThan(5);
});

// Each row holds the address of the connection, the forwarded header and the expected caller. In
// the second, reading from the right skips `::1` and stops at 198.51.100.7. In the fourth, the
// connection comes from elsewhere, so the header counts for nothing. For `2001:db8::7`, the gap is
// filled with five zeros before the first four groups are taken.
test.each([
  // a proxy on this machine names who came to it, and callers can name others before
  ['127.0.0.1', '203.0.113.9', '203.0.113.9'],
  ['::ffff:127.0.0.1', '203.0.113.9, 198.51.100.7, ::1', '198.51.100.7'],
  ['127.0.0.1', undefined, '127.0.0.1'],
  ['198.51.100.7', '203.0.113.9', '198.51.100.7'],
  // all addresses of one customer
  ['2001:db8:1:2:a:b:c:d', undefined, '2001:db8:1:2::'],
  ['127.0.0.1', '2001:db8:1:2::7', '2001:db8:1:2::'],
  ['127.0.0.1', '2001:db8::7', '2001:db8:0:0::'],
  ['::ffff:198.51.100.7', undefined, '::ffff:198.51.100.7'],
])('whoever comes by %s, for %s, has the share of %s', (remoteAddress, forwarded, caller) => {
  const socket = { remoteAddress } as Socket;
  expect(callerOf({ socket, headers: { 'x-forwarded-for': forwarded } })).toBe(caller);
});

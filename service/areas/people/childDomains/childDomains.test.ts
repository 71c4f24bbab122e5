/*
 * Checks how a reseller's administrators visit the brands below their own: who may go there, what
 * a ticket opens, when a visit ends and what outlasts a restart. A visitor at the parent asks for
 * a ticket, `follow` carries it with the same cookies to the child's port, and `who` tells whom
 * that service then takes the browser for. The helpers read the shared `service` at each call,
 * which is why the last test can put another in its place and must put the first one back.
 */
import { createServer } from 'node:net';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { childBrands } from '../../../demo/brands';
import { startTestService, Visitor } from '../../../testing';

let service: Awaited<ReturnType<typeof startTestService>>;
beforeAll(async () => {
  service = await startTestService({ childBrands });
});
afterAll(() => service.close());

const LARKSPUR = 2;
const TIDEWATER = 3;
/** A host of Larkspur's. */
const FREYA = 13;
const enter = (username: string) => Visitor.open(service, username);
const priya = () => enter('priya@velmora.example');
const ticketFor = async (visitor: Visitor, id = LARKSPUR) =>
  (await visitor.post(`/child_domains/${id}/administer`)).body.url as string;

/** The same browser at another address: its cookies come along, as they do to every port of one name. */
async function follow(from: Visitor | undefined, address: string) {
  // The ticket's address leads to the child's own port. The visitor there is a new one with a copy
  // of the cookies, so what it is given there does not reach `from`.
  const { origin, pathname, search } = new URL(address);
  const there = new Visitor({ ...service, url: origin });
  there.cookie = from?.cookie ?? '';
  const { headers } = await there.fetch(pathname + search);
  const way = headers.get('location');
  // Only an accepted ticket leads to /admin. Otherwise there is no page to take a token from, and
  // the caller looks at `way`.
  if (way !== '/admin') return { there, way };
  const page = await (await there.fetch('/admin', { headers: { accept: 'text/html' } })).text();
  // Later posts from this visitor need the token that the child puts into its page.
  there.token = /name="csrf-token" content="([^"]+)"/.exec(page)?.[1] ?? '';
  return { there, way };
}
/**
 * [undefined, undefined] means that nobody is signed in, as /accounts then answers without a
 * person.
 */
const who = async (visitor: Visitor) => {
  const { body } = await visitor.get('/accounts');
  return [body.person?.name, body.child_domain_admin];
};

test('only the reseller’s administrators see the brands below, and begin to administer one', async () => {
  const [marta, guest, reseller] = [
    await enter('marta@northlight.example'),
    await Visitor.open(service),
    await priya(),
  ];
  for (const [visitor, status] of [
    [marta, 403],
    [guest, 401],
  ] as const) {
    // 403 is for someone signed in without the right, 401 for someone not signed in at all.
    expect((await visitor.get('/child_domains')).status).toBe(status);
    expect((await visitor.post(`/child_domains/${LARKSPUR}/administer`)).status).toBe(status);
  }
  // 1 is none of the brands below, which are 2 and 3.
  expect((await reseller.post('/child_domains/1/administer')).status).toBe(404);
  expect((await guest.get('/site_domain')).body.child_domain_count).toBe(2);
  const names = (await reseller.get('/child_domains')).body.map(
    (one: { display_name: string }) => one.display_name,
  );
  expect(names).toEqual(['Larkspur', 'Tidewater']);
});

test('an administrator works in a brand of its own, and comes back to their own', async () => {
  const reseller = await priya();
  const { there } = await follow(reseller, await ticketFor(reseller));
  expect(await who(there)).toEqual(['Priya Nair', true]);
  const { body: site } = await there.get('/site_domain');
  // A child is started without child brands of its own, so it adds no count to its site's facts.
  expect([site.display_name, site.child_domain_count]).toEqual(['Larkspur', undefined]);
  const companies = (await there.get('/organization')).body.map((one: { name: string }) => one.name);
  expect(companies).toEqual(['Larkspur', 'Ashdown Veterinary', 'Quill & Sons Printing']);

  // What is changed there is changed there alone, and the parent's list knows it.
  const changes = { display_name: 'Larkspur Calls', theme_id: 3 };
  expect((await there.put(`/site_domain/${LARKSPUR}`, changes)).status).toBe(200);
  expect((await reseller.get('/site_domain')).body.display_name).toBe('Velmora');
  // The list takes the name from the running child, not from the brand it was started with.
  expect((await reseller.get('/child_domains')).body[0].display_name).toBe('Larkspur Calls');

  // Nothing lasts longer than the visit, and there is nothing below.
  expect((await there.post('/accounts/api_tokens', { client_id: 'for later' })).status).toBe(403);
  expect((await there.get('/child_domains')).status).toBe(404);

  const back = await there.fetch('/login/child_domain_logout');
  expect(back.headers.get('location')).toBe(`${service.url}/admin/domains`);
  expect(await who(there)).toEqual([undefined, undefined]);
  // Leaving the child this way ends only the session there: the one at the parent goes on.
  expect(await who(reseller)).toEqual(['Priya Nair', undefined]);
});

test('a ticket is good once, soon, at its own brand, and in the browser that asked for it', async () => {
  const reseller = await priya();
  const used = await ticketFor(reseller);
  expect((await follow(reseller, used)).way).toBe('/admin');
  const elsewhere = new URL(await ticketFor(reseller, TIDEWATER));
  // Tidewater's ticket is taken to Larkspur's door. Each child keeps its own tickets, so this one
  // is unknown there.
  elsewhere.port = new URL(used).port;
  const parent = `${service.url}/admin/domains?refused=true`;
  expect((await follow(reseller, used)).way).toBe(parent);
  expect((await follow(reseller, elsewhere.href)).way).toBe(parent);
  // Without cookies the parent knows no session for this browser. On the next line it knows one,
  // but for another account than the ticket's.
  expect((await follow(undefined, await ticketFor(reseller))).way).toBe(parent);
  expect((await follow(await enter('marta@northlight.example'), await ticketFor(reseller))).way).toBe(parent);
  const late = await ticketFor(reseller);
  await reseller.post('/login/logout');
  expect((await follow(reseller, late)).way).toBe(parent);
});

test('a visit ends with the session it came from, and the session with a sign-out there', async () => {
  const reseller = await priya();
  const { there } = await follow(reseller, await ticketFor(reseller));
  const channel = there.subscribe('AccountChannel', {
    account_token: (await there.get('/accounts')).body.token,
  });
  expect(await channel.confirmed).toBe(true);
  // Listening starts before the sign-out, or the close could be missed.
  const closed = new Promise((resolve) => channel.socket.once('close', resolve));
  await reseller.post('/login/logout');
  await closed;
  expect(await who(there)).toEqual([undefined, undefined]);
  // Their password is the parent's: its sign-in form is the one that opens to them.
  const wayFrom = async (page: string) => {
    // Only the mark of an ended visit is left, without a session. Own pages then lead to the
    // parent's sign-in, while a meeting's page opens to guests and is not redirected.
    there.cookie = `velmora_visited_${LARKSPUR}=1`;
    return (await there.fetch(page, { headers: { accept: 'text/html' } })).headers.get('location');
  };
  expect(await wayFrom('/admin/company?company=3')).toContain(`${service.url}/login/login?`);
  expect(await wayFrom('/conf/call/1234567')).toBeNull();

  const again = await priya();
  const visit = await follow(again, await ticketFor(again));
  expect((await visit.there.post('/login/logout')).status).toBe(200);
  // Asked repeatedly, because the parent's session ends only once the answer to the sign-out has
  // been sent.
  await expect.poll(() => who(again)).toEqual([undefined, undefined]);

  // No right to be there any more, nor to be somebody else there.
  const demoted = await priya();
  const { there: last } = await follow(demoted, await ticketFor(demoted));
  const become = (name: string) => last.post(`/login/${name}`, { account_id: FREYA });
  expect((await become('company_admin_login')).status).toBe(200);
  expect((await become('end_admin_login')).status).toBe(200);
  expect(await who(last)).toEqual(['Priya Nair', true]);
  await become('company_admin_login');
  // As Freya the visitor is no child domain administrator, yet the visit still hangs on Priya's
  // right at the parent.
  expect(await who(last)).toEqual(['Freya Lund', undefined]);
  const account = service.data.accounts.find(({ person }) => person.name === 'Priya Nair')!;
  // The role is set directly in the data, and no session is ended by it. It is the child's check
  // at the next request that signs the visitor out.
  account.role = 'organizer';
  expect(await who(last)).toEqual([undefined, undefined]);
  account.role = 'reseller_admin';
});

test('whoever was at work there when the service ended goes on, also where the port is taken by now', async () => {
  const first = await startTestService({ childBrands });
  const port = Number(new URL(first.url).port);
  const begin = service;
  service = first;
  const reseller = await priya();
  const [larkspur, tidewater] = [
    await follow(reseller, await ticketFor(reseller)),
    await follow(reseller, await ticketFor(reseller, TIDEWATER)),
  ];
  await first.stop();
  // Takes the port that Tidewater had, so that it has to start at any free one.
  const other = createServer().listen(Number(new URL(tidewater.there.service.url).port), 'localhost');
  // The same folder brings back the data, and the same port keeps the reseller's old visitor
  // valid.
  service = await startTestService({ childBrands, port, folder: first.folder });
  // where the list says: its port too may be somebody else's by now
  const whoIsThere = async () => {
    const [{ domain }] = (await reseller.get('/child_domains')).body;
    const there = new Visitor({ ...service, url: `http://${domain}` });
    there.cookie = larkspur.there.cookie;
    return who(there);
  };
  // Larkspur opens by itself after the parent listens, and until then a connection may fail: that
  // counts as nobody yet.
  await expect.poll(() => whoIsThere().catch(() => [])).toEqual(['Priya Nair', true]);
  const elsewhere = await follow(reseller, await ticketFor(reseller, TIDEWATER));
  expect(elsewhere.there.service.url).not.toBe(tidewater.there.service.url);
  expect(await who(elsewhere.there)).toEqual(['Priya Nair', true]);
  other.close();
  await service.close();
  service = begin;
});

/*
 * Checks over real HTTP how the client behaves inside other sites' pages: cookies and sign-in
 * within a frame, the way on after a call or a manual login, and which sites may frame which
 * pages. Most requests go through ask, which sends the headers a browser would send and leaves
 * redirects unfollowed; Visitor is used where a session has to last over several requests. All
 * tests share one service, so what one of them stores there is still present for the next.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startEmbeddingDemo } from '../../../embeddingDemo';
import { frameAncestors } from '../../../ground/frameAncestors';
import { startTestService, Visitor } from '../../../testing';

let service: Awaited<ReturnType<typeof startTestService>>;
beforeAll(async () => {
  service = await startTestService();
});
afterAll(() => service.close());

/**
 * With redirect set to manual, a test can read the location header instead of landing on the page
 * it leads to. The headers come last, so they win over any in options.
 */
const ask = (path: string, headers: Record<string, string>, options: RequestInit = {}) =>
  fetch(service.url + path, { redirect: 'manual', ...options, headers });
/**
 * What a browser sends when it loads a page into an iframe. Tests add sec-fetch-site themselves
 * where it matters.
 */
const framed = { accept: 'text/html', 'sec-fetch-dest': 'iframe', 'sec-fetch-mode': 'navigate' };

test('people sign in inside another site with a cookie that no other site can use', async () => {
  const page = await ask('/conf/loading', { ...framed, 'sec-fetch-site': 'cross-site' });
  const token = /name="csrf-token" content="([^"]+)"/.exec(await page.text())![1]!;
  // A response can set several cookies; the one for frames is known by its Partitioned attribute.
  const given = page.headers.getSetCookie().find((cookie) => cookie.includes('Partitioned'))!;
  expect(given).toMatch(/HttpOnly.*Secure.*SameSite=None/i);
  // A browser sends back just the name and value, without the attributes.
  const cookie = given.split(';')[0]!;

  // Once the page is loaded in the frame, its own requests to the service are same-origin, even
  // though another site surrounds it.
  const ours = { cookie, 'sec-fetch-site': 'same-origin', 'content-type': 'application/json' };
  const body = JSON.stringify({ username: 'hanna@northlight.example', password: 'Velmora-2027' });
  const signIn = (headers: Record<string, string>) =>
    ask('/login/login_page', { ...ours, ...headers }, { method: 'PUT', body });
  // The name and password are the same in all three attempts, so the two refusals come from the
  // missing token and from the foreign origin.
  expect((await signIn({})).status).toBe(403);
  expect((await signIn({ 'x-csrf-token': token, origin: 'https://elsewhere.example' })).status).toBe(403);
  const signedIn = await signIn({ 'x-csrf-token': token });
  expect(signedIn.status).toBe(200);
  const next = signedIn.headers
    .getSetCookie()
    .find((one) => one.includes('Partitioned'))!
    .split(';')[0]!;
  // Signing in replaces the cookie, and the requests below have to send the new one.
  expect(next).not.toBe(cookie);

  const account = async (headers: Record<string, string>) =>
    (await (await ask('/accounts', { cookie: next, ...headers })).json()) as { id?: number };
  // Both requests carry the same signed-in cookie and differ in where they say they come from.
  // Sent from another site, it must not bring up the account.
  const [inside, outside] = await Promise.all([
    account({ 'sec-fetch-site': 'same-origin' }),
    account({ 'sec-fetch-site': 'cross-site', 'sec-fetch-mode': 'no-cors' }),
  ]);
  expect(inside.id).toBeGreaterThan(0);
  expect(outside.id).not.toBe(inside.id);
});

test('pages of our own give nobody the cookie for frames', async () => {
  const page = await ask('/', { accept: 'text/html', 'sec-fetch-dest': 'document' });
  expect(page.headers.getSetCookie().join()).not.toContain('SameSite=None');
});

test('where one embedding page wants people afterwards is not where the next one does', async () => {
  const visitor = await Visitor.open(service);
  const wayOn = async (query: string) => {
    await visitor.fetch(`/conf/call/1?${query}`, { headers: framed });
    return (await visitor.get('/current_session')).body.after_call_url;
  };
  const url = 'https://surgery.example/bye';
  expect(await wayOn(`events=true&after_call_url=${encodeURIComponent(url)}`)).toBe(url);
  // Loaded anew, when the client has followed its wishes.
  expect(await wayOn(`after_call_url=${encodeURIComponent(url)}`)).toBe(url);
  // A page loaded with events=true and no after_call_url clears the address kept from the page
  // before, whereas the load without events=true above left it in place.
  expect(await wayOn('events=true')).toBeNull();
});

test('whoever has to sign in by hand goes on to where the embedding page wanted them', async () => {
  const wanted = '/conf/call/1?events=true';
  const query = new URLSearchParams({
    host_id: '1',
    login_token_public_key: 'withdrawn',
    redirect_url: wanted,
  });
  const { headers } = await ask(`/auth?${query}`, framed);
  // The location may be relative, so the service's address serves as its base.
  const form = new URL(headers.get('location')!, service.url);
  expect([form.pathname, form.searchParams.get('redirectTo')]).toEqual(['/login/login', wanted]);
  // The login page also gets a reason to show, since the key in the link was not accepted.
  expect(form.searchParams.get('errors')).toBeTruthy();
});

test('the demo site may show the client, and the client hears of it', async () => {
  const demo = await startEmbeddingDemo(service, 0);
  expect(await (await fetch(demo.url)).text()).toContain(`src="${service.url}/widget.js"`);
  const page = await ask('/conf/loading', framed);
  expect(page.headers.get('content-security-policy')).toContain(`frame-ancestors 'self' ${demo.url}`);
  // The console isn't for other sites, nor is the mail of this machine.
  for (const [path, ancestors] of [
    ['/admin/company', "frame-ancestors 'self'"],
    ['/mailbox', "frame-ancestors 'none'"],
  ] as const)
    expect((await ask(path, framed)).headers.get('content-security-policy')).toMatch(
      new RegExp(`${ancestors}$`),
    );
  // The client reads the same site from its configuration that the browser gets in the header.
  expect(await (await ask('/config.js', {})).text()).toContain(`"frameAncestors":"${demo.url}"`);
  demo.close();
});

test("examples and copied links lead to the company's own address, where the sites count that it allows", async () => {
  const marta = await Visitor.open(service, 'marta@northlight.example');
  const { body } = await marta.get('/embedding/example');
  const site = 'https://www.example.com';
  await marta.put('/organization/1', { iframe_domains: [site] });
  // Each entry registered for the service is a function from a domain to the sites allowed there.
  // The site saved just above must be among them for the company's domain.
  expect([...frameAncestors.of(service)].flatMap((tell) => tell(body.domain))).toContain(site);
  const lead = async (query: string, from: string) =>
    (await ask(`/conf/call/${body.code}${query}`, { ...framed, 'sec-fetch-site': from })).headers.get(
      'location',
    );
  // The redirect changes the host alone: the path with the code and the query with the name both
  // survive.
  expect(await lead('?name=Ann', 'cross-site')).toBe(`http://${body.domain}/conf/call/${body.code}?name=Ann`);
  // Null means no redirect: a page with events=true stays where it was loaded, and so does one
  // opened from the same origin.
  expect([await lead('?events=true', 'cross-site'), await lead('', 'same-origin')]).toEqual([null, null]);
});

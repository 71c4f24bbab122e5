/*
 * Drives sign-in through an outside provider over HTTP, against one service that all the tests
 * share, so accounts and counted limits from one test are still there in the next. A helper walks
 * through the provider's pages and returns the last status and the place they lead to. The tests
 * then ask /accounts who is signed in. Each test uses addresses of its own to stay out of the
 * others' way.
 */
import { afterAll, beforeAll, expect, it, vi } from 'vitest';
import { startTestService, Visitor } from '../../../testing';

let service: Awaited<ReturnType<typeof startTestService>>;
beforeAll(async () => {
  // This has to come before the service starts: LOGIN_PROVIDERS is read once, while the routes are
  // set up.
  vi.stubEnv('LOGIN_PROVIDERS', 'google');
  service = await startTestService();
});
afterAll(() => service.close());

const PASSWORD = 'Schmelze-12';
const consent = { gdpr_consent_date: new Date().toISOString() };

/** Goes through the provider's pages, and gives where they lead. */
async function comeFromProvider(visitor: Visitor, email: string, query: string, typed?: string) {
  let page = await visitor.fetch(`/auth/google?${query}`);
  const send = async (fields: Record<string, string>) => {
    // The state comes from the newest page, because the page that asks for the code carries more
    // in it than the first one. A page's text can be read once, and each send replaces the page it
    // has read.
    const state = /name="state" value="([^"]+)"/.exec(await page.text())![1]!;
    const body = new URLSearchParams({ state, ...fields });
    page = await visitor.fetch('/auth/google', { method: 'POST', body });
  };
  await send({ email });
  // A test passes `typed` to try a wrong code. Otherwise the six digits come from the latest mail
  // to this address.
  await send({ code: typed ?? /\d{6}/.exec(service.mailbox.latest(email)!.text)![0] });
  // An answer that doesn't redirect, such as a 401, has no location; '/nowhere' still makes a URL
  // of it.
  return { status: page.status, url: new URL(page.headers.get('location') ?? '/nowhere', service.url) };
}
const signUp = (visitor: Visitor, fields: object) =>
  visitor.put('/account/alternative_signup', { name: 'Zed Moss', ...consent, ...fields });

it('offers the providers that are switched on', async () => {
  const visitor = await Visitor.open(service);
  expect((await visitor.get('/site_domain')).body).toMatchObject({ auth_google: true, auth_facebook: false });
  // A provider that isn't switched on gets no route at all, hence 404.
  expect((await visitor.fetch('/auth/facebook')).status).toBe(404);
});

it('vouches for a new person, who signs up without a password and comes back the same way', async () => {
  const email = 'zed@foundry.example';
  const visitor = await Visitor.open(service);
  expect((await comeFromProvider(visitor, email, 'signup=1', 'abcdef')).status).toBe(401);
  const { url } = await comeFromProvider(visitor, email, 'signup=1&landing_url=/conf/chat');
  // The token can't be foretold, so it is set apart and the rest of the query is compared exactly.
  const { auth_token, ...query } = Object.fromEntries(url.searchParams);
  expect([url.pathname, query]).toEqual(['/login/sign-up', { email, redirectTo: '/conf/chat' }]);

  // The word is for this address and this browser.
  expect((await signUp(visitor, { email: 'other@foundry.example', auth_token })).status).toBe(422);
  expect((await signUp(await Visitor.open(service), { email, auth_token })).status).toBe(422);
  // The two refusals before have not used up the word.
  expect((await signUp(visitor, { email, auth_token })).status).toBe(200);

  const other = await Visitor.open(service);
  // '//evil.example' would lead to another host, so the landing falls back to '/'. Without
  // signup=1 this is a plain sign-in, which works in a new browser because the address was proved
  // at sign-up.
  const back = await comeFromProvider(other, email, 'landing_url=//evil.example');
  expect([back.url.href, (await other.get('/accounts')).body.person.name]).toEqual([
    `${service.url}/`,
    'Zed Moss',
  ]);
});

it('makes a company with its administrator, from the form that asks for one', async () => {
  const email = 'ada@kiln.example';
  const visitor = await Visitor.open(service);
  const { url } = await comeFromProvider(visitor, email, 'signup=1&landing_url=/sign-up');
  expect(url.pathname).toBe('/sign-up');
  const company = { name: 'Kiln', subdomain: 'kiln', create_user: true, admin_name: 'Ada', password: '' };
  const asked = { ...company, ...consent, email, auth_token: url.searchParams.get('auth_token') };
  expect((await visitor.post('/organization', asked)).status).toBe(200);
  expect((await visitor.get('/accounts')).body.person.email).toBe(email);
});

it('opens no account that somebody else may have made with this address, until its password was typed', async () => {
  const email = 'noor@foundry.example';
  // Signed up by password alone, without a provider's word, so the address is not yet proved.
  await signUp(await Visitor.open(service), { email, password: PASSWORD });
  const noor = await Visitor.open(service);
  const { url } = await comeFromProvider(noor, email, '');
  expect([url.pathname, (await noor.get('/accounts')).body]).toEqual(['/login/login', {}]);
  expect(url.searchParams.get('errors')).toMatch(/password once/);
  await noor.put('/login/login_page', { username: email, password: PASSWORD });

  // This browser has seen no sign-in; it gets in without a password because the address has been
  // proved by now.
  const later = await Visitor.open(service);
  await comeFromProvider(later, email, '');
  expect((await later.get('/accounts')).body.person?.email).toBe(email);
});

it('tells whoever only wants to sign in that there is no account', async () => {
  const { url } = await comeFromProvider(await Visitor.open(service), 'nobody@foundry.example', '');
  expect(url.pathname + url.search).toBe('/login/login?email=nobody%40foundry.example&notFound=1');
});

it('mails people a code for their own browser, however many strangers have had some sent to them', async () => {
  const username = 'hanna@northlight.example';
  const [hanna, stranger] = [await Visitor.open(service), await Visitor.open(service)];
  const { headers } = await hanna.put('/login/login_page', { username, password: 'Velmora-2027' });
  // Without this cookie her request would count as coming from elsewhere and share the stranger's
  // used-up allowance.
  hanna.cookie += `; ${headers.getSetCookie().find((cookie) => cookie.startsWith('velmora_known='))}`;
  const askForCode = async (visitor: Visitor) => {
    const page = await (await visitor.fetch('/auth/google')).text();
    const state = /name="state" value="([^"]+)"/.exec(page)![1]!;
    const body = new URLSearchParams({ state, email: username });
    return (await visitor.fetch('/auth/google', { method: 'POST', body })).status;
  };
  // Ten codes fill the hourly allowance for this address from elsewhere, so the stranger's
  // eleventh gets 429, while Hanna's is counted 'at home'. The whole file asks for 19 codes, which
  // stays below the 30 allowed to one IP address.
  for (let times = 0; times < 10; times++) await askForCode(stranger);
  expect([await askForCode(stranger), await askForCode(hanna)]).toEqual([429, 200]);
});

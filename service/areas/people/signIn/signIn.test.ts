/*
 * Drives the sign-in routes end to end: passwords, mailed codes, password links, single sign-on
 * and API tokens. The tests share one service, started before them and closed after them, while a
 * visitor stands for one browser with its own cookie and token. Requests go through visitors, and
 * the tests also read or alter the service's data and mailbox directly. Changes such as lockouts,
 * new passwords and enabled codes therefore carry over to later tests, so a new test has to pick a
 * person whose state still suits it. The last test starts a service of its own.
 */
import { afterAll, beforeAll, describe, expect, it, vi } from 'vitest';
import { startTestService, Visitor } from '../../../testing';
import { type Account, newAccount } from '../accounts/Account';

const PASSWORD = 'Velmora-2027';
const HANNA = 'hanna@northlight.example';

/**
 * Assigned only once the hook has run, so it may be read inside tests and helpers but not while
 * the describe bodies or the tables of it.each are being evaluated.
 */
let service: Awaited<ReturnType<typeof startTestService>>;
beforeAll(async () => {
  service = await startTestService();
});
afterAll(() => service.close());

/**
 * Opens a new visitor on each call, so two calls never share a cookie. The answer comes back
 * unchecked, which lets the same helper serve refused sign-ins too.
 */
const signIn = async (username: string, password = PASSWORD) => {
  const visitor = await Visitor.open(service);
  return { visitor, answer: await visitor.put('/login/login_page', { username, password }) };
};
/**
 * Reads the newest mail to the address, so it has to be called after the sign-in or renewal whose
 * code is wanted. A mail without a code makes it throw, which fails the test here rather than at a
 * later comparison.
 */
const mailedCode = (email: string) =>
  /code to sign in: (\d{6})/.exec(service.mailbox.latest(email)!.text)![1]!;

describe('signing in by password', () => {
  it('opens the account, and signing out closes it', async () => {
    const { visitor, answer } = await signIn(HANNA);
    expect(answer).toMatchObject({ status: 200, body: { person: { name: 'Hanna Berg' }, admin_role: null } });
    // Searching the serialized body finds the word at any depth, in a key as well as in a value.
    expect(JSON.stringify(answer.body)).not.toContain('password');
    expect((await visitor.get('/accounts/')).body.id).toBe(answer.body.id);

    await visitor.post('/login/logout');
    // With nobody signed in, this route gives an empty object. The tests below use that as the
    // sign that a session is gone.
    expect((await visitor.get('/accounts/')).body).toEqual({});
  });

  it('lets no page change the account that has signed in beside it, nor end its session', async () => {
    const { visitor: hannas } = await signIn(HANNA);
    hannas.account = 12;
    const beside = await Visitor.open(service);
    // With the same cookie and token, this visitor acts as a second page in the browser that Hanna
    // signed in with.
    Object.assign(beside, { cookie: hannas.cookie, token: hannas.token });
    expect((await beside.post('/login/logout')).status).toBe(200);
    await beside.put('/login/login_page', { username: 'yuki@northlight.example', password: PASSWORD });
    const yuki = (await beside.get('/accounts/')).body;
    // Pages of one browser share their cookies, so the first page now sends the cookie of Yuki's
    // session while its token and account are still those from before.
    hannas.cookie = beside.cookie;
    const asked = [
      await hannas.post('/accounts/ping'),
      await hannas.put('/accounts/regenerate_access'),
      await hannas.put('/accounts/update', { waiting_room_allowed: !yuki.waiting_room_allowed }),
      await hannas.get('/beta/opt_out/'),
      await hannas.get('/login/logout'),
      await hannas.post('/login/logout'),
    ];
    expect(asked.map(({ status }) => status)).toEqual([401, 401, 401, 401, 401, 401]);
    // Yuki's account was read before the six requests. The update among them asked for the
    // opposite of her current setting, so if it had slipped through, the difference would show
    // here.
    expect((await beside.get('/accounts/')).body).toEqual(yuki);
    // What Hanna may read and Yuki may not: the page has to learn that it isn't Hanna's any more.
    const chat = `/chat_messages?chat_room_id=${service.data.meetings.find(({ organizer_id }) => organizer_id === 12)?.id}`;
    expect((await hannas.get(chat)).status).toBe(401);
    // The same session accepts a ping once the page names Yuki's account, so the two sign-outs
    // among the refused requests haven't ended it.
    beside.account = yuki.id;
    expect((await beside.post('/accounts/ping')).status).toBe(200);
  });

  it('keeps nobody out with whose address strangers have signed up, however often', async () => {
    const email = 'early@bird.example';
    const person = { name: 'Early Bird', email, password: PASSWORD };
    const { body: own } = await (await Visitor.open(service)).put('/account/alternative_signup', person);
    // Writes the account straight into the service's data without going through sign-up. One fresh
    // id serves as account id, person id and conference code, which keeps them distinct, and the
    // fields in more come last so that they win.
    const stranger = (id: number, more: Partial<Account> = {}) =>
      service.data.accounts.push(
        newAccount({
          id,
          organization_id: own.organization_id,
          role: 'organizer',
          conference_code: String(id),
          person: { id, name: 'Stranger', email },
          ...more,
        }),
      );
    // Together with the next loop this puts 50 other accounts with the same address behind the
    // real one, 25 plain and 25 whose address a company vouches for.
    for (let count = 0; count < 25; count++) stranger(service.newId());
    // nor do companies that have added them as a host
    for (let count = 0; count < 25; count++)
      stranger(service.newId(), { proved_address: { email, by: 'company' } });
    // The id has to be compared, because a status of 200 alone wouldn't tell which of the accounts
    // with this address was opened.
    expect((await signIn(email)).answer.body.id).toBe(own.id);
    await (await Visitor.open(service)).put('/account/password_change_zeq', { email });
    const links = service.data.mails.filter(({ to }) => to === email).map(({ text }) => text);
    // Several mails may have gone to the address, so they are searched together. The word boundary
    // keeps an id such as 17 from matching a link for 170.
    expect(links.join()).toMatch(new RegExp(`id=${own.id}\\b`));
  });

  it('answers a wrong password, however long, and an unknown address alike', async () => {
    // The long password has 400 characters. Two failures for Ines stay well below the ten that
    // lock an address, so she can still sign in in a later test.
    const [wrong, long, unknown] = [
      await signIn('ines@northlight.example', 'no'),
      await signIn('ines@northlight.example', 'no'.repeat(200)),
      await signIn('nobody@else.example', 'no'),
    ];
    expect([wrong.answer.status, long.answer.status]).toEqual([401, 401]);
    // Headers are left out because they may differ from one request to the next. Status and body
    // have to be equal, or the answer would tell whether an address has an account.
    expect({ ...unknown.answer, headers: null }).toEqual({ ...wrong.answer, headers: null });
  });

  it('keeps nobody out who has been here before, whatever strangers try', async () => {
    const email = 'priya@velmora.example';
    const [own, stranger] = [await Visitor.open(service), await Visitor.open(service)];
    const enter = (visitor: Visitor, password: string) =>
      visitor.put('/login/login_page', { username: email, password });
    const first = await enter(own, 'Velmora-2027');
    expect(first.status).toBe(200);
    // Picks out the cookie that marks a browser as having been here before. It is added to the
    // visitors by hand further down.
    const knownBy = ({ headers }: typeof first) =>
      headers.getSetCookie().find((cookie) => cookie.startsWith('velmora_known='))!;
    // Signing out leaves the earlier sign-in's known cookie as the only thing that sets this
    // browser apart from the stranger's.
    await own.post('/login/logout');
    // nor do strangers get more tries by an account of their own with this address
    const impostor = await Visitor.open(service);
    const person = { name: 'Somebody', email: 'somebody@else.example', password: 'Imposter-1' };
    await impostor.put('/account/alternative_signup', person);
    // The impostor's account takes over Priya's address, so two accounts now share it, each with a
    // password of its own.
    await impostor.put('/accounts', { current_password: person.password, person: { email } });
    const entered = await enter(impostor, person.password);
    expect(entered.status).toBe(200);
    // Ten wrong passwords lock the address, so the right one gets 429 on the next line.
    for (let tries = 0; tries < 10; tries++) await enter(stranger, `Wrong-${tries}`);
    expect((await enter(stranger, 'Velmora-2027')).status).toBe(429);
    // Only the part before the first semicolon, the name and value, belongs in a request. The rest
    // are attributes meant for the browser.
    impostor.cookie += `; ${knownBy(entered).split(';')[0]}`;
    // The impostor's known cookie was earned with another account's password, so it doesn't lift
    // the lock for Priya's.
    expect((await enter(impostor, 'Velmora-2027')).status).toBe(429);
    own.cookie += `; ${knownBy(first).split(';')[0]}`;
    // The same password that was refused twice works here, because this browser's cookie comes
    // from a successful sign-in to this very account.
    expect((await enter(own, 'Velmora-2027')).status).toBe(200);
  });

  it('locks an address after ten wrong passwords, for the right one too', async () => {
    const victim = 'jonas@northlight.example';
    // Each guess comes from a new visitor, so the count has to go with the address and not with
    // the browser. After guesses 0 to 9 the eleventh try is refused with 429 although its password
    // is right. Nothing here lifts the lock, so Jonas can't be used for another sign-in in this
    // file.
    for (let i = 0; i < 10; i++) await signIn(victim, `guess ${i}`);
    expect((await signIn(victim)).answer.status).toBe(429);
  });

  it('sends people of a company with an identity provider there', async () => {
    const { answer } = await signIn('tomas@harbour.example');
    expect(answer.status).toBe(302);
    // The address is the last word of the error text. Its landing_url is an encoded slash, the
    // start page.
    expect(answer.body.error.split(' ').at(-1)).toMatch(/^http:.*\/auth\/openid_connect\?landing_url=%2F$/);
  });

  it('opens the account of the company whose page it is, where somebody has one password for several', async () => {
    const person = {
      admin_name: 'Ida Holm',
      email: 'ida@two.example',
      password: PASSWORD,
      create_user: true,
    };
    const companies = ['holm-design', 'holm-print'];
    // Both companies get an administrator with the same address and password, so neither can tell
    // the two accounts apart.
    for (const subdomain of companies)
      await (await Visitor.open(service)).post('/organization', { ...person, name: 'Holm', subdomain });
    for (const name of companies) {
      const { token, cookie } = await Visitor.open(service);
      // The company is told by the host alone. For example, localhost:4000 becomes
      // holm-design.localhost:4000.
      const host = new URL(service.url).host.replace('localhost', `${name}.localhost`);
      const headers = { host, cookie, 'x-csrf-token': token };
      const put = (url: string, payload: object) =>
        service.http.inject({ method: 'PUT', url, headers, payload });
      // The link to a new password is for that account too.
      await put('/account/password_change_zeq', { email: person.email });
      const links = service.data.mails.filter(
        ({ to, subject }) => to === person.email && subject === 'Choose a new password',
      );
      // The mails of both rounds add up: one after the first company, two after the second. Each
      // request therefore sends a single mail, although two accounts have the address.
      expect(links).toHaveLength(companies.indexOf(name) + 1);
      const answer = await put('/login/login_page', { username: person.email, password: PASSWORD });
      const company = service.data.organizations.find(({ subdomain }) => subdomain === name);
      // Since address and password fit both accounts, only the host in the request can have
      // decided which one was opened.
      expect(answer.json().organization_id).toBe(company?.id);
    }
  });

  it('finds the company of an address, and leads strangers at the brand’s entrance to nobody’s', async () => {
    const { token, cookie } = await Visitor.open(service);
    const find = async (name: string, email: string) => {
      const host = new URL(service.url).host.replace('localhost', `${name}localhost`);
      const headers = { host, cookie, 'x-csrf-token': token };
      const url = '/login/find_account_domains';
      const answer = await service.http.inject({ method: 'POST', url, headers, payload: { email } });
      return answer.json().domains.map(({ subdomain }: { subdomain: string }) => subdomain);
    };
    expect(await find('www.', 'tomas@harbour.example')).toEqual(['harbour']);
    expect(await find('www.', 'nobody@else.example')).toEqual([]);
    // On a company's own page an unknown address is answered with that company, while the entrance
    // above gives an empty list.
    expect(await find('harbour.', 'nobody@else.example')).toEqual(['harbour']);
  });

  it.each([
    ['without the page’s token', {}],
    ['with a foreign one', { 'x-csrf-token': 'made up' }],
  ])(
    'keeps the session when a foreign page signs out or deletes the account by GET %s',
    async (_, headers) => {
      // The session is a valid one, so the 403 below comes from the missing or foreign token and
      // not from a missing sign-in.
      const { visitor } = await signIn('amara@northlight.example');
      for (const path of ['/login/logout', '/beta/opt_out/'])
        expect((await visitor.fetch(path, { headers })).status).toBe(403);
      // Her name can still be read, so neither of the two requests ended the session or removed
      // the account.
      expect((await visitor.get('/accounts/')).body.person.name).toBe('Amara Okafor');
    },
  );
});

describe('the mailed one-time code', () => {
  // Turns the code on in the stored account and signs in with the right password, which leaves the
  // visitor halfway: the password is accepted, the code still owed. The setting stays on, so later
  // sign-ins of the same person owe a code too.
  const owesCode = async (email: string) => {
    const owner = service.data.accounts.find(({ person }) => person.email === email)!;
    owner.otp_enabled = true;
    const { visitor, answer } = await signIn(email);
    expect(answer.body).toEqual({ otp_required: true });
    return visitor;
  };
  const enter = (visitor: Visitor, code: string) => visitor.put('/login/index', { otp: { code } });

  it('stands between the password and the account, and is good once', async () => {
    const visitor = await owesCode('kwame@northlight.example');
    // Halfway in, reading the account tells only that a code is owed, and the change on the next
    // line is refused.
    expect((await visitor.get('/accounts/')).body).toEqual({ otp_required: true });
    expect((await visitor.put('/accounts/', { waiting_room_allowed: true })).status).toBe(401);

    const code = mailedCode('kwame@northlight.example');
    expect((await enter(visitor, code)).body.person.name).toBe('Kwame Boateng');
    // The first use spent the code, so the same visitor can't enter it again.
    expect((await enter(visitor, code)).status).toBe(401);
  });

  it('can be had anew, which ends the old one', async () => {
    const visitor = await owesCode('leila@northlight.example');
    const old = mailedCode('leila@northlight.example');
    const renewal = await visitor.put('/login/index', { otp: { generate_new_otp: true } });
    expect(renewal.body).toEqual({ status: 'created' });
    // Asking for a new code doesn't count as entering one: the visitor is still halfway in.
    expect((await visitor.get('/accounts/')).body).toEqual({ otp_required: true });
    const renewed = mailedCode('leila@northlight.example');
    // Two codes of six digits can happen to be the same, and then the old one would rightly be
    // accepted. Where they differ, the failed try with the old one must not spend the new one.
    if (renewed !== old) expect((await enter(visitor, old)).status).toBe(401);
    expect((await enter(visitor, renewed)).status).toBe(200);
  });

  it('keeps nobody from another sign-in once it has expired', async () => {
    const visitor = await owesCode('kwame@northlight.example');
    // The spy still calls the real clock while its argument is worked out, so time stands still at
    // eleven minutes from now.
    const now = vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 11 * 60_000);
    // An expired sign-in counts as none at all. If the answer were still otp_required, the visitor
    // would be stuck with a code that no longer works.
    expect((await visitor.get('/accounts/')).body).toEqual({});
    // The clock is shared by everything in this process, so the later tests need the real one
    // back.
    now.mockRestore();
  });

  it('can’t be found by trying, nor used in another browser', async () => {
    const visitor = await owesCode('oskar@northlight.example');
    const code = mailedCode('oskar@northlight.example');
    // The code is right and unused, but it belongs to the sign-in of the other visitor.
    expect((await enter(await Visitor.open(service), code)).status).toBe(401);
    // The guess must differ from the real code, or the loop would sign the visitor in.
    const wrong = code === '000000' ? '000001' : '000000';
    // Five wrong tries use the code up, so even the right one is refused afterwards.
    for (let i = 0; i < 5; i++) await enter(visitor, wrong);
    expect((await enter(visitor, code)).status).toBe(401);
  });
});

describe('a new password by mail', () => {
  // Takes the first address in the newest mail and returns its query parameters as an object.
  // Unlike mailedCode it gives undefined when there is no mail, since one test expects just that.
  const linkIn = (email: string) => {
    const url = /http\S+/.exec(service.mailbox.latest(email)?.text ?? '')?.[0];
    return url ? Object.fromEntries(new URL(url).searchParams) : undefined;
  };

  it('says the same to everybody, and mails only those who have an account', async () => {
    const visitor = await Visitor.open(service);
    const ask = (email: string) => visitor.put('/account/password_change_zeq', { email });
    const [known, unknown] = [await ask('rafael@northlight.example'), await ask('nobody@else.example')];
    expect(known.body).toEqual(unknown.body);
    expect(linkIn('nobody@else.example')).toBeUndefined();

    const password = 'Another-1!';
    // The parameters of the link go along with the new password, so the body holds all that the
    // reset route gets.
    const body = { ...linkIn('rafael@northlight.example'), password, password_confirmation: password };
    // A session opened with the old password, kept to see that the reset ends it.
    const other = (await signIn('rafael@northlight.example')).visitor;
    // A link that can't work any more leads on before anything is filled in.
    const open = async (path: string) => {
      const answer = await (await Visitor.open(service)).fetch(path, { headers: { accept: 'text/html' } });
      return answer.headers.get('location');
    };
    const link = `/reset_password?${new URLSearchParams(linkIn('rafael@northlight.example'))}`;
    // No redirect means that the page itself is shown. Opening it must not spend the link, because
    // the reset below still has to succeed.
    expect(await open(link)).toBeNull();
    // used twice at the same time, it is still good once
    const uses = await Promise.all([
      visitor.put('/accounts/reset_password/', body),
      (await Visitor.open(service)).put('/accounts/reset_password/', body),
    ]);
    // Either request may come first, so the statuses are sorted before they are compared.
    expect(uses.map(({ status }) => status).sort()).toEqual([200, 403]);
    expect(uses.find(({ status }) => status === 200)!.body.person.name).toBe('Rafael Quispe');
    // The new password also ended the session that had been opened elsewhere with the old one.
    expect((await other.get('/accounts/')).body).toEqual({});
    expect((await visitor.put('/accounts/reset_password/', body)).status).toBe(403);
    // The second path carries the same parameters as the first, so a spent link leads to the
    // sign-in page by either.
    for (const used of [link, link.replace('reset_password?', 'login/create/17?')])
      expect(await open(used)).toBe('/login/login?passwordLinkExpired=1');
    expect((await signIn('rafael@northlight.example', password)).answer.status).toBe(200);
  });
});

describe('single sign-on', () => {
  const PAGE = '/auth/openid_connect';
  // Opens the provider's page and reads the state from its form. The landing address is encoded so
  // that a question mark or ampersand in it stays part of it.
  const open = async (landing: string) => {
    const visitor = await Visitor.open(service);
    const page = await visitor.fetch(`${PAGE}?landing_url=${encodeURIComponent(landing)}`);
    const state = /name="state" value="([^"]+)"/.exec(await page.text())![1]!;
    // The given fields come last and replace the valid defaults, so a test names only what it
    // wants different. Another visitor can be passed to send the form from a browser that didn't
    // open it.
    const submit = (fields: Record<string, string>, by = visitor) =>
      by.fetch(PAGE, {
        method: 'POST',
        headers: { 'content-type': 'application/x-www-form-urlencoded' },
        body: new URLSearchParams({
          state,
          email: 'tomas@harbour.example',
          password: PASSWORD,
          ...fields,
        }).toString(),
      });
    return { visitor, submit };
  };

  it('comes back from the provider’s page signed in', async () => {
    const { visitor, submit } = await open('/conf/meetings?x=1');
    // An application asked for them before, and was left.
    await visitor.fetch('/oauth/authorize');
    // A wrong password doesn't use up the state: the next line sends the same one and gets in.
    expect((await submit({ password: 'no' })).status).toBe(401);
    const answer = await submit({});
    expect([answer.status, answer.headers.get('location')]).toEqual([303, '/conf/meetings?x=1']);
    // The application's request that was left behind must not colour this session, hence oauth is
    // false.
    expect((await visitor.get('/current_session/')).body).toMatchObject({ sso: true, oauth: false });
    expect((await visitor.get('/accounts/')).body.person.name).toBe('Tomas Novak');
  });

  // Each of these would lead elsewhere if it were followed. Browsers read two leading slashes as
  // the start of a host and a backslash as a slash, and '/x/..//evil.example' shrinks to
  // '//evil.example' once its dots are resolved.
  it.each([
    '//evil.example',
    '/\\evil.example',
    'https://evil.example',
    'javascript:alert(1)',
    '/x/..//evil.example',
  ])('never leads from there to another site: %s', async (landing) => {
    const { submit } = await open(landing);
    // The sign-in itself still succeeds. Only the landing address is dropped in favour of the
    // start page.
    expect((await submit({})).headers.get('location')).toBe('/');
  });

  it('takes a form only from the browser that opened it', async () => {
    const { submit } = await open('/');
    // State, address and password are all valid here, so the refusal is due to the browser alone.
    expect((await submit({}, await Visitor.open(service))).status).toBe(403);
  });

  it('takes a new company’s administrator along to its address, once', async () => {
    const visitor = await Visitor.open(service);
    const company = { name: 'Velvet Foundry', subdomain: 'foundry', create_user: true };
    const person = { admin_name: 'Ada Moss', email: 'ada@foundry.example', password: 'Schmelze-12' };
    expect((await visitor.post('/organization', { ...company, ...person })).status).toBe(200);

    const link = new URL((await visitor.fetch('/landing/redirect')).headers.get('location')!);
    expect(link.host).toBe(new URL(service.url).host.replace('localhost', 'foundry.localhost'));
    // This browser has no session after it was sent on; the sign-in now hangs on the link.
    expect((await visitor.get('/accounts/')).body).toEqual({});

    // Starts with a new visitor each time, so nothing but the link itself can sign them in. It
    // returns where they were led and whose account is open, the latter undefined if none is.
    const follow = async () => {
      const there = await Visitor.open(service);
      const { headers } = await there.fetch(link.pathname + link.search);
      return [headers.get('location'), (await there.get('/accounts/')).body.person?.name];
    };
    expect(await follow()).toEqual(['/conf/conferences/create?intro=true', 'Ada Moss']);
    expect(await follow()).toEqual([expect.stringMatching(/^\/login\/login\?errors=/), undefined]);
  });

  it.each(['Hanna', 'hanna/berg'])(
    'signs nobody up under a name that nobody else may have: %s',
    async (name) => {
      const visitor = await Visitor.open(service);
      const person = { name: 'Ola Berg', email: 'ola@birch.example', password: 'Schmelze-12' };
      const { status, body } = await visitor.put('/account/alternative_signup', {
        ...person,
        public_username: name,
      });
      // Reads the field names whether or not the body wraps them in errors. That public_username
      // stands alone shows that the other fields were in order.
      expect([status, Object.keys(body.errors ?? body)]).toEqual([422, ['public_username']]);
    },
  );

  it('takes an API token for its owner and whom they administer, until it is withdrawn', async () => {
    const { visitor: marta } = await signIn('marta@northlight.example');
    const [token] = (await marta.post('/accounts/api_tokens/', { client_id: 'intranet' })).body.api_tokens;
    // Uses a new visitor for each try, so that the status depends on the token and the host alone
    // and not on an earlier session.
    const enter = async (host_id: number) =>
      (await Visitor.open(service)).post('/auth/ajax', { login_token_public_key: token.key, host_id });
    const idOf = (name: string) => service.data.accounts.find(({ person }) => person.name === name)!.id;

    const page = await Visitor.open(service);
    await page.post('/auth/ajax', { login_token_public_key: token.key, host_id: idOf('Hanna Berg') });
    // What belongs to Hanna alone stays hers, and there is no way on from here.
    const answers = [
      await page.get('/accounts'),
      await page.get('/accounts/api_tokens'),
      await page.post('/login/company_admin_login', { account_id: idOf('Marta Lindqvist') }),
      await page.post('/login/end_admin_login'),
    ];
    // The account itself can be read, but the tokens and both ways of switching accounts are
    // refused.
    expect(answers.map(({ status }) => status)).toEqual([200, 403, 403, 403]);
    // Nor does a token that somebody has read in a page lead to what would outlive it: new tokens, new administrators.
    await page.post('/auth/ajax', { login_token_public_key: token.key, host_id: idOf('Marta Lindqvist') });
    // The token has now led its owner into her own account, so the refusals that follow can't come
    // from being in somebody else's.
    expect((await page.get('/accounts')).body.person.name).toBe('Marta Lindqvist');
    expect((await page.post('/accounts/api_tokens/', { client_id: 'mine' })).status).toBe(403);
    // An empty key gives a disabled stream, any other key an enabled one. The first is accepted
    // and the second refused, so the limit is on setting a stream key and not on saving these
    // settings.
    const stream = (key: string) => {
      const streaming = [{ target: 'YOUTUBE', enabled: Boolean(key), key, share_url: '' }];
      return page.put('/accounts', { conference_call_settings: { recorder_settings: { streaming } } });
    };
    expect([(await stream('')).status, (await stream('theirs')).status]).toEqual([200, 403]);
    expect((await page.put('/organization/1', { iframe_domains: ['evil.example'] })).status).toBe(403);
    expect((await enter(idOf('Priya Nair'))).status).toBe(401);
    // nor when they work in the same company: she may do more
    const own = service.data.accounts.find(({ id }) => id === idOf('Marta Lindqvist'))!;
    own.organization_id = 3;
    expect((await enter(idOf('Priya Nair'))).status).toBe(401);
    // Put back before the token is withdrawn. Otherwise the refusal for Hanna could come from the
    // company instead of from the withdrawal.
    own.organization_id = 1;
    await marta.delete(`/accounts/api_tokens/${token.id}`);
    expect((await enter(idOf('Hanna Berg'))).status).toBe(401);
    // Withdrawing the token also ends the session that had been opened with it.
    expect((await page.get('/accounts')).body).toEqual({});
  });

  it('asks whoever works in an account of their own before a link leads them into another one', async () => {
    const { visitor: yuki, answer: own } = await signIn('yuki@northlight.example');
    const { answer: other, visitor: ines } = await signIn('ines@northlight.example');
    const [token] = (await ines.post('/accounts/api_tokens/', { client_id: 'intranet' })).body.api_tokens;
    const link = `/auth?login_token_public_key=${token.key}&host_id=${other.body.id}&redirect_url=/conf/chat`;
    const question = await yuki.fetch(link, { headers: { accept: 'text/html' } });
    const page = await question.text();
    // Opening the link only asked a question: Yuki is still in her own account.
    expect([question.status, (await yuki.get('/accounts')).body.id]).toEqual([200, own.body.id]);

    const body = new URLSearchParams({ state: /name="state" value="([^"]+)/.exec(page)![1]! });
    // The parameters can be sent more than once because they aren't a stream, so both visitors
    // press with the same state.
    const press = (visitor: Visitor) => visitor.fetch('/auth', { method: 'POST', body });
    // A state pressed in another browser is refused, and it isn't spent by that, since Yuki's own
    // press works next.
    expect((await press(await Visitor.open(service))).status).toBe(403);
    expect((await press(yuki)).headers.get('location')).toBe('/conf/chat');
    // Yuki's browser is now in the account of Ines, marked as a visit and not as a sign-in of her
    // own.
    expect((await yuki.get('/accounts')).body).toMatchObject({ id: other.body.id, admin_login: true });
    // The link leads to the account that is already open, so it redirects at once without asking
    // again.
    expect((await yuki.fetch(link)).status).toBe(303);
  });
});

it('takes a typed access code, however many at the same address have opened meetings by links', async () => {
  // A service of its own keeps these 31 requests from counting towards anything in the other
  // tests. The shared hook doesn't close it, so the test does.
  const own = await startTestService();
  const colleague = await Visitor.open(own);
  // The codes run from 7300000010 to 7300000040, a different one for each request.
  for (let number = 0; number < 31; number += 1) await colleague.get(`/conf/fetch/73000000${10 + number}`);
  const pin = own.data.accounts[0]!.conference_code;
  expect((await colleague.put('/login/verify_pin', { pin })).status).toBe(200);
  await own.close();
});

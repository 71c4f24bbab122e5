// @vitest-environment jsdom
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { SessionKeys } from '@/core/constants';
import { ActionDispatcher, type AnyAction } from '@/core/dispatcher';
import { fakePage } from '@/core/platform/fakePage';
import { RequestClient, settle } from './index';

type Answer = Response | Error;
const json = (body: unknown, init?: ResponseInit) => new Response(JSON.stringify(body), init);

/** A client whose service gives these answers, one after the other. */
function client(answers: Answer[] = [], more: object = {}) {
  // Each call takes the next answer off the list, so the answers must stand in the order of the
  // requests. An Error is thrown, as fetch does when no response arrives, and so is a request
  // beyond the last answer.
  const fetch = vi.fn(async (_url: string, _init: RequestInit) => {
    const answer = answers.shift() ?? new Error('no answer');
    if (answer instanceof Error) throw answer;
    return answer;
  });
  // What a test passes in `more` is spread last, so it can also replace the fetch or the parser
  // given here.
  const page = fakePage('https://app.example/conf', { fetch, DOMParser, ...more });
  const dispatcher = new ActionDispatcher();
  const actions: AnyAction[] = [];
  dispatcher.register((action) => actions.push(action));
  return { requests: new RequestClient(page, dispatcher), page, fetch, actions };
}
/**
 * The fake location counts its reloads in a field that the Window type doesn't know, hence the
 * cast.
 */
const reloads = (page: Window) => (page.location as unknown as { reloads: number }).reloads;
/**
 * Turns a promise into a plain value that toEqual can compare: { value } or { error: [name,
 * message, status] }. Both handlers are attached before the timers run, so a rejection during that
 * time is never unhandled.
 */
const settled = async (work: Promise<unknown>) => {
  const outcome = work.then(
    (value) => ({ value }),
    (error: Error & { status?: number }) => ({ error: [error.name, error.message, error.status] }),
  );
  // Lets waits between attempts pass at once. Without this a request that waits on a timer would
  // never end, as the clock is a fake one.
  await vi.runAllTimersAsync();
  return outcome;
};

// `settled` runs the fake timers, so they have to be in place before each test.
beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

describe('answers', () => {
  const statusText = 'Bad Gateway';
  // The first three bodies hold their message in different shapes. JSON without one falls back to
  // a fixed text, and a body that isn't JSON to the status line.
  it.each<[string, Response, unknown]>([
    ['a field with a list of texts', json({ errors: { name: ['taken'] } }, { status: 422 }), 'taken'],
    ['an error with a message', json({ error: { message: 'gone' } }, { status: 404 }), 'gone'],
    ['an error that is a text', json({ error: 'no' }, { status: 500 }), 'no'],
    ['nothing in particular', json({}, { status: 500 }), 'JSON not ok'],
    ['an HTML page', new Response('<html>', { status: 502, statusText }), '502 Bad Gateway'],
  ])('says what failed: %s', async (_name, answer, message) => {
    const { requests } = client([answer]);
    expect(await settled(requests.postJSON('/x', {}))).toEqual({
      error: ['RequestError', message, answer.status],
    });
  });

  // Only the service's JSON has words for people. A storage's XML and an empty body both end in
  // the same message id.
  it.each([
    ['in the service’s own words', '{"error":"This upload has expired."}', 'This upload has expired.'],
    ['in a storage’s code', '<Error><Code>AccessDenied</Code></Error>', 'errors.generic_error'],
    ['without a word', '', 'errors.generic_error'],
  ])('tells people in words why a file was refused: %s', async (_name, answer, said) => {
    const { requests } = client([new Response(answer, { status: 403, statusText: 'Forbidden' })]);
    const send = () => requests.put('https://storage.example/x?signature=1', 'bytes', { jsonResp: false });
    // This awaits `settle` itself and not `settled`, so nobody moves the fake clock: a refused put
    // has to end without waiting on a timer.
    const { error } = await settle(send);
    // The error of an outcome is either a text or an object with a message, so both are brought
    // down to the text.
    expect(typeof error === 'object' && 'message' in error ? error.message : error).toBe(said);
  });

  // The paging headers turn a list into a page, with "per-page" renamed to per_page and the values
  // left as texts. With "per-page" alone the second answer stays a bare list.
  it('reads pages, bare bodies, empty ones and texts', async () => {
    const headers = { 'per-page': '25', page: '2', total: '90' };
    const { requests } = client([
      json([1], { headers }),
      json([1], { headers: { 'per-page': '25' } }),
      new Response(''),
      new Response('plain'),
    ]);
    // The awaits in the list run one after the other, so each call meets the answer meant for it.
    expect([
      await requests.getJSON('/x'),
      await requests.getJSON('/x'),
      await requests.getJSON('/x'),
      await requests.get('/x', null, { jsonResp: false }),
    ]).toEqual([{ per_page: '25', page: '2', total: '90', data: [1] }, [1], null, 'plain']);
  });

  // Both files fail with the same 401 and the same error; only the path on our own service leads
  // to an action.
  it.each([
    ['the service', '/file', [{ type: 'REQUEST_UNAUTHORIZED' }]],
    ['a storage that knows no session of ours', 'https://storage.example/file', []],
  ])(
    'fails on a failing file, and hears the end of the session from the service alone: %s',
    async (_, file, said) => {
      const { requests, actions } = client([new Response('<html>', { status: 401, statusText: 'No' })]);
      expect(await settled(requests.getBlob(file))).toEqual({ error: ['RequestError', '401 No', 401] });
      expect(actions).toEqual(said);
    },
  );
});

describe('repeating', () => {
  // These are functions because the body of a Response can be read only once, so each use needs a
  // new one.
  const lost = () => new Error('lost');
  const busy = () => json({ error: 'busy' }, { status: 504 });
  // After the name come the call, the answers, the expected number of fetches and the outcome. The
  // writes have a good second answer waiting, so a wrong repeat would show as a success and a
  // count of 2.
  it.each<[string, (r: RequestClient) => Promise<unknown>, Answer[], number, unknown]>([
    ['a read after 504', (r) => r.getJSON('/x'), [busy(), json(1)], 2, { value: 1 }],
    ['a read after no answer', (r) => r.getJSON('/x'), [lost(), json(1)], 2, { value: 1 }],
    [
      'a read, once only',
      (r) => r.getJSON('/x'),
      [busy(), busy()],
      2,
      { error: ['RequestError', 'busy', 504] },
    ],
    ['no read that asks not to', (r) => r.get('/x', null, { retryOn: null }), [busy()], 1, expect.anything()],
    ['no write after 504', (r) => r.postJSON('/x', {}), [busy(), json(1)], 1, expect.anything()],
    [
      'no write after no answer',
      (r) => r.postJSON('/x', {}),
      [lost(), json(1)],
      1,
      { error: ['Error', 'lost', undefined] },
    ],
  ])('repeats %s', async (_name, ask, answers, times, outcome) => {
    const { requests, fetch } = client(answers);
    // The outcome is awaited first, so the calls are counted only after any repeat has been made.
    expect([await settled(ask(requests)), fetch.mock.calls.length]).toEqual([outcome, times]);
  });
});

describe('the token', () => {
  // The token is delivered in a meta element of an HTML page, so reading it costs one fetch.
  const pageWith = (token: string) => new Response(`<meta name="csrf-token" content="${token}">`);
  // Headers of one fetch, counted from 0. Where a test loads the token over the network first,
  // that load is call 0.
  const sent = (fetch: ReturnType<typeof client>['fetch'], call: number) =>
    fetch.mock.calls[call]![1].headers;

  it('is read once and goes to the service alone', async () => {
    const { requests, fetch } = client([pageWith('t1'), json(1), json(1), json(1), json(1)]);
    // Two loads at once and one afterwards share a single fetch, which with the four posts below
    // makes five.
    await Promise.all([requests.loadCsrfToken(), requests.loadCsrfToken()]);
    await requests.loadCsrfToken();
    await requests.postJSON('/x', { a: 1 }, { 'X-Own': 'y' });
    await requests.post('/x', 'text', { headers: { 'X-Own': 'y' } });
    await requests.postJSON('https://storage.example/x', {});
    // This address starts with a slash like a path of the service, yet it names another host and
    // must not get the token.
    await requests.post('//storage.example/x');
    expect(fetch).toHaveBeenCalledTimes(5);
    expect(sent(fetch, 1)).toMatchObject({
      'X-CSRF-Token': 't1',
      'X-Own': 'y',
      'Content-Type': expect.stringContaining('json'),
    });
    // Compared in full: a plain post adds no content type of its own, and the storage gets no
    // headers at all.
    expect([sent(fetch, 2), sent(fetch, 4)]).toEqual([{ 'X-Own': 'y' }, {}]);
    // JSON posts carry further headers, so only the absence of the token is checked here.
    expect(sent(fetch, 3)).not.toHaveProperty('X-CSRF-Token');
  });

  // The document already holds t0, so the first load fetches nothing and json(1) answers the first
  // post. The refresh then takes the page with t1, which makes the posts calls 0 and 2.
  it('comes along with a page of the service, until it is asked for anew', async () => {
    const delivered = new DOMParser().parseFromString('<meta name="csrf-token" content="t0">', 'text/html');
    const { requests, fetch } = client([json(1), pageWith('t1'), json(1)], { document: delivered });
    await requests.loadCsrfToken();
    await requests.post('/x');
    await requests.refreshCsrfToken();
    await requests.post('/x');
    expect([sent(fetch, 0), sent(fetch, 2)]).toEqual([{ 'X-CSRF-Token': 't0' }, { 'X-CSRF-Token': 't1' }]);
  });

  const refused = () => json({ error: 'This page is out of date.' }, { status: 403 });
  // A full round is four fetches: the token, the refused request, the new token and the request
  // again. When the token read anew is the same t1, sending again can't help, so it stops at three
  // and the refusal is the outcome. A read marked with `changes` is treated like a write.
  it.each<[string, (r: RequestClient) => Promise<unknown>, Answer[], unknown, number]>([
    [
      'a write',
      (r) => r.postJSON('/x', { a: 1 }),
      [pageWith('t1'), refused(), pageWith('t2'), json(1)],
      { value: 1 },
      4,
    ],
    [
      'a read that changes something',
      (r) => r.getJSON('/x', null, {}, { changes: true }),
      [pageWith('t1'), refused(), pageWith('t2'), json(1)],
      { value: 1 },
      4,
    ],
    [
      'nothing when the token was good',
      (r) => r.postJSON('/x', {}),
      [pageWith('t1'), refused(), pageWith('t1')],
      { error: ['RequestError', 'This page is out of date.', 403] },
      3,
    ],
  ])(
    'is read anew after a refusal, and sends once more: %s',
    async (_name, ask, answers, outcome, requestsSent) => {
      const { requests, fetch, actions } = client(answers);
      await requests.loadCsrfToken();
      expect([await settled(ask(requests)), fetch.mock.calls.length]).toEqual([outcome, requestsSent]);
      if (requestsSent === 4) expect(sent(fetch, 3)).toMatchObject({ 'X-CSRF-Token': 't2' });
      // The renewal is announced only where a different token was found and the request went out
      // again.
      expect(actions.map(({ type }) => type)).toEqual(requestsSent === 4 ? ['SESSION_RENEWED'] : []);
    },
  );

  it('goes along with the account that the page shows, to the page’s own host alone', async () => {
    const { requests, fetch, page } = client([json(1), json(1), json(1)]);
    requests.setAccountId(7);
    await requests.postJSON('/x', {});
    await requests.postJSON('https://storage.example/x', {});
    // With the API on another host even the path "/x" leaves the page's own host, so the third
    // request goes without the account.
    page.apiUrl = 'https://other.example';
    await requests.postJSON('/x', {});
    expect([0, 1, 2].map((call) => (sent(fetch, call) as Record<string, string>)['X-Account-Id'])).toEqual([
      '7',
      undefined,
      undefined,
    ]);
  });

  // A page without the meta element is no failure: the load resolves, and the post goes out
  // without a token header.
  it('is left out while there is none', async () => {
    const { requests, fetch } = client([new Response('<html>'), json(1)]);
    await requests.loadCsrfToken();
    await requests.post('/x');
    expect(sent(fetch, 1)).toEqual({});
  });
});

describe('a service that is silent', () => {
  it('costs a few reloads, then the stored API base, then fails', async () => {
    // No answers are given, so every fetch in this test fails.
    const { requests, page } = client([], { apiUrl: 'https://app.example' });
    page.localStorage.setItem('PERSISTED_API_URL_KEY', 'https://old.example');
    const outcomes = [];
    // Each round stands for one start of the page. Four end without an error, with four reloads in
    // all, and the fifth fails without reloading; by then the stored base is gone.
    for (let start = 0; start < 5; start++)
      outcomes.push('error' in (await settled(requests.refreshCsrfToken())));
    expect([outcomes, reloads(page)]).toEqual([[false, false, false, false, true], 4]);
    expect(page.localStorage.getItem('PERSISTED_API_URL_KEY')).toBeNull();
  });
});

describe('the session ping', () => {
  // A 401 reloads once and is announced twice, while a 500 does neither. The caller gets undefined
  // in both cases, never a rejection.
  it.each([
    [401, 1, ['REQUEST_UNAUTHORIZED', 'REQUEST_UNAUTHORIZED']],
    [500, 0, []],
  ])('answers nothing after %i', async (status, expectedReloads, types) => {
    const { requests, page, actions } = client([json({}, { status })]);
    page.sessionStorage.setItem(SessionKeys.SDK_EVENTS, 'true');
    expect(await settled(requests.validateAccountSession())).toEqual({ value: undefined });
    expect([reloads(page), actions.map(({ type }) => type)]).toEqual([expectedReloads, types]);
  });
});

describe('uploads', () => {
  it.each([
    [200, 'load'],
    [403, 'error'],
  ])('status %i ends in %s', (status, outcome) => {
    // Stands in for the browser's request. uploadFile sets the handlers on it, and the test calls
    // them itself.
    const request = {
      status,
      upload: {} as { onprogress?: (event: object) => void },
      open: vi.fn(),
      setRequestHeader: vi.fn(),
      send: vi.fn(),
      onload: undefined as unknown as (event: object) => void,
    };
    const { requests } = client([], {
      // An arrow function can't be called with `new`. A constructor that returns an object makes
      // `new` give that object, so the test holds the very request that the client uses.
      XMLHttpRequest: function XMLHttpRequest() {
        return request;
      },
    });
    const log: unknown[] = [];
    const file = new Blob(['x'.repeat(1000)]);
    requests.uploadFile(
      'https://storage.example/x',
      file,
      (bytes) => log.push(bytes),
      () => log.push('load'),
      () => log.push('error'),
    );
    // Progress is told in bytes of the file, not of the body sent: 600 of 1200 is half, and half
    // of the 1000-byte file is 500.
    request.upload.onprogress?.({ lengthComputable: true, loaded: 600, total: 1200 });
    request.onload({});
    // The exact list also shows that only one of the two endings is called.
    expect(log).toEqual([500, outcome]);
  });
});

describe('downloads in the phone shell', () => {
  it.each([
    [200, true, ['a.pdf']],
    [404, false, []],
  ])('status %i: offered %s', async (status, offered, names) => {
    // Saving is always dismissed here, and the download still counts as offered. A 404 gives false
    // and never gets as far as `save`.
    const save = vi.fn((_bytes: Blob, _name: string) => Promise.reject(new Error('dismissed')));
    const phoneShell = { platformId: 'ios', plugins: { saveFile: { save } } };
    const { requests } = client([new Response('x', { status })], { phoneShell });
    expect(await settled(requests.downloadFile('https://storage.example/a', 'a.pdf'))).toEqual({
      value: offered,
    });
    expect(save.mock.calls.map(([, name]) => name)).toEqual(names);
  });
});

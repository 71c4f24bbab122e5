/*
 * Runs the error reporter on a fake page whose fetch records each report and then fails. A test
 * builds its own reporter, sends errors through it or through the page's events, and reads the
 * shared list of posts, which is emptied before each test. Between them the tests cover naming and
 * repeats, signed-out accounts, removal of secrets, dropped messages, and the silence while a page
 * is being left.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { fakePage } from '@/core/platform/fakePage';
import { PlatformFacts } from '@/core/platform/Platform';
import { type ErrorReport, ErrorReporter } from './index';

let posts: ErrorReport[];
/**
 * The default address has a token in its query and a fragment, so a report that copied the address
 * unchanged would show both.
 */
function reporter(more: object = {}, url = 'https://app.example/reset_password?token=secret#x') {
  const fetch = vi.fn(async (_url: string, { body }: { body: string }) => {
    posts.push(JSON.parse(body));
    // Thrown after the body is recorded: the tests see the report, and the reporter has to bear a
    // failed post.
    throw new Error('offline');
  });
  const page = fakePage(url, { fetch, ...more });
  return { page, reporter: new ErrorReporter(page, new PlatformFacts(page)) };
}
const requestError = (status: number) => Object.assign(new Error('no'), { name: 'RequestError', status });
beforeEach(() => {
  posts = [];
});

describe('sendError', () => {
  it('posts each name once, with its tag, group and status', () => {
    const { reporter: errors } = reporter();
    errors.prefix = 'V2: ';
    // Seven errors are sent in this test and five posts are expected. The second api/P#index
    // repeats a name, and "TPC a" and "TPC b" share the name "TPC error".
    for (const tag of ['api/P#index', 'api/P#index', 'api/P#show']) errors.sendError(tag, requestError(500));
    for (const message of ['TPC a', 'TPC b', 'LocalTrack[12,audio] is already in TPC'])
      errors.sendError('engine', new Error(message));
    // A bare text is named as an Error with that text, and the tag "text" does not show in the
    // name.
    errors.sendError('text', 'only a text');
    expect(posts.map(({ name }) => name)).toEqual([
      'V2: RequestError: api/P#index 500',
      'V2: RequestError: api/P#show 500',
      'V2: Error: TPC error',
      'V2: Error: LocalTrack[audio] already in TPC',
      'V2: Error: only a text',
    ]);
  });

  it('takes an account that was signed out elsewhere for no failure', () => {
    const { reporter: errors } = reporter();
    // With no account set, a 401 is reported like other failures. Once an account is set, the 401
    // is left out and the 403 still goes.
    errors.sendError('a guest', requestError(401));
    errors.set_account_id(7);
    for (const status of [401, 403]) errors.sendError('an account', requestError(status));
    expect(posts.map(({ name }) => name)).toEqual([
      'RequestError: a guest 401',
      'RequestError: an account 403',
    ]);
  });

  it('sends what is marked every time', () => {
    const { reporter: errors } = reporter();
    // The leading "!!" lifts the once-per-name rule and is cut from the text, so "again" arrives
    // twice.
    for (let i = 0; i < 2; i++) errors.sendError('x', new Error('a'), '!!again');
    expect(posts.map(({ tags }) => tags.original_message)).toEqual(['again', 'again']);
  });

  it('tells no secrets', () => {
    const { reporter: errors } = reporter();
    errors.set_websocket_event({ event: 'update_meeting', participant_token: 'secret' } as never);
    // Secrets are put into the message, the stack, the extra text, the script address and the
    // websocket event, since each of them could reach the report by its own way.
    const error = new Error('GET https://app.example/x?join_token=secret#secret failed');
    error.stack =
      'at f (https://app.example/assets/a.js?v=secret:10:5)\nat /conf/call/1?moderatorToken=secret';
    errors.sendError('x', error, 'at /conf?t=secret', 'https://app.example/a.js?t=secret');
    const [report] = posts;
    // Searching the whole serialised report also catches a secret in a field that the next check
    // doesn't name.
    expect(JSON.stringify(report)).not.toContain('secret');
    expect(report).toMatchObject({
      path: '/reset_password',
      message: 'GET https://app.example/x failed',
      backtrace: ['at f (https://app.example/assets/a.js:10:5)', 'at /conf/call/1'],
      environment: { last_websocket_event: 'update_meeting' },
    });
  });

  it('names the route and the service of the phone shell', () => {
    const more = { phoneShell: {}, apiUrl: 'https://api.example:444' };
    // The page itself is at localhost here, so the path must come from the fragment, without its
    // query, and the domain from apiUrl, without its port.
    reporter(more, 'https://localhost/#/conf/call/1?joinToken=secret').reporter.sendError(
      'x',
      new Error('a'),
    );
    expect(posts).toMatchObject([{ path: '/conf/call/1', environment: { domain: 'api.example' } }]);
  });

  const BOT = 'Mozilla/5.0 (compatible; Googlebot/2.1; +http://www.google.com/bot.html)';
  // The columns are message, user agent, script address and the number of posts expected. The same
  // WebSocket message is reported for an ordinary browser and dropped for the bot.
  it.each([
    ['ResizeObserver loop limit exceeded', '', undefined, 0],
    ['WebSocket is not defined', '', undefined, 1],
    ['WebSocket is not defined', BOT, undefined, 0],
    ['anything', '', 'chrome-extension://x/y.js', 0],
    ['cancelled', '', undefined, 0],
    ['The upload was cancelled', '', undefined, 1],
  ])('%s (%s) from %s: %i', (message, userAgent, script, count) => {
    reporter({ navigator: { userAgent } }).reporter.sendError('x', new Error(message), '', script);
    expect(posts).toHaveLength(count);
  });
});

it('hears uncaught errors and rejections, save those of foreign scripts', () => {
  const { page, reporter: errors } = reporter();
  errors.install();
  // Neither call brings an error object. "Script error." leads to no post, while "odd" is reported
  // with "Null error: " before it.
  page.onerror?.('Script error.');
  page.onerror?.('odd');
  // A rejection without a reason is passed over, so the text is the only one of the two that gets
  // posted.
  for (const reason of [undefined, 'a text'])
    page.dispatchEvent(Object.assign(new Event('unhandledrejection'), { reason }));
  expect(posts.map(({ action, message, tags }) => [action, message, tags.original_message])).toEqual([
    ['window.onerror', 'Null error: odd', ''],
    ['unhandledrejection', 'a text', undefined],
  ]);
});

it('tells nothing of what ends with a page, and goes on where the page stays', () => {
  // Fake timers let the ten seconds below pass at once.
  vi.useFakeTimers();
  const { page, reporter: errors } = reporter();
  errors.install();
  page.dispatchEvent(new Event('beforeunload'));
  errors.sendError('late#fetch', new Error('a part of the page'));
  expect(posts).toEqual([]);
  vi.advanceTimersByTime(10_000);
  // The same tag and message as before: this post also shows that the error held back earlier did
  // not use up its name.
  errors.sendError('late#fetch', new Error('a part of the page'));
  expect(posts).toHaveLength(1);
  vi.useRealTimers();
});

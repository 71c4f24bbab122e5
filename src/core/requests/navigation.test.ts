import { beforeEach, describe, expect, it, vi } from 'vitest';
import { SessionKeys } from '@/core/constants';
import { ActionDispatcher, type AnyAction } from '@/core/dispatcher';
import { fakePage } from '@/core/platform/fakePage';
import { RequestClient } from './index';

const MAC =
  'Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7) AppleWebKit/537.36 Chrome/130.0.0.0 Safari/537.36';
const actions: AnyAction[] = [];

function client(url: string, more: object = {}) {
  const page = fakePage(url, { navigator: { userAgent: MAC }, ...more });
  const dispatcher = new ActionDispatcher();
  dispatcher.register((action) => actions.push(action));
  return { requests: new RequestClient(page, dispatcher), page };
}
const phoneShell = { platformId: 'ios', plugins: {} };
const opened = () => ({ opener: {}, sessionStorage: { setItem: vi.fn() } });
beforeEach(() => void actions.splice(0));

describe('AppHistory', () => {
  it.each([
    ['the path', 'https://app.example/conf', {}, 'https://app.example/conf/call/1?a=2'],
    [
      'the fragment in the phone shell',
      'https://app.example/app.html',
      { phoneShell },
      'https://app.example/app.html#/conf/call/1?a=2',
    ],
  ])('keeps the route in %s', (_name, url, more, href) => {
    const { requests, page } = client(url, more);
    const seen: unknown[] = [];
    requests.listen(({ action, location }) => seen.push([action, location.pathname, location.search]));
    requests.navigate({ pathname: '/conf/call/1', search: 'a=2' });
    expect(page.location.href).toBe(href);
    requests.navigationReplace('/conf', { ids: [1] });
    page.dispatchEvent(new Event('popstate'));
    expect(seen).toEqual([
      ['PUSH', '/conf/call/1', '?a=2'],
      ['REPLACE', '/conf', '?ids%5B%5D=1'],
      ['POP', '/conf', '?ids%5B%5D=1'],
    ]);
    expect([requests.pathMatch('/con'), requests.pathMatch('/con', true)]).toEqual([true, false]);
  });
});

it('knows the pages that nothing may take away', () => {
  const paths = [
    '/conf/call/1',
    '/breakout/5?view=gallery',
    '/webinar/1',
    '/conf/call/1#ended',
    '/conf/calls',
    '/',
  ];
  expect(paths.filter((path) => client(`https://app.example${path}`).requests.isInMeeting())).toEqual(
    paths.slice(0, 3),
  );
});

describe('goToUrl', () => {
  it.each([
    ['/login', 'https://app.example/login'],
    ['https://other.example/x', 'https://other.example/x'],
    ['javascript:alert(1)', 'https://app.example/conf'],
    [' java\nscript:alert(1)', 'https://app.example/conf'],
    ['data:text/html,x', 'https://app.example/conf'],
  ])('%j leads to %s', (url, href) => {
    vi.spyOn(console, 'error').mockReturnValue();
    const { requests, page } = client('https://app.example/conf');
    requests.goToUrl(url);
    expect(page.location.href).toBe(href);
  });
});

describe('goToCall', () => {
  it('goes to the meeting in this page, and skips the offer of the phone app', () => {
    const { requests, page } = client('https://app.example/conf');
    requests.goToCall('123-456', { name: 'A b' });
    expect(page.location.href).toBe('https://app.example/conf/call/123456?name=A%20b');
    expect(page.sessionStorage.getItem(SessionKeys.SKIP_APP_MODAL)).toBe('true');
  });

  it('tells meetings apart whose codes begin alike', () => {
    const { requests, page } = client('https://app.example/conf/call/123456');
    requests.goToCall('1234');
    expect(page.location.pathname).toBe('/conf/call/1234');
  });

  it('leaves the way to the embedding page that asked for it', () => {
    const { requests, page } = client('https://app.example/conf');
    page.sessionStorage.setItem(SessionKeys.SDK_EVENTS, 'true');
    page.sessionStorage.setItem(SessionKeys.SDK_MEETING_ACTION, 'intercept');
    page.sessionStorage.setItem(SessionKeys.SDK_SCHEDULE_ACTION, 'intercept');
    // While nobody passes the wish on, a press on "Start" must not do nothing.
    requests.goToCall('1');
    expect([page.location.pathname, actions]).toEqual(['/conf/call/1', []]);
    requests.navigate('/conf');
    requests.isHeardByHost = () => true;
    requests.goToCall('1', { a: 1 });
    const stayed = requests.goToSchedule('/conf/conferences/schedule', { id: 7, date: 'd' });
    expect([stayed, page.location.pathname, actions]).toEqual([
      false,
      '/conf',
      [
        { type: 'NAVIGATE_TO_CALL', accessCode: '1', params: { a: 1 } },
        { type: 'NAVIGATE_TO_SCHEDULE', id: 7, params: { date: 'd' } },
      ],
    ]);
  });

  it.each([
    ['https://app.example/conf/call/12?x=1', {}, 'https://app.example/conf/call/12?x=1&name=B'],
    ['https://app.example/a#/conf/call/12', { phoneShell }, 'https://app.example/a#/conf/call/12?name=B'],
  ])('tells the page of the same meeting (%s)', (url, more, href) => {
    const { requests, page } = client(url, more);
    const heard = vi.fn();
    page.addEventListener('goToCall', heard);
    requests.goToCall('12', { name: 'B' });
    expect([page.location.href, heard.mock.calls.length]).toEqual([href, 1]);
  });

  it('opens a window that knows that it was opened for the meeting; this one forgets it', () => {
    const flags: unknown[] = [];
    const open = vi.fn(() => {
      flags.push(page.sessionStorage.getItem(SessionKeys.OPENED_IN_NEW_WINDOW));
      return opened();
    });
    const { requests, page } = client('https://app.example/conf', { open });
    requests.opensMeetingsInWindows = () => true;
    requests.goToCall('12');
    flags.push(page.sessionStorage.getItem(SessionKeys.OPENED_IN_NEW_WINDOW));
    expect([flags, open.mock.lastCall]).toEqual([
      ['true', null],
      ['/conf/call/12', undefined, undefined],
    ]);
  });

  it('goes there in this page when the browser opens no window', () => {
    const { requests, page } = client('https://app.example/conf', { open: () => null });
    requests.opensMeetingsInWindows = () => true;
    requests.goToCall('12');
    expect([page.location.pathname, page.sessionStorage.getItem(SessionKeys.OPENED_IN_NEW_WINDOW)]).toEqual([
      '/conf/call/12',
      null,
    ]);
  });
});

describe('openWindow', () => {
  it('hands the session to a window that cannot copy it, and cuts its link back', () => {
    const popup = opened();
    const foreign = {
      get location(): never {
        throw new Error('another origin');
      },
    };
    const { requests, page } = client('https://app.example/conf', { open: () => popup, parent: foreign });
    page.sessionStorage.setItem('k', 'v');
    requests.openWindow('/x');
    expect([popup.opener, popup.sessionStorage.setItem.mock.calls]).toEqual([null, [['k', 'v']]]);
  });

  it('knows system addresses and the API base in the phone shell', () => {
    const open = vi.fn(() => null);
    const { requests } = client('https://app.example/a', { open, phoneShell, apiUrl: 'https://api.example' });
    for (const url of ['tel:+1', '/x']) requests.openWindow(url, '_blank');
    expect(open.mock.calls).toEqual([
      ['tel:+1', '_system', undefined],
      ['https://api.example/x', '_blank', undefined],
    ]);
  });

  it('hears only pages of the service', () => {
    const browser = Object.assign(new EventTarget(), { close: vi.fn() });
    const deployment = { serviceDomains: ['velmora.example'] };
    const { requests } = client('https://app.example/a', { open: () => browser, phoneShell, deployment });
    const heard = vi.fn();
    requests.openWindowAndListenForMessages('https://evil.example/x', '_blank', '', heard);
    const say = (more: object) =>
      browser.dispatchEvent(
        Object.assign(new Event('message'), { data: { from_quenzo: true, host: 'h' }, ...more }),
      );
    say({});
    say({ origin: 'https://evil.example' });
    say({ origin: 'https://a.velmora.example', data: { host: 'h' } });
    expect(heard).not.toHaveBeenCalled();
    say({ origin: 'https://a.velmora.example' });
    expect([heard.mock.calls, browser.close.mock.calls.length]).toEqual([
      [[{ from_quenzo: true, host: 'h' }]],
      1,
    ]);
  });
});

describe('the API base', () => {
  const deployment = { serviceDomains: ['velmora.example'] };
  it.each([
    ['https://acme.velmora.example/x', true],
    ['https://velmora.example', true],
    ['http://acme.velmora.example', false],
    ['https://evilvelmora.example', false],
    ['https://velmora.example.evil.example', false],
    ['https://velmora.example@evil.example', false],
    ['http://localhost:3100/x', true],
    ['http://localhost:3101', false],
    ['javascript:1', false],
    ['acme', false],
  ])('%s may serve: %s', async (url, may) => {
    const { requests, page } = client('http://localhost:3100/conf', { deployment });
    expect(requests.isServiceUrl(url)).toBe(may);
    if (may) return;
    await expect(requests.setApiUrlWithUrl(url)).rejects.toThrow('does not belong');
    expect(page.apiUrl).toBeUndefined();
  });
});

it('builds the addresses of the sign-in hand-over', () => {
  const { requests } = client('https://app.example/conf?a=1');
  const url = requests.generateSSOUrl({ accountId: 5, loginTokenPublicKey: 'k&' });
  expect(url).toBe(
    'https://app.example/mobile_auth?host_id=5&login_token_public_key=k%26&redirect_url=%2Fconf%3Fa%3D1',
  );
  const link = new URL(
    requests.generateSSODeeplink({ isGuest: false, accountId: 5, loginTokenPublicKey: 'k&' }, 'go.example'),
  );
  expect([link.host, link.searchParams.get('$canonical_url')]).toEqual(['go.example', url]);
});

// @vitest-environment jsdom
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { dispatch } from '@/core/dispatcher';
import { applyDefaultFeatureFlags } from '@/core/features';
import { Platform } from '@/core/platform';
import { RequestHelper } from '@/core/requests';
import { ClientBeginning } from './Beginning';

/**
 * Stands in for the service: each entry dispatches what one successful answer would, so a test
 * decides which answers come and in what order.
 */
const ANSWERS = {
  site: () => dispatch({ type: 'RECEIVE_SITE', site: { domain: 'localhost' } }),
  organization: () => dispatch({ type: 'RECEIVE_ORGANIZATION', organization: { id: 1 } }),
  account: () => dispatch({ type: 'RECEIVE_ACCOUNT', account: {} }),
  session: () => dispatch({ type: 'RECEIVE_SESSION', session: {} }),
  features: () => dispatch({ type: 'RECEIVE_FEATURES', features: [] }),
};
/**
 * `Object.keys` is typed as plain strings; the cast lets the names index ANSWERS.
 */
const names = Object.keys(ANSWERS) as (keyof typeof ANSWERS)[];

let asked: string[];
let beginning: ClientBeginning;
beforeEach(() => {
  asked = [];
  // The service never answers by itself: each test does.
  vi.stubGlobal('fetch', (url: string) => {
    asked.push(url);
    // Never settles, so a request can neither fail nor answer, and the phase moves by what a test
    // dispatches.
    return new Promise(() => undefined);
  });
  RequestHelper.setCsrfToken('token');
  vi.spyOn(RequestHelper, 'goToUrl').mockReturnValue();
  vi.spyOn(RequestHelper, 'navigate').mockReturnValue();
  vi.spyOn(RequestHelper, 'updateCssVars').mockReturnValue();
  vi.spyOn(console, 'error').mockReturnValue();
  // Tests below change the address, and where a sign-in or a move leads depends on it.
  history.replaceState(null, '', '/');
  applyDefaultFeatureFlags();
  // The stores are shared by all tests of the file. They are emptied before the new beginning
  // listens, so it starts from "loading" with nothing known.
  for (const type of ['ACCOUNT_RESET', 'SITE_RESET', 'ORGANIZATION_RESET', 'SESSION_RESET', 'RESET_FEATURES'])
    dispatch({ type } as never);
  beginning = new ClientBeginning();
  beginning.start();
});
const answerAll = () => {
  for (const name of names) ANSWERS[name]();
};

describe('the first screen', () => {
  // Two orders: in one the features come last, in the other the site. The phase is checked before
  // each answer, so four out of five must still count as loading.
  it.each([names, [...names].reverse()])('waits for the last of five answers: %s …', (...order) => {
    for (const name of order) {
      expect(beginning.phase()).toBe('loading');
      ANSWERS[name]();
    }
    expect(beginning.phase()).toBe('ready');
  });

  it('asks for all five at once', async () => {
    // Waits because `start` returns before the requests go out: the token is awaited first.
    await vi.waitFor(() => expect(asked).toHaveLength(5));
  });

  it('gives way to an error only when there is nothing to show yet', () => {
    answerAll();
    // The phase is "ready" here, so the error is logged and changes nothing.
    dispatch({ type: 'LOAD_ACCOUNT_ERROR' });
    expect(beginning.phase()).toBe('ready');
    // Losing the session leads back to "loading", the one phase in which an error becomes
    // "failed".
    dispatch({ type: 'SESSION_RESET' });
    dispatch({ type: 'RECEIVE_SESSION_ERROR', error: 'errors.session.get' });
    expect(beginning.phase()).toBe('failed');
  });

  it('stays while the features are asked for anew, and goes with the account', () => {
    answerAll();
    // Missing features are forgiven once the phase is "ready". A missing account isn't, as the
    // sign-out shows.
    dispatch({ type: 'RESET_FEATURES' });
    expect(beginning.phase()).toBe('ready');
    dispatch({ type: 'ACCOUNT_SIGN_OUT' });
    expect(beginning.phase()).toBe('loading');
  });
});

describe('a company with an address of its own', () => {
  const receive = (subdomain: string) =>
    dispatch({ type: 'RECEIVE_ORGANIZATION', organization: { subdomain, domain: 'brand.example' } });

  it('is where the browser goes, without a screen or an error on the way', () => {
    answerAll();
    // Set before the company arrives, because the address is read at that moment. The whole query
    // travels along to the authorize page.
    history.replaceState(null, '', '/?oauth=1&client=7');
    receive('harbour');
    expect(RequestHelper.goToUrl).toHaveBeenCalledWith(
      'https://harbour.brand.example/oauth/authorize?oauth=1&client=7',
    );
    // "redirecting" is final: neither this error nor a later answer brings up a screen.
    dispatch({ type: 'LOAD_ACCOUNT_ERROR' });
    expect(beginning.phase()).toBe('redirecting');
  });

  it('is here when its name is the first of the host', () => {
    answerAll();
    // The host in these tests is "localhost", so the name matches and nobody is moved.
    receive('localhost');
    expect([beginning.phase(), vi.mocked(RequestHelper.goToUrl).mock.calls]).toEqual(['ready', []]);
  });

  it('signs its people in where the phone app is when one service answers for all companies', async () => {
    // Watched but not replaced: the test shows that it isn't called when the company's address is
    // no service of its own.
    const change = vi.spyOn(RequestHelper, 'setApiUrlWithUrl').mockClear();
    vi.spyOn(Platform, 'isPhoneShell').mockReturnValue(true);
    answerAll();
    receive('harbour');
    await vi.waitFor(() => expect(RequestHelper.navigate).toHaveBeenCalledWith('/login/login'));
    expect([change.mock.calls, beginning.phase()]).toEqual([[], 'ready']);
    // Other colours, or an answer after the sign-in: whoever is there already stays where they are.
    vi.mocked(RequestHelper.navigate).mockClear();
    // The same company once more: its origin is remembered from the first move, so no second
    // navigation follows.
    receive('harbour');
    expect(RequestHelper.navigate).not.toHaveBeenCalled();
  });

  it('becomes the phone app’s service', async () => {
    const change = vi.spyOn(RequestHelper, 'setApiUrlWithUrl').mockResolvedValue();
    vi.spyOn(RequestHelper, 'isServiceUrl').mockReturnValue(true);
    vi.spyOn(Platform, 'isPhoneShell').mockReturnValue(true);
    answerAll();
    receive('harbour');
    // Checked before the change of service has finished: the old data is already dropped, hence
    // "loading". `String` turns the list of arguments, a single URL, into its text.
    expect([String(change.mock.lastCall), beginning.phase()]).toEqual([
      'https://harbour.brand.example/',
      'loading',
    ]);
    // The sign-in form comes after the awaited change of service, but doesn't wait for the new
    // answers.
    await vi.waitFor(() => expect(RequestHelper.navigate).toHaveBeenCalledWith('/login/login'));
  });
});

describe('after a sign-in', () => {
  const signIn = (account: object, redirectTo?: string) =>
    dispatch({ type: 'ACCOUNT_SIGN_IN', account, ...(redirectTo && { redirectTo }) });

  // The last two columns are the expected targets of `navigate` and `goToUrl`. Each row signs in
  // with /conf/drive as the named place: an owed code ignores it, and a waiting application takes
  // precedence over it.
  it.each([
    ['a code is still owed', '/', { id: 1, otp_required: true }, undefined, undefined],
    ['a place was named', '/', { id: 1 }, '/conf/drive', undefined],
    ['an application waits', '/?oauth=1&client=7', { id: 1 }, undefined, '/oauth/authorize?oauth=1&client=7'],
  ])('%s', (_, address, account, place, authorize) => {
    answerAll();
    // Forgets the requests of the start, so that /features counts only if the sign-in asks for it.
    asked = [];
    history.replaceState(null, '', address);
    signIn(account, '/conf/drive');
    const owes = 'otp_required' in account;
    expect(asked.includes('/features')).toBe(!owes);
    expect(vi.mocked(RequestHelper.navigate).mock.lastCall?.[0]).toBe(place);
    expect(vi.mocked(RequestHelper.goToUrl).mock.lastCall?.[0]).toBe(authorize);
  });

  it('leaves the sign-in pages, also when an application had asked and people came by themselves', () => {
    answerAll();
    // The session remembers an application, but the address has no `oauth` and no place is named.
    // What remains is the rule for the sign-in pages, which leads to /conf.
    dispatch({ type: 'RECEIVE_SESSION', session: { oauth: true } });
    history.replaceState(null, '', '/login/login?back=1');
    signIn({ id: 1 });
    expect(vi.mocked(RequestHelper.navigate).mock.lastCall?.[0]).toBe('/conf');
  });
});

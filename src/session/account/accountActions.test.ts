/*
 * Runs the account actions against a real local service and checks three things: what the store
 * holds, which events it emitted and which requests went out. A stubbed `fetch` plays the browser
 * by keeping the session cookie and noting each request, while `goToUrl` is mocked so that leaving
 * the page can be observed. The service lives for the whole file, so changes to its data outlast a
 * test, but every test starts with a new visitor, a reset store and empty records.
 */
import { PNG } from 'pngjs';
import { afterAll, beforeAll, beforeEach, describe, expect, it, vi } from 'vitest';
import { fakeCable } from '@/core/channels/fakeCable';
import { RequestHelper } from '@/core/requests';
import { startTestService, Visitor } from '../../../service/testing';
import { Account, AccountActions, AccountServerActions, followAccount, signOutSteps } from './index';

// The actions run against the local service: what one side sends is what the other reads.
const HANNA = 'hanna@northlight.example';
const PASSWORD = 'Velmora-2027';
/**
 * Taken before any stub is in place; the stub below calls it, and would call itself if it looked
 * up the global instead.
 */
const realFetch = globalThis.fetch;

let service: Awaited<ReturnType<typeof startTestService>>;
let requests: string[];
/**
 * One entry per event: its name, then its arguments. Events that aren't subscribed to below leave
 * no trace, so an empty list speaks only of those named there.
 */
let happened: unknown[][];

beforeAll(async () => {
  service = await startTestService();
  // Subscribed once for the whole file. The listener reads `happened` when the event comes, so
  // tests can put a fresh array in its place.
  for (const event of [
    'SIGN_IN_EVENT',
    'UPDATE',
    'ERROR',
    'ACCOUNT_API_SIGN_IN_DONE',
    'ACCOUNT_API_VERIFY_OTP_DONE',
    'UPDATE_ACCOUNT_AVATAR',
    'UPDATE_ACCOUNT_AVATAR_ERROR',
    'ACCOUNT_VERIFY_PIN',
    'ACCOUNT_VERIFY_PIN_FAILED',
    'ACCOUNT_VALIDATE_PUBLIC_USERNAME_ERROR',
  ] as const)
    Account.on(event, (...args: unknown[]) => happened.push([event, ...args]));
});
afterAll(() => service.close());
beforeEach(async () => {
  // `cookie` is a `let` because the stub replaces it when an answer sets a new one, as at a
  // sign-in.
  let { cookie, token } = await Visitor.open(service);
  requests = [];
  vi.stubGlobal('fetch', async (path: string, init: RequestInit) => {
    requests.push(`${init.method} ${path}`);
    // Node's `fetch` keeps no cookies between calls, so the session has to be added by hand.
    const headers = { ...(init.headers as Record<string, string>), cookie };
    // The actions use bare paths, which need the service's address in front. With `manual` a
    // redirect comes back as it is, so a cookie set on it isn't missed.
    const answer = await realFetch(service.url + path, { ...init, headers, redirect: 'manual' });
    // Keeps only the name and value: `sid=abc; Path=/` becomes `sid=abc`. An answer without a
    // cookie leaves the old one in force.
    cookie = answer.headers.getSetCookie()[0]?.split(';')[0] ?? cookie;
    return answer;
  });
  // The token belongs to the visitor opened above, so it has to change along with the cookie.
  RequestHelper.setCsrfToken(token);
  vi.spyOn(RequestHelper, 'goToUrl').mockReturnValue();
  AccountServerActions.reset();
  // Emptied last, so that nothing the reset may emit counts as the test's own.
  happened = [];
});

describe('signing in', () => {
  it('goes on where it was asked to, and leaves the button waiting', async () => {
    await AccountActions.signIn(HANNA, PASSWORD, false, '/conf/drive');
    expect(Account.getPersonName()).toBe('Hanna Berg');
    // The comparison takes in the whole list: an `ACCOUNT_API_SIGN_IN_DONE`, which would free the
    // button, would make it fail.
    expect(happened).toEqual([['SIGN_IN_EVENT', expect.objectContaining({ redirectTo: '/conf/drive' })]]);
  });

  it('says that the name or the password is wrong', async () => {
    await AccountActions.signIn(HANNA, 'no');
    // The order counts too: the error comes first, then the button is freed.
    expect(happened).toEqual([
      ['ERROR', 'errors.sign_in.authentication_failure'],
      ['ACCOUNT_API_SIGN_IN_DONE', {}],
    ]);
  });

  it('leaves for the address that the service names, and takes along where it was asked to go on', async () => {
    await AccountActions.signIn('tomas@harbour.example', PASSWORD);
    expect(RequestHelper.goToUrl).toHaveBeenCalledWith(expect.stringMatching(/^http:\S+openid_connect/));
    // The path travels encoded, `/conf/call/7` as `%2Fconf%2Fcall%2F7`, and the `$` in the pattern
    // makes sure that nothing follows it.
    await AccountActions.signIn('tomas@harbour.example', PASSWORD, false, '/conf/call/7');
    expect(RequestHelper.goToUrl).toHaveBeenLastCalledWith(
      expect.stringMatching(/openid_connect\?landing_url=%2Fconf%2Fcall%2F7$/),
    );
  });

  it('is done only with an accepted code, not with a renewed one', async () => {
    // Set directly in the service's data, where it stays after this test; the settings tests
    // switch it off again for all accounts.
    service.data.accounts.find(({ person }) => person.email === 'ines@northlight.example')!.otp_enabled =
      true;
    await AccountActions.signIn('ines@northlight.example', PASSWORD);
    // Asking for a new code ends the request but signs nobody in: the visitor is still a guest and
    // a code is still required.
    await AccountActions.otpHandler({ generate_new_otp: true });
    expect([Account.isGuest(), Account.otpRequired()]).toEqual([true, true]);
    expect(happened.at(-1)).toEqual(['ACCOUNT_API_VERIFY_OTP_DONE', { new_otp: true }]);

    await AccountActions.otpHandler({ code: 'x' });
    expect(happened.at(-1)).toEqual(['ERROR', 'errors.sign_in.otp_incorrect_or_expired']);
    // Takes the first six digits in a row from the latest mail to that address, read after the
    // renewal.
    const code = /\d{6}/.exec(service.mailbox.latest('ines@northlight.example')!.text)![0];
    await AccountActions.otpHandler({ code, redirectTo: '/conf' });
    expect([Account.isGuest(), Account.getPersonName()]).toEqual([false, 'Ines Duarte']);
    expect(happened.at(-1)).toEqual(['SIGN_IN_EVENT', expect.objectContaining({ redirectTo: '/conf' })]);
  });
});

// The name changes between the drop and the second confirmation, and the test sends no message
// about it over the cable. The store can therefore learn it only by asking the service once the
// channel is back.
it('learns after an outage what was changed meanwhile', async () => {
  const cable = fakeCable();
  await AccountActions.signIn(HANNA, PASSWORD);
  const unfollow = followAccount(Account.get('token')!);
  cable.confirm('AccountChannel');
  cable.drop('AccountChannel');
  const { person } = service.data.accounts.find(({ id }) => id === Account.get('id'))!;
  const { name } = person;
  person.name = 'Hanna Lind';
  cable.confirm('AccountChannel');
  // Nothing here hands out a promise for that reload, so the test polls the store.
  await vi.waitFor(() => expect(Account.getPersonName()).toBe('Hanna Lind'));
  // Other tests sign in to the same account on the same service, so the old name is put back.
  person.name = name;
  unfollow();
});

describe('signing up', () => {
  const person = { name: 'Nora Lind', email: 'nora@x.example', password: 'Secret-12' };

  // Each row spoils some fields of a valid person. The second has both a bad address and a short
  // password, yet only the address is named: name comes before e-mail, and e-mail before password.
  // A fault can also be a pair of keys, as in the third row.
  it.each([
    [{ name: '', email: '', password: '' }, 'validations.users.name_blank'],
    [{ email: 'nora', password: 'x' }, 'validations.users.email_invalid'],
    [{ password: 'x' }, ['validations.passwords.length', 'password_complexity.length']],
  ])('names the first fault of %o and sends nothing', async (changes, fault) => {
    await AccountActions.signUp({ ...person, ...changes });
    expect([happened, requests]).toEqual([[['ERROR', fault]], []]);
  });

  it('signs in; for an address that has an account it hands on the service’s own words', async () => {
    await AccountActions.signUp(person);
    expect(Account.getPersonEmail()).toBe('nora@x.example');
    // The form is valid this time, so the request goes out and the refusal is the service's. It
    // arrives as an object with a `message`, not as a text key like the faults found on the page.
    await AccountActions.signUp({ ...person, email: HANNA });
    expect(happened.at(-1)).toEqual(['ERROR', { message: expect.stringContaining('already exists') }]);
  });
});

describe('signing out', () => {
  it('waits two seconds at most for what has to end first', async () => {
    // This promise never settles, so only the time limit can let the sign-out go on.
    const end = signOutSteps.add(() => new Promise(() => undefined));
    // Only these two functions are faked; other clocks and the network keep running for real.
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    const signOut = AccountActions.signOut();
    // After 1999 ms nothing has been sent; the next millisecond completes the two seconds and
    // releases the request.
    await vi.advanceTimersByTimeAsync(1999);
    expect(requests).toEqual([]);
    await vi.advanceTimersByTimeAsync(1);
    // Real timers return before the sign-out is awaited, since a real HTTP request still has to
    // finish.
    vi.useRealTimers();
    // Takes the endless step out again, or later sign-outs in this file would wait two seconds as
    // well.
    end();
    await signOut;
    expect(requests).toEqual(['POST /login/logout']);
    expect(RequestHelper.goToUrl).toHaveBeenCalledWith('/');
  });
});

// The link is for one account while the page holds another. `enter` sees that the answer is
// foreign and loads the agenda page instead of putting the new account into a store full of the
// old one's data.
it('begins anew where a mailed link signs somebody in on a page of somebody else', async () => {
  const yuki = 'yuki@northlight.example';
  await AccountActions.resetPassword(yuki);
  const link = new URL(/http\S+/.exec(service.mailbox.latest(yuki)!.text)![0]);
  const [token, id] = [link.searchParams.get('token')!, link.searchParams.get('id')!];
  await AccountActions.signIn(HANNA, PASSWORD);
  // Drops the events of the sign-in just made, so that the empty list below speaks of the password
  // change alone.
  happened = [];
  const password = 'Another-2027';
  await AccountActions.resetPasswordChange({ password, passwordConfirmation: password, token, id });
  expect(happened).toEqual([]);
  expect(RequestHelper.goToUrl).toHaveBeenCalledExactlyOnceWith('/conf/conferences/create');
});

describe('a sign-out that another window was faster with', () => {
  it('is done, where a deletion isn’t', async () => {
    const person = { name: 'Lea', email: 'lea-twice@x.example', password: PASSWORD };
    await AccountActions.signUp(person);
    // Plays the other window: the session ends on the service, and the next line makes the page
    // ask in the account's name again.
    await AccountActions.signOut(true);
    RequestHelper.setAccountId(Account.get('id'));
    happened = [];
    await AccountActions.deleteAccount();
    // `deleteAccount` gives `leaving` no status that would mean the same as success, so the
    // refusal comes through as an error.
    expect(happened.map(([event]) => event)).toEqual(['ERROR']);
    await AccountActions.signOut();
    // Still one event, the deletion's: the sign-out added no error. It also accounts for the
    // single `goToUrl`, so the failed deletion didn't leave the page.
    expect(happened.length).toBe(1);
    expect(RequestHelper.goToUrl).toHaveBeenCalledExactlyOnceWith('/');
  });
});

describe('a lost answer', () => {
  it.each([
    ['deletion', () => AccountActions.deleteAccount(), 'GET /beta/opt_out/'],
    ['sign-out', () => AccountActions.signOut(), 'POST /login/logout'],
  ])('calls no %s failed that was done', async (_, leave, request) => {
    const person = { name: 'Lea', email: `lea-${_}@x.example`, password: PASSWORD };
    await AccountActions.signUp(person);
    // This is the stub from `beforeEach`; wrapping it keeps the cookie and the list of requests
    // going.
    const ask = globalThis.fetch;
    vi.stubGlobal('fetch', async (path: string, init: RequestInit) => {
      // Waits for the answer before throwing, so the service has done the work and only the page
      // doesn't know. `leaving` then asks for the current account and finds nobody signed in.
      const answer = await ask(path, init);
      if (`${init.method} ${path}` === request) throw new TypeError('Failed to fetch');
      return answer;
    });
    happened = [];
    requests = [];
    await leave();
    // No error, and the request was sent exactly once: a lost answer doesn't lead to a second
    // attempt.
    expect([happened, requests.filter((sent) => sent === request)]).toEqual([[], [request]]);
    expect(RequestHelper.goToUrl).toHaveBeenCalledWith('/');
  });
});

describe('settings', () => {
  beforeEach(async () => {
    // One of the saves below leaves the security code switched on for this account, and the next
    // sign-in would stop to ask for it.
    for (const account of service.data.accounts) account.otp_enabled = false;
    await AccountActions.signIn(HANNA, PASSWORD);
    happened = [];
  });

  // Names are trimmed, passwords are not: ` Noa B. ` is saved as `Noa B.`, whereas a confirmation
  // without the final blank would no longer match the password.
  it('confirms with a password as it is, the blank at its end included', async () => {
    const password = `${PASSWORD} `;
    await AccountActions.signUp({ name: 'Noa', email: 'noa@x.example', password });
    const details = { name: ' Noa B. ', email: 'noa@x.example', currentPassword: password };
    await AccountActions.changeContactDetails(details);
    expect([Account.getPersonName(), happened.at(-1)]).toEqual(['Noa B.', ['UPDATE']]);
  });

  it('says which text a streaming service still needs', async () => {
    // The key is there and the address is empty. The answer's field joins the target and the
    // missing part, `CUSTOM.url`.
    const custom = { target: 'CUSTOM', enabled: true, key: 'abc', url: '' };
    const { error } = await AccountActions.changeConferenceSettings({
      recorder_settings: { streaming: [custom] },
    });
    expect(error).toMatchObject({ field: 'CUSTOM.url', message: 'Enter the address to stream to.' });
  });

  // Each row has a label, the action, a way to read the result from the store, and the value
  // wanted.
  it.each<[string, () => Promise<unknown>, () => unknown, unknown]>([
    [
      'meeting defaults',
      () => AccountActions.changeConferenceSettings({ auto_record: true }),
      () => Account.getAutoRecord(),
      true,
    ],
    [
      'meeting mode',
      () => AccountActions.changeModeratorMode('Q_AND_A_MODE', 'moderator'),
      () => [
        Account.getMuteMode(),
        Account.getChatMode(),
        Account.get('conference_call_settings')?.soft_auto_mute,
      ],
      ['Q_AND_A_MODE', 'moderator', true],
    ],
    [
      'passcode',
      () => AccountActions.updateSecurity(false, '1', '2468'),
      () => [Account.getAdditionalSecurityType(), Account.getSecurityCode()],
      [1, '2468'],
    ],
    ['security code', () => AccountActions.updateOtpEnabled(true), () => Account.otpEnabled(), true],
    [
      'invitations',
      () => AccountActions.changeConferenceInvites(false, true),
      () => [Account.get('calendar_invites'), Account.get('sms_invites')],
      [false, true],
    ],
    [
      'dial-in numbers',
      () => AccountActions.changePrimaryDialInNumbers([405, 401]),
      () => [Account.getPrimaryDialInNumberNumber(), Account.isPrimaryDialInNumber('301')],
      ['+353 20 910 0142', true],
    ],
    [
      'call-me number',
      () => AccountActions.setCallMeNumber(3_000_000),
      () => Account.getCallMeNumber(),
      3_000_000,
    ],
    [
      'contact details',
      () =>
        AccountActions.changeContactDetails({
          name: ' Hanna Berg ',
          email: HANNA,
          publicEmail: '',
          website: 'hanna.example',
          currentPassword: PASSWORD,
        }),
      () => [Account.getPersonName(), Account.getPersonWebsite()],
      ['Hanna Berg', 'hanna.example'],
    ],
    [
      'API tokens',
      () => AccountActions.createApiTokens('intranet'),
      () => Account.get('api_tokens')?.map(({ client_id }) => client_id),
      ['intranet'],
    ],
    [
      'time format',
      () =>
        AccountActions.update({
          conference_call_settings: {
            time_format: { hm_separator: '.', md_format: 'D M', md_y_comma: false },
          },
          time_display: '24hr',
        }),
      () => Account.get('time_format_settings'),
      { time_24hr: true, hm_separator: '.', md_format: 'D M', md_y_comma: false },
    ],
  ])('saves the %s', async (_, save, read, wanted) => {
    // What is read can differ in form from what was sent: the passcode's type goes in as `'1'` and
    // is read as `1`, and `time_display: '24hr'` comes back as `time_24hr: true`.
    await save();
    expect(read()).toEqual(wanted);
    expect(happened).toContainEqual(['UPDATE']);
  });

  it('tells why a password isn’t changed', async () => {
    // The confirmation repeats the password unless one is given. An empty string counts as given,
    // since a default replaces only `undefined`.
    const change = (currentPassword: string, password: string, passwordConfirmation = password) =>
      AccountActions.changePassword({ currentPassword, password, passwordConfirmation });
    // `short12` has seven characters. This call and the next two fail on the page, so their wrong
    // current password is never judged.
    await change('x', 'short12');
    await change('x', 'Secret-12', '');
    await change('x', 'Secret-12', 'Secret-13');
    expect(requests.filter((request) => request.includes('change_password'))).toEqual([]);
    await change('x', 'Secret-12');
    // The service refuses this like the wrong password before it, but as nothing was typed the
    // error points to the empty field.
    await change('', 'Secret-12');
    expect(happened.map(([, error]) => error)).toEqual([
      ['validations.passwords.length', 'password_complexity.length'],
      'validations.passwords.no_confirmation',
      'validations.passwords.confirmation_mismatch',
      'settings.your_password.input.error.invalid_current_password',
      { field: 'current_password', message: 'validations.passwords.blank' },
    ]);
  });

  it('pauses notifications only for a time to come', async () => {
    // Forgets the requests of the sign-in in `beforeEach`.
    requests = [];
    await AccountActions.pauseNotifications({});
    await AccountActions.pauseNotifications({ minutes: -5 });
    await AccountActions.pauseNotifications({ until: new Date(Date.now() - 1) });
    expect(requests).toEqual([]);
    // Zero is sent because it ends a pause, unlike a missing or negative number. Two requests and
    // no event: the action has no `succeed` step that would update the store.
    await AccountActions.pauseNotifications({ minutes: 0 });
    await AccountActions.pauseNotifications({ until: new Date(Date.now() + 60_000) });
    expect([requests.length, happened]).toEqual([2, []]);
  });

  it('takes pictures by their ending, in capitals too', async () => {
    // All three files hold the same valid picture of one pixel, so only the name can make the
    // difference.
    const png = new Uint8Array(PNG.sync.write(new PNG({ width: 1, height: 1 })));
    await AccountActions.updateAvatar(new File([png], 'me'));
    await AccountActions.updateAvatar(new File([png], 'me.webp'));
    await AccountActions.updateAvatar(new File([png], 'ME.PNG'));
    expect(happened.map(([event]) => event)).toEqual([
      'UPDATE_ACCOUNT_AVATAR_ERROR',
      'UPDATE_ACCOUNT_AVATAR_ERROR',
      'UPDATE_ACCOUNT_AVATAR',
    ]);
    expect(Account.getAvatar()).toContain('/files/');
  });
});

it('calls an access code wrong only when the service did', async () => {
  await AccountActions.verifyPin('4829153301');
  await AccountActions.verifyPin('12');
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError('Failed to fetch')));
  await AccountActions.verifyPin('12');
  // The code is the right one here, so only the status can bring about the failure. Like the lost
  // connection before it, it must not be shown as a wrong code.
  vi.stubGlobal('fetch', async () => new Response('{"error":"Too many"}', { status: 429 }));
  await AccountActions.verifyPin('4829153301');
  expect(happened).toEqual([
    ['ACCOUNT_VERIFY_PIN'],
    ['ACCOUNT_VERIFY_PIN_FAILED', 'errors.verify_pin.get'],
    ['ACCOUNT_VERIFY_PIN_FAILED', 'errors.generic_error'],
    ['ACCOUNT_VERIFY_PIN_FAILED', 'errors.generic_error'],
  ]);
});

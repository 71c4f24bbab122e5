/*
 * Checks the account store from outside: actions go in through a dispatcher, and the answers and
 * events that come out are compared. Each test opens its own store on its own dispatcher, so no
 * account leaks from one to the next. The cases centre on whose answer may change the record, what
 * counts as signed in, and the values derived from settings.
 */
import { expect, it, vi } from 'vitest';
import { ActionDispatcher } from '@/core/dispatcher';
import type { AccountRecord } from './AccountRecord';
import { AccountStore } from './AccountStore';

/**
 * The code is written in groups and begins with a zero, which the test of the room's address
 * relies on.
 */
const anna: AccountRecord = {
  id: 1,
  conference_code: '0482 119 330',
  person: { id: 5, name: 'Anna', email: 'anna@x.example', pin: '4821' },
  api_tokens: [],
  conference_call_settings: { entry_chime: true, hidden_elements: [1, 2] },
};

/**
 * Without an account the store stays as constructed, not loaded; with one it has already received
 * it.
 */
function open(account?: AccountRecord) {
  const dispatcher = new ActionDispatcher();
  const store = new AccountStore(dispatcher);
  if (account) dispatcher.dispatch({ type: 'RECEIVE_ACCOUNT', account });
  return { store, dispatcher };
}
/**
 * Listens from now on, so what `open` dispatched before isn't counted.
 */
const heard = <K extends Parameters<AccountStore['on']>[0]>(store: AccountStore, event: K) => {
  const listener = vi.fn();
  store.on(event, listener);
  return listener;
};

it('answers who is there before anything has arrived, and nothing else', () => {
  const { store } = open();
  expect([store.isLoaded(), store.isGuest(), store.isAdmin()]).toEqual([false, true, false]);
  // `getPersonName` goes through `get` and throws, whereas `isAdmin` above stops at the guest
  // check and answers false.
  expect(() => store.getPersonName()).toThrow('Account#get called before the Store is bootstraped');
});

it('lays an answer over the held account: records key by key, lists whole', () => {
  const { store, dispatcher } = open(anna);
  const settings = store.get('conference_call_settings');
  // Only one field of the person is sent, which the type doesn't allow, hence the cast below.
  const account = { id: 1, person: { name: 'Anna B.' }, conference_call_settings: { hidden_elements: [3] } };
  dispatcher.dispatch({ type: 'UPDATE_ACCOUNT', account: account as unknown as AccountRecord });
  expect(store.get('person')).toEqual({ ...anna.person, name: 'Anna B.' });
  // The chime survives because records are merged by key, but [3] replaces [1, 2] instead of
  // joining it.
  expect(store.get('conference_call_settings')).toEqual({ entry_chime: true, hidden_elements: [3] });
  // The settings read before the answer keep their old list: merging builds new objects and
  // doesn't write into those already handed out.
  expect(settings?.hidden_elements).toEqual([1, 2]);
});

it('redraws nobody for an answer without news', () => {
  const { store, dispatcher } = open(anna);
  const changed = heard(store, 'CHANGE');
  const held = store.get();
  // The clone is equal in value but shares no reference, so silence here proves that contents are
  // compared, not identities.
  dispatcher.dispatch({ type: 'RECEIVE_ACCOUNT', account: structuredClone(anna) });
  expect([changed.mock.calls.length, store.get()]).toEqual([0, held]);
});

it.each([
  ['another person', { id: 2, token: 'b' }],
  ['a guest', {}],
])('keeps nothing of the former account when the answer is about %s', (_, account) => {
  const { store, dispatcher } = open(anna);
  // Nothing is merged in either case: account 2 has another id, and a guest's record has none.
  dispatcher.dispatch({ type: 'RECEIVE_ACCOUNT', account });
  expect(store.get()).toEqual(account);
});

it('ignores a late answer for somebody who has signed out', () => {
  const { store, dispatcher } = open(anna);
  dispatcher.dispatch({ type: 'ACCOUNT_SIGN_OUT' });
  dispatcher.dispatch({ type: 'UPDATE_ACCOUNT', account: anna });
  // Both actions are tried because they take different ways: the first is refused by `isForeign`,
  // this one by `#isOurs`.
  dispatcher.dispatch({ type: 'UPDATED_PRIMARY_DIAL_IN_NUMBER', account: anna });
  expect([store.isLoaded(), store.isGuest(), store.get()]).toEqual([true, true, {}]);
});

it('never calls an answer about somebody else a success', () => {
  const { store, dispatcher } = open(anna);
  const saved = heard(store, 'UPDATE');
  const failed = heard(store, 'ERROR');
  // One type is normally merged, the other replaces the record. Each must end in one ERROR, which
  // makes two, with no UPDATE and the held account untouched.
  for (const type of ['UPDATED_ACCESS_CODE', 'UPDATED_PRIMARY_DIAL_IN_NUMBER'] as const)
    dispatcher.dispatch({ type, account: { ...anna, id: 2, conference_code: '1' } });
  expect([saved.mock.calls.length, failed.mock.calls.length, store.get()]).toEqual([0, 2, anna]);
});

it('counts as not signed in while the one-time code is owed', () => {
  const { store, dispatcher } = open();
  const signedIn = heard(store, 'SIGN_IN_EVENT');
  // The role is present on purpose: `isAdmin` must still be false while the code is owed.
  const owing = { ...anna, admin_role: 'reseller_admin', otp_required: true } as const;
  dispatcher.dispatch({ type: 'ACCOUNT_SIGN_IN', account: owing, redirectTo: '/conf/drive' });
  expect([store.isGuest(), store.isAdmin(), store.otpRequired(), store.redirectTo()]).toEqual([
    true,
    false,
    true,
    '/conf/drive',
  ]);
  // The id is the same as before, yet the record is replaced, so the owed flag doesn't linger.
  dispatcher.dispatch({ type: 'ACCOUNT_OTP_CONFIRM', account: anna, redirectTo: '/conf/drive' });
  expect([store.isGuest(), store.otpRequired()]).toEqual([false, false]);
  // The event was already emitted once at the password step, so the last call is the one to look
  // at.
  expect(signedIn).toHaveBeenLastCalledWith(
    expect.objectContaining({ type: 'ACCOUNT_OTP_CONFIRM', redirectTo: '/conf/drive' }),
  );
});

it('calls nobody an administrator whose role is absent or null', () => {
  // Absent and null take the same way through `Boolean`, and both end at the organizer's name.
  for (const account of [anna, { ...anna, admin_role: null }]) {
    const { store } = open(account);
    expect([store.isAdmin(), store.getRoleName()]).toEqual([false, 'account.role_name.organizer']);
  }
  expect(open({ ...anna, admin_role: 'organization_admin' }).store.getRoleName()).toBe(
    'account.role_name.organization_admin',
  );
});

it('leads to the room by the digits of its code, as they are written', () => {
  const { store } = open(anna);
  // The leading zero must survive, so the code has to stay text. The pattern is tied to the end
  // only, which leaves the service's base address open.
  expect(store.getURL()).toMatch(/\/conf\/call\/0482119330$/);
  expect(store.getWebinarViewerShortURL('12-34')).toMatch(/\/webinar\/1234$/);
});

// The first row shows that gallery outranks tiles for the layout but doesn't affect the
// presentation; the second, that the stage view affects only the presentation.
it.each([
  [{ record_gallery_mode_enabled: true, record_speaker_mode_tiles: true }, 'GALLERY', 'TILES'],
  [{ record_speaker_mode_tiles: true, record_stage_view: true }, 'TILES', 'STAGE'],
  [{}, 'SPEAKER', 'CONTENT'],
])('derives the recording’s layout from %o', (conference_call_settings, layout, presentation) => {
  const { store } = open({ ...anna, conference_call_settings });
  expect([store.getRecordDefaultType(), store.getRecordPresentationType()]).toEqual([layout, presentation]);
});

it('tells dashboard kinds apart, a stored false being video', () => {
  const kinds = (dashboard?: 'audio' | 'video' | false) => {
    const { store } = open({
      ...anna,
      conference_call_settings: dashboard === undefined ? {} : { dashboard },
    });
    return [store.isDashboardAudio(), store.isDashboardVideo(), store.getDashboardType()];
  };
  expect([kinds('audio'), kinds(false), kinds()]).toEqual([
    [true, false, 'audio'],
    [false, true, false],
    [false, false, 'video'],
  ]);
});

it('announces each phase by its own name', () => {
  const { store, dispatcher } = open(anna);
  const done = heard(store, 'ACCOUNT_API_VERIFY_OTP_DONE');
  const signedUp = heard(store, 'ACCOUNT_SIGN_UP_DONE');
  dispatcher.dispatch({ type: 'ACCOUNT_API_REQUEST_DONE', requestType: 'ACCOUNT_API_VERIFY_OTP' });
  dispatcher.dispatch({ type: 'ACCOUNT_API_REQUEST_DONE', requestType: 'ACCOUNT_API_SIGN_UP' });
  dispatcher.dispatch({ type: 'ACCOUNT_API_REQUEST_DONE', requestType: 'DELETE_ACCOUNT' });
  dispatcher.dispatch({ type: 'ACCOUNT_API_REQUEST_DONE', requestType: 'OTHER' as 'UPDATE' });
  expect([done.mock.calls, signedUp.mock.calls.length]).toEqual([[[{}]], 1]);
});

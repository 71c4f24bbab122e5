/*
 * Checks the meeting store and its actions together, through the real dispatcher, with the network
 * calls replaced by spies. Before each test a meeting is opened; the tests then push records or
 * run actions, and look at the state, the events and the order of the actions. Store and
 * dispatcher are shared by all tests, so whatever a test registers goes on a list of clean-ups
 * that is worked off afterwards.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Dispatcher, dispatch } from '@/core/dispatcher';
import { errorReporter } from '@/core/errors';
import { Platform } from '@/core/platform';
import { RequestError, RequestHelper } from '@/core/requests';
import { Account } from '@/session/account';
import { Organization, OrganizationServerActions } from '@/session/organization';
import { openMeeting } from '../testMeeting';
import { ConferenceCall, ConferenceCallActions, type ConferenceCallRecord } from './index';

// The tests below count on this meeting having the id 7 and on the viewer being participant 1.
beforeEach(() => openMeeting());

/** The actions of this family, as they are delivered. */
function log(): string[] {
  const said: string[] = [];
  const token = Dispatcher.register((action) => {
    const { type, requestType } = action as { type: string; requestType?: string };
    // Request actions are cut to their last word plus the kind, as in "STARTING CHANGE_CHAT_MODE";
    // others keep their full type.
    said.push(requestType ? `${type.split('_').at(-1)} ${requestType}` : type);
  });
  ends.push(() => Dispatcher.unregister(token));
  return said;
}
/**
 * Declared below log, which is fine because log runs only inside the tests, after the whole module
 * has been evaluated.
 */
const ends: (() => void)[] = [];
afterEach(() => {
  // Taking the entries out while walking them keeps a clean-up from running again after the next
  // test.
  for (const end of ends.splice(0)) end();
});
const push = (conferenceCall: ConferenceCallRecord) =>
  dispatch({ type: 'RECEIVE_CONFERENCE_CALL', conferenceCall });

it('starts each fetched meeting empty, and asks for exactly the code of the address', async () => {
  const getJSON = vi.spyOn(RequestHelper, 'getJSON').mockResolvedValue({ id: 8, participant: null });
  const said = log();
  const changes: unknown[] = [];
  // Notes the id at each CHANGE. Reading it with no meeting loaded throws, so the single 8
  // expected below also shows that the reset doesn't wake listeners by itself.
  ends.push(ConferenceCall.listen('CHANGE', () => changes.push(ConferenceCall.get('id'))));
  await ConferenceCallActions.getByPin('1/../x?a=1', { moderatorToken: 'm&m' });
  // The code is escaped as one path segment, so its slashes and question mark can't alter the path
  // or the query; the "&" in the token becomes %26 for the same reason.
  expect(getJSON.mock.calls[0]?.[0]).toBe(
    '/conf/fetch/1%2F..%2Fx%3Fa%3D1?access_code=true&moderator_token=m%26m',
  );
  expect(said).toEqual(['RESET_CONFERENCE_CALL_STORES', 'RECEIVE_CONFERENCE_CALL']);
  // The null participant of the answer must not turn up in the record.
  expect([changes, ConferenceCall.get()]).toEqual([[8], { id: 8 }]);
});

// Status 400 and 404 are what a mistyped code brings, so they reach the screen but not the error
// reporter; 500 reaches both.
it.each([
  [404, []],
  [400, []],
  [500, ['api/ConferenceCall#getByPin']],
])(
  'says that a meeting couldn’t be loaded (%i), and reports what nobody mistyped',
  async (status, reports) => {
    const error = new RequestError('no', status);
    vi.spyOn(RequestHelper, 'getJSON').mockRejectedValue(error);
    const sendError = vi.spyOn(errorReporter, 'sendError').mockReturnValue();
    const failed = vi.fn();
    ends.push(ConferenceCall.listen('RECEIVE_CONFERENCE_CALL_ERROR', failed));
    await ConferenceCallActions.getByPin('12');
    expect([sendError.mock.calls.map(([tag]) => tag), failed.mock.calls]).toEqual([reports, [[error]]]);
    // A failed fetch leaves the open meeting in place.
    expect(ConferenceCall.get('id')).toBe(7);
  },
);

it('shows guests the company that they meet, at whichever address; people with an account stay in their own', async () => {
  const fetchMeeting = async () => {
    vi.spyOn(RequestHelper, 'getJSON').mockResolvedValue({
      id: 8,
      company: { id: 2, name: 'Harbour Clinic' },
    });
    // Set anew on each run, so that the guest's case doesn't start from what the first run left.
    OrganizationServerActions.receiveOrganization({ id: 1, name: 'Northlight', subdomain: 'www' });
    await ConferenceCallActions.getByPin('12');
    return Organization.get();
  };
  vi.spyOn(Account, 'isGuest').mockReturnValue(false);
  expect(await fetchMeeting()).toEqual({ id: 1, name: 'Northlight', subdomain: 'www' });
  vi.spyOn(Account, 'isGuest').mockReturnValue(true);
  // the address stays: another subdomain would lead the page away
  expect(await fetchMeeting()).toEqual({ id: 2, name: 'Harbour Clinic', subdomain: 'www' });
});

it('lets nobody land in the meeting that they have turned away from', async () => {
  // Collects the resolvers, so that the test decides which fetch is answered first.
  const answers: ((conference: ConferenceCallRecord) => void)[] = [];
  vi.spyOn(RequestHelper, 'getJSON').mockImplementation(
    () => new Promise((resolve) => answers.push(resolve as (typeof answers)[0])),
  );
  const fetches = ['1', '2'].map((pin) => ConferenceCallActions.getByPin(pin));
  // The later fetch is answered first. The answer to the earlier one then comes too late and must
  // not replace meeting 2.
  answers[1]?.({ id: 2 });
  await fetches[1];
  answers[0]?.({ id: 1 });
  await fetches[0];
  expect(ConferenceCall.get('id')).toBe(2);
});

it('drops a push that was overtaken, whole; all others replace what they bring', () => {
  const recording = (last_updated: number) => ({
    id: 1,
    last_updated,
    publishing_state: 'recording' as const,
  });
  push({ subject: 'New', current_recordings: [recording(5)], recording_status: 'recording' });
  // Its recording is older (4 against 5), so the subject that comes with it must not get through
  // either.
  push({ subject: 'Old', current_recordings: [recording(4)] });
  expect([ConferenceCall.get('subject'), ConferenceCall.isRecording()]).toEqual(['New', true]);
  push({ subject: 'Newest', participant: { participant_id: 2 } });
  expect(ConferenceCall.get()).toMatchObject({ subject: 'Newest', participant: { participant_id: 2 } });
  // The pushed participant replaces the former one whole, and with it goes the token.
  expect(ConferenceCall.getParticipantToken()).toBeUndefined();
});

it('tells who was in the spotlight, when that changes', () => {
  const events: unknown[] = [];
  ends.push(ConferenceCall.listen('spotlight_participant_changed', (before) => events.push(before)));
  // Five pushes make three changes: the first null equals the absent value, and the second 3
  // repeats the first.
  for (const spotlighted_participant_id of [null, 3, 3, 4, null]) push({ spotlighted_participant_id });
  expect(events).toEqual([null, 3, 4]);
});

it('follows only what happens to the viewer', () => {
  const left = vi.spyOn(Platform, 'emitLegacyLeaveEvent').mockReturnValue();
  dispatch({ type: 'RECEIVE_PARTICIPANT_KICKED', participantId: 2 });
  expect(ConferenceCall.get('is_kicked')).toBeUndefined();
  // The id comes as text here and still has to match the viewer's number.
  dispatch({ type: 'RECEIVE_PARTICIPANT_BLOCKED', participantId: '1', blocked: true });
  dispatch({ type: 'RECEIVE_PARTICIPANT_KICKED', participantId: 1 });
  expect(ConferenceCall.get()).toMatchObject({ is_blocked: true, has_exited: true, is_kicked: true });
  // The removal of participant 2 leaves no trace, and the viewer's own gives one event, without an
  // extra "left".
  expect(left.mock.calls.flat()).toEqual([{ reason: 'blocked' }, { reason: 'kicked' }]);
});

it('hides more from those who don’t lead', () => {
  push({ hidden_elements: [5], non_moderator_hidden_elements: [3, 5] });
  const before = ConferenceCall.getHiddenElements();
  push({ subject: 'Another' });
  // Element 5 is in both lists but appears once. The second check asks for the very same array,
  // not an equal one, after a push that doesn't touch these lists.
  expect([before, ConferenceCall.getHiddenElements() === before]).toEqual([[5, 3], true]);
  dispatch({ type: 'I_AM_MODERATOR' });
  expect(ConferenceCall.getHiddenElements()).toEqual([5]);
});

it.each([
  ['closed', true, false, false],
  ['closed', false, true, true],
  ['user', true, false, false],
  ['user', true, true, true],
  ['user', false, false, true],
  ['open', true, false, true],
] as const)('chat %s: guest %s, moderator %s may write: %s', (chat, isGuest, isModerator, allowed) => {
  // Only the chat mode is pushed; guest and moderator are passed as arguments, so the viewer's own
  // role plays no part.
  push({ chat });
  expect(ConferenceCall.isChatAllowed(isGuest, isModerator)).toBe(allowed);
});

it('brings the chat and the microphones along with a mode, in phases that screens can follow', async () => {
  const putJSON = vi.spyOn(RequestHelper, 'putJSON').mockResolvedValue({});
  const said = log();
  // This mode also switches off the chime and the announcements; the Q&A mode sends no such fields
  // and mutes softly instead.
  await ConferenceCallActions.changeConferenceMode('PRESENTATION_MODE');
  await ConferenceCallActions.changeConferenceMode('Q_AND_A_MODE');
  await ConferenceCallActions.changeChatMode('open');
  expect(putJSON.mock.calls).toEqual([
    [
      '/conferences/update_conference_mode/7',
      {
        conference_mode: 'PRESENTATION_MODE',
        chat: 'moderator',
        auto_mute: true,
        soft_auto_mute: false,
        entry_chime: false,
        name_announce: false,
        name_announce_on_exit: false,
      },
    ],
    [
      '/conferences/update_conference_mode/7',
      { conference_mode: 'Q_AND_A_MODE', chat: 'moderator', auto_mute: false, soft_auto_mute: true },
    ],
    ['/conferences/update_settings/7', { chat: 'open' }],
  ]);
  // Changing the chat wraps a settings update, so the outer phase begins first and ends last. Only
  // the last four actions are compared, which leaves out those of the two mode changes.
  expect(said.slice(-4)).toEqual([
    'STARTING CHANGE_CHAT_MODE',
    'STARTING UPDATE_CONFERENCE_CALL_SETTINGS',
    'DONE UPDATE_CONFERENCE_CALL_SETTINGS',
    'DONE CHANGE_CHAT_MODE',
  ]);
});

it('keeps nothing but the wish to skip the join screens', () => {
  // All three values are moved off their defaults first, so that the reset has something to undo.
  dispatch({ type: 'SKIP_JOIN_CHANGED', skipJoin: true });
  dispatch({ type: 'CONTROLS_VISIBILITY_CHANGED', isVisible: false });
  dispatch({ type: 'VIDEO_CONFERENCE_E2EE_ENABLED', e2eeEnabled: true });
  dispatch({ type: 'RESET_CONFERENCE_CALL_STORES' });
  expect([
    ConferenceCall.isLoaded(),
    ConferenceCall.getSkippedJoin(),
    ConferenceCall.isControlsVisible(),
    ConferenceCall.isE2eeEnabled(),
  ]).toEqual([false, true, true, false]);
  // After a reset, asking for a field throws instead of giving undefined.
  expect(() => ConferenceCall.get('id')).toThrow('ConferenceCall#get called before store bootstraped');
});

it('knows when the breakout rooms close, also for a screen that loads later', () => {
  vi.useFakeTimers({ now: 100_000 });
  // Put on the clean-up list at once, so that the real clock comes back even if an expectation
  // fails.
  ends.push(() => vi.useRealTimers());
  push({ breakout_closes_in: 60 });
  expect(ConferenceCall.getRoomsCloseAt()).toBe(160_000);
  // told again on the way, which takes its time
  vi.setSystemTime(110_500);
  // This works out at 160,500, within the two seconds that count as the same moment.
  push({ breakout_closes_in: 50 });
  expect(ConferenceCall.getRoomsCloseAt()).toBe(160_000);
  push({ breakout_closes_in: null });
  expect(ConferenceCall.getRoomsCloseAt()).toBeUndefined();
});

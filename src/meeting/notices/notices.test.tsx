// @vitest-environment jsdom
import { act, cleanup, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { dispatch } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { sliceStore } from '@/core/slices';
import { MediaHelpers } from '@/media';
import { CallCard, cards, getOpenCard } from '@/meeting/cards';
import { activePoll } from '@/meeting/polls/live/activePoll';
import type { ConferenceCallRecord } from '@/meeting/state';
import { openMeeting, person, receive, update } from '@/meeting/state/testMeeting';
import { Organization } from '@/session/organization';
import { InEnglish } from '@/ui/text/InEnglish';
import { ToastContainer } from '@/ui/toast';
import { AloneNotice } from './AloneNotice';
import { banners } from './banners';
import { DialOutToasts } from './DialOutToasts';
import { FeatureBanner } from './FeatureBanner';
import { OthersVoice } from './OthersVoice';
import { TalkWhileMutedNotice } from './TalkWhileMutedNotice';
import { useModeNotices, useRoleNotices, useScreenNotices } from './useModeNotices';

beforeEach(() => {
  // The faked clock also moves on with real time; findByText and waitFor wait by timers and would
  // otherwise hang.
  vi.useFakeTimers({ shouldAdvanceTime: true });
  vi.spyOn(Organization, 'isWatchParty').mockReturnValue(false);
});
afterEach(() => {
  // Unmounts while the clock is still faked, so that the components clear their timers on the same
  // clock that set them.
  cleanup();
  vi.useRealTimers();
  // The spies sit on objects that all tests share, and would carry their answers into the next
  // test.
  vi.restoreAllMocks();
});

/**
 * The hooks draw nothing themselves; their toasts appear only where a ToastContainer is mounted.
 */
function News() {
  useModeNotices();
  useRoleNotices();
  useScreenNotices();
  return <ToastContainer />;
}
const changeMode = (conference_mode: ConferenceCallRecord['conference_mode']) =>
  act(() => dispatch({ type: 'RECEIVE_CONFERENCE_CALL', conferenceCall: { conference_mode } }));
/**
 * The query gives an empty list when there is no toast, so the same helper can prove silence.
 */
const alerts = () => screen.queryAllByRole('alert').map(({ textContent }) => textContent);

// Conversation mode is what the hook starts from, so entering it says nothing, while any other
// mode is told at the first render.
it('tells who comes into a mode with rules, and everybody of each change after that', async () => {
  openMeeting({ conference_mode: 'CONVERSATION_MODE' });
  receive(person(1, { role: 'moderator' }));
  const { unmount } = render(<News />, { wrapper: InEnglish });
  expect(alerts()).toEqual([]);
  changeMode('Q_AND_A_MODE');
  await screen.findByText('Anyone who unmutes may speak. Participants have been muted.');
  // Only the loss of the role is told here: the effect for the mode doesn't depend on the role, so
  // the mode isn't announced a second time.
  act(() => update({ id: 1, msg_type: 'partial', role: 'participant' }));
  await screen.findByText('You are no longer a moderator.');
  unmount();

  // A new mount starts with fresh refs, as if the viewer had just come in. The mode is unchanged,
  // yet it is told again, now in the words for a participant.
  render(<News />, { wrapper: InEnglish });
  await screen.findByText('Anyone who unmutes may speak. You have been muted.');
  changeMode('CONVERSATION_MODE');
  // Comes at once after the change to conversation mode, within the 2 s in which an unmuting
  // counts as meant for everybody.
  act(() => update({ id: 1, msg_type: 'partial', muted: 0 }));
  await screen.findByText('You have been unmuted. Everyone can be heard.');

  // muted by themselves, later opened by a host, alone or with all others
  act(() => update({ id: 1, msg_type: 'partial', muted: 1 }));
  // 3 s are more than those 2 s, so the next unmuting counts as one for the viewer alone.
  act(() => void vi.advanceTimersByTime(3_000));
  act(() => update({ id: 1, msg_type: 'partial', muted: 0 }));
  await screen.findByText('You have been unmuted. The others can hear you.');
});

it('tells whoever is alone whether the others come back', () => {
  openMeeting();
  vi.spyOn(Features, 'enabled').mockReturnValue(false);
  // The second person has left the call but has a twin in a breakout room, which is what tells
  // "will be back" from "nobody is here".
  receive(person(1), person(2, { viewing_call: false, on_call_status: 'left_call', twin_in_breakout: true }));
  render(<AloneNotice />, { wrapper: InEnglish });
  act(() => void vi.advanceTimersByTime(3_000));
  expect(screen.getByText('Everyone is in a breakout room')).toBeDefined();
  // Only the twin goes. The new text is looked for without waiting, so it has to follow from this
  // update itself.
  act(() => update({ id: 2, msg_type: 'partial', twin_in_breakout: false }));
  expect(screen.getByText('Nobody else is here')).toBeDefined();
});

it('tells whoever shares a screen who waits for it', async () => {
  openMeeting();
  receive(person(1), person(2, { name: 'Ben' }));
  render(<News />, { wrapper: InEnglish });
  // The name in the toast comes from the store by this id; the hook stays silent for a viewer
  // without a name and for the current one.
  act(() => dispatch({ type: 'CANNOT_SEE_CONTENT_FEED', participantId: 2 }));
  await screen.findByText("Ben doesn't see what you share yet");
});

it('offers whoever talks while muted the way to be heard, for a moment', () => {
  // Plays nothing, and counts how often the signal would have sounded.
  const signal = vi.spyOn(MediaHelpers, 'playSound').mockResolvedValue();
  openMeeting({ muted: true });
  receive(person(1, { muted: 2 }));
  render(<TalkWhileMutedNotice />, { wrapper: InEnglish });
  const talk = () => act(() => dispatch({ type: 'AUDIO_TALK_WHILE_MUTED' }));
  talk();
  expect(screen.getByRole('status').textContent).toContain('You are muted.');
  expect(screen.queryByRole('button', { name: /Unmute/ })).toBeNull();
  // Exactly the time that the notice is shown; a longer SHOWN_MS in the component makes this fail.
  act(() => void vi.advanceTimersByTime(7_000));
  expect(screen.queryByRole('status')).toBeNull();
  // Unmuted now, the same event must neither show the notice nor play the signal, so the count
  // stays at 1 from the first time.
  act(() => update({ id: 1, msg_type: 'partial', muted: 0 }));
  talk();
  expect(screen.queryByRole('status')).toBeNull();
  expect(signal).toHaveBeenCalledTimes(1);
});

it('tells those who lead how it goes with the telephones they call, but not what is over', async () => {
  openMeeting();
  // Builds a person who is only being telephoned. The id becomes the last digit of the number, so
  // it has to be a single digit.
  const called = (id: number, dialout_status: string, more = {}) =>
    ({
      ...person(id, { on_call_status: 'never_on_call' }),
      dialout_phone_number: `1202555014${id}`,
      dialout_country_code: 'us',
      dialout_status,
      ...more,
    }) as never;
  // One call was over before the toasts were mounted and the other isn't dialled yet, so neither
  // has anything to tell.
  receive(person(1, { role: 'moderator' }), called(2, 'cancelled'), called(3, 'new'));
  render(
    <>
      <DialOutToasts />
      <ToastContainer />
    </>,
    { wrapper: InEnglish },
  );
  expect(alerts()).toEqual([]);
  act(() => update({ id: 3, msg_type: 'partial', dialout_status: 'dialed' }));
  await screen.findByText(/Calling/);
  act(() => update(called(3, 'noanswer')));
  await screen.findByText(/No answer/);
  // A single toast is left: "No answer" has taken the place of "Calling" instead of standing
  // beside it.
  expect(alerts()).toHaveLength(1);

  // called again, whether the first call was over before or is still told of
  for (const id of [2, 3]) {
    // Each goes through 'new' before 'dialed' again, which makes it a second call and not a late
    // report of the first.
    act(() => update(called(id, 'new')));
    // The async form also lets promises settle between the timers.
    await act(() => vi.advanceTimersByTimeAsync(1_000));
    act(() => update(called(id, 'dialed')));
  }
  // Counts only the toasts with "Calling", one for each of the two numbers, whatever else is still
  // on its way out.
  await vi.waitFor(() => expect(alerts().filter((text) => text?.includes('Calling'))).toHaveLength(2));
});

it('says that a telephone call is over, and nothing of those that were over before the viewer led', async () => {
  openMeeting();
  const phone = (id: number, on_call_status: 'on_call' | 'left_call') =>
    person(id, {
      is_internet: false,
      viewing_call: false,
      on_call_status,
      dialout_status: 'answered',
      dialout_phone_number: `+120255501${id}`,
      dialout_country_code: 'us',
    });
  // The viewer doesn't lead yet: 42 is already over, and 43 ends before the role changes. Neither
  // may be told of later.
  receive(person(1), phone(42, 'left_call'), phone(43, 'on_call'));
  render(
    <>
      <DialOutToasts />
      <ToastContainer />
    </>,
    { wrapper: InEnglish },
  );
  act(() => update(phone(43, 'left_call')));
  act(() => update(person(1, { role: 'moderator' })));
  act(() => update(phone(44, 'on_call')));
  await screen.findByText(/Connected/);
  act(() => update(phone(44, 'left_call')));
  await screen.findByText(/Call ended/);
  // Just the toast of 44, whose "Connected" has become "Call ended".
  expect(alerts()).toHaveLength(1);
});

it('says who is here, comes, goes, raises a hand, and that it is recorded, all that happens together at once', () => {
  openMeeting();
  receive(
    person(1),
    person(2, { name: 'Ada', hand_raised: 1 }),
    person(3, { name: 'Nora' }),
    person(4, { name: 'Elias' }),
  );
  render(<OthersVoice />, { wrapper: InEnglish });
  const log = screen.getByRole('log');
  // Moves the clock on and gives back only the lines added meanwhile. It counts children, so it
  // relies on earlier lines staying in the log.
  const heardAfter = (ms: number) => {
    const before = log.childElementCount;
    act(() => void vi.advanceTimersByTime(ms));
    return [...log.children].slice(before).map(({ textContent }) => textContent);
  };
  const change = (id: number, fields: object) => ({ id, msg_type: 'partial' as const, ...fields });
  const gone = { on_call_status: 'left', viewing_call: false };
  // The first report names who is here, without the viewer. Ada's hand was up before and isn't
  // mentioned, since there are no earlier facts to compare it with.
  expect(heardAfter(1_500)).toEqual(['Ada, Nora, and Elias are here.']);

  act(() => update(change(3, { hand_raised: 2 }), change(4, { hand_raised: 3 })));
  expect(heardAfter(8_000)).toEqual(['Nora and Elias have raised their hands.']);

  const react = (participant_id: number, content: string) =>
    dispatch({
      type: 'RECEIVE_CHAT_MESSAGE',
      message: {
        id: participant_id,
        participant_id,
        content,
        chat_room_id: 5,
        timestamp: '2027-01-03T09:00:00Z',
      },
    });
  // Three messages in one act fall into one report, grouped by sign: two people share the thumb,
  // and the guitar stands alone.
  act(() => [react(3, '+👍'), react(4, '+👍'), react(2, '+🎸')]);
  expect(heardAfter(8_000)).toEqual(['Nora and Elias react: Thumbs up. Ada reacts: 🎸.']);

  // fifty come one after the other, one of them only for a moment
  const crowd = Array.from({ length: 50 }, (_, i) => person(10 + i));
  // 50 arrivals at 100 ms take 5 s and must still end in one report. Were some told earlier, the
  // number below would be smaller.
  for (const one of crowd) {
    act(() => update(one));
    act(() => void vi.advanceTimersByTime(100));
  }
  // Person 10 came and went between two reports and counts as never there: 50 less 1 gives 49. Ada
  // was known before, so her leaving is told.
  act(() => update(change(10, gone), change(2, gone)));
  const current_recordings = [{ id: 1, last_updated: 1, publishing_state: 'recording' as const }];
  const conferenceCall = { recording_status: 'recording' as const, current_recordings };
  act(() => dispatch({ type: 'RECEIVE_CONFERENCE_CALL', conferenceCall }));
  expect(heardAfter(8_000)).toEqual(['49 people have joined. Ada has left. This meeting is being recorded.']);
  // A minute without changes adds nothing, as reports come from differences and not from the time
  // that passes.
  expect(heardAfter(60_000)).toEqual([]);

  const poll = { id: 9, question: 'Now?', answers: [], active: true } as never;
  act(() => void sliceStore.dispatch(activePoll.addRecords([poll])));
  // The start of a poll isn't spoken here. This wait is still needed, for the end can be told only
  // if an earlier report has seen the poll.
  expect(heardAfter(8_000)).toEqual([]);
  act(() => void sliceStore.dispatch(activePoll.deleteRecord(poll)));
  expect(heardAfter(8_000)).toEqual(['The poll has ended.']);
});

it('opens one card at a time, and closes only the one that is meant', () => {
  const open = () => getOpenCard(sliceStore.getState());
  sliceStore.dispatch(cards.show(CallCard.CALL_CAPTION));
  sliceStore.dispatch(cards.show(CallCard.START_RECORDING));
  // The captions card has already given way to the recording card, so closing it must leave the
  // open one alone.
  sliceStore.dispatch(cards.close(CallCard.CALL_CAPTION));
  expect(open()).toBe(CallCard.START_RECORDING);
  // Goes through the core dispatcher and not the slice store, and yet has to close the card there.
  dispatch({ type: 'RESET_CONFERENCE_CALL_STORES' });
  expect(open()).toBeUndefined();
});

it('shows banners in turn, each in its place of the list', () => {
  openMeeting();
  receive(person(1));
  render(<FeatureBanner />, { wrapper: InEnglish });
  act(() => {
    // The first and the third have the same id: two banners remain, and the later record keeps the
    // place of the earlier.
    sliceStore.dispatch(banners.addWebinarPracticeModeBannerInitializing());
    sliceStore.dispatch(banners.addDocumentPresentationBanner());
    sliceStore.dispatch(banners.addWebinarPracticeModeBanner());
  });
  const shown = () => screen.queryByRole('button')?.textContent;
  expect(shown()).toBe('Start broadcasting');
  // After 5 s it is the next banner's turn; both are still in the list.
  act(() => void vi.advanceTimersByTime(5_000));
  expect(shown()).toBe('Stop presenting');
  // Opening a meeting again empties the slice, so no banner is carried over.
  act(() => openMeeting());
  expect(shown()).toBeUndefined();
});

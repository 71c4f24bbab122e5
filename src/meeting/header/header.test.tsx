// @vitest-environment jsdom
import { act, cleanup, render, renderHook, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { dispatch } from '@/core/dispatcher';
import { FeatureActions } from '@/core/features';
import { RequestHelper } from '@/core/requests';
import { MediaActions, MediaStreamStore, VideoStore } from '@/media';
import { type ConferenceCallRecord, ParticipantSection, ParticipantStore } from '@/meeting/state';
import { openMeeting, person, receive, update } from '@/meeting/state/testMeeting';
import { Organization } from '@/session/organization';
import { HiddenElementsContext } from '@/ui/contexts';
import { UI_MAP_IDS } from '@/ui/hideable';
import { InEnglish } from '@/ui/text/InEnglish';
import { CallHeader } from './CallHeader';
import { RecordingMark } from './CallInfoTimer';
import { CallTimerStore, Timer, useStartTime } from './CallTimer';
import { DoorMark, ModeMark, NoVideosMark } from './MeetingMarks';

// The void matters: Vitest takes a function that beforeEach returns for a cleanup and calls it
// after the test, and a spy is a function.
beforeEach(() => void vi.spyOn(Organization, 'isWatchParty').mockReturnValue(false));
// Unmounts first, so that no component is still on screen when the real methods come back.
afterEach(() => {
  cleanup();
  vi.restoreAllMocks();
});

/**
 * Used both for the words of the recording mark and for the header that is otherwise bare.
 */
const recording: ConferenceCallRecord = {
  recording_status: 'recording',
  current_recordings: [{ id: 1, last_updated: 1, publishing_state: 'recording' }],
  record_type: 'both',
};

// Each row gives a meeting, the viewer's role and the text of the three marks, joined without a
// space. A meeting both locked and secured says only that it is locked, because DoorMark asks for
// the lock first. The last row joins two marks: the failed recording, and the open mode, which
// ModeMark shows to moderators only. Its label counts here although it has the class for unseen
// text, since textContent knows nothing of styles.
it.each([
  [{ locked: true, secured: true }, 'participant', 'Locked'],
  [{ secured: true }, 'participant', 'Secure'],
  [{ conference_mode: 'CONVERSATION_MODE' }, 'participant', ''],
  [{ conference_mode: 'FOCUS_MODE' }, 'participant', 'Moderators may speak'],
  [recording, 'participant', 'Recording audio & video'],
  [{ recording_status: 'init_record_failed' }, 'participant', ''],
  [{ recording_status: 'init_record_failed' }, 'moderator', 'Unable to startEveryone may speak'],
] as const)('says of %j to a %s: "%s"', (meeting, role, text) => {
  openMeeting(meeting as ConferenceCallRecord);
  receive(person(1, { role }));
  const isModerator = role === 'moderator';
  const { container } = render(
    <>
      <RecordingMark isModerator={isModerator} />
      <DoorMark />
      <ModeMark isModerator={isModerator} />
    </>,
    { wrapper: InEnglish },
  );
  expect(container.textContent).toBe(text);
});

// Receives the same person twice, the second time as a moderator. The mark has to turn from a
// plain span into a button without being mounted again.
it('lets those who lead change what the marks say, and nobody else', () => {
  openMeeting({ locked: true });
  receive(person(1));
  render(<DoorMark />, { wrapper: InEnglish });
  expect(screen.queryByRole('button')).toBeNull();
  act(() => receive(person(1, { role: 'moderator' })));
  expect(screen.getByRole('button', { name: 'Locked' })).toBeDefined();
});

it('says that the pictures of the others are off, and brings them back', () => {
  openMeeting();
  receive(person(1));
  FeatureActions.enable('FEATURE_FLAG_VIDEO');
  vi.spyOn(VideoStore, 'isVideoReady').mockReturnValue(true);
  render(<NoVideosMark />, { wrapper: InEnglish });
  // Nothing shows yet: the mark appears only when the command reports the state off.
  expect(screen.queryByRole('button')).toBeNull();
  act(() => void MediaActions.allowIncomingVideo(false));
  act(() => screen.getByRole('button', { name: 'Incoming video disabled' }).click());
  // The press has to do both: allow the videos again in the store, and thereby take the mark away.
  expect([MediaStreamStore.isIncomingVideoAllowed(), screen.queryByRole('button')]).toEqual([true, null]);
});

// Time and number are switched off first, so that the mark has to show without them. It is absent
// at a count of 0 and comes with the first observer.
it('tells everybody that somebody listens unseen, in a bare room too, and no host that nobody is there', () => {
  openMeeting();
  receive(person(1, { role: 'organizer' }));
  render(<CallHeader isGalleryMode={false} />, { wrapper: InEnglish });
  act(() => FeatureActions.disable('FEATURE_FLAG_SHOW_TIMER'));
  act(() => FeatureActions.disable('FEATURE_FLAG_SHOW_PARTICIPANT_COUNT'));
  expect([screen.queryByText('Observers'), ParticipantStore.isCurrentAlone()]).toEqual([null, true]);
  act(() => receive(person(1, { role: 'organizer' }), person(2, { is_observer: true })));
  // The word and the number are siblings, so the parent reads as Observers followed directly by 1.
  expect(screen.getByText('Observers').parentElement?.textContent).toBe('Observers1');
  // An observer counts as company: the organizer is no longer alone, though nobody else has a
  // tile.
  expect(ParticipantStore.isCurrentAlone()).toBe(false);
});

// Switches the two features off one after the other. Without the timer alone more than one button
// is left; only without both are there none, and the recording mark still has to be there.
it('leaves the room bare where a site wants neither time nor number, but says that it is recorded', () => {
  openMeeting(recording);
  receive(person(1));
  render(<CallHeader isGalleryMode={false} />, { wrapper: InEnglish });
  // A function, because the buttons must be counted anew after each change.
  const buttons = () => screen.queryAllByRole('button').length;
  act(() => FeatureActions.disable('FEATURE_FLAG_SHOW_TIMER'));
  expect(buttons()).toBeGreaterThan(1);
  act(() => FeatureActions.disable('FEATURE_FLAG_SHOW_PARTICIPANT_COUNT'));
  expect(buttons()).toBe(0);
  expect(screen.getByText(/^Recording/)).toBeDefined();
});

// The organization begins with a logo and no icon, so the logo is the sign until an icon arrives
// and takes precedence. Then the call info is hidden by its id in the UI map.
it('shows the company’s own sign, and nothing of the call to people from whom a site hides it', () => {
  openMeeting({ subject: 'Plans' });
  receive(person(1));
  const organization = { id: 1, name: 'Northlight', has_icon: false, has_logo: true, logo: '/logo.png' };
  dispatch({ type: 'RECEIVE_ORGANIZATION', organization } as never);
  // Builds the same tree for any list of hidden elements, so that rerender changes the context and
  // keeps the header mounted.
  const header = (hiddenElements: number[]) => (
    <HiddenElementsContext value={{ hiddenElements, showUiMap: false }}>
      <CallHeader isGalleryMode={false} />
    </HiddenElementsContext>
  );
  const { rerender } = render(header([]), { wrapper: InEnglish });
  const sign = () => screen.getByRole('img', { name: 'Northlight' }).getAttribute('src');
  expect(sign()).toBe('/logo.png');
  act(() =>
    dispatch({ type: 'RECEIVE_ORGANIZATION', organization: { ...organization, icon: '/icon.png' } } as never),
  );
  expect(sign()).toBe('/icon.png');
  rerender(header([UI_MAP_IDS.HEADER_SECTION__CONTROL_SECTION__CALL_INFO]));
  // The banner itself stays, but without a button or a word in it.
  expect([screen.queryAllByRole('button'), screen.getByRole('banner').textContent]).toEqual([[], '']);
});

// Gallery mode stays false throughout. Thirty people make two pages, yet the page count appears
// only once participant 1 has a desktop track.
it('turns the pages of the gallery also for whoever looks at it because they share their screen', () => {
  openMeeting();
  receive(...Array.from({ length: 30 }, (_, index) => person(index + 1)));
  ParticipantSection.showPage();
  render(<CallHeader isGalleryMode={false} />, { wrapper: InEnglish });
  expect(screen.queryByText('Page 1 of 2')).toBeNull();
  // An empty object stands in for the stream, as jsdom has no MediaStream.
  const track = { stream: {} as MediaStream, videoType: 'desktop', ssrc: 1 } as const;
  act(() => dispatch({ type: 'RECEIVE_REMOTE_VIDEO_TRACK', payloads: [{ participantId: 1, track }] }));
  expect(screen.getByText('Page 1 of 2')).toBeDefined();
});

// Sends two requests for one call and answers them on either side of its end. The first has to set
// the time, the exit has to clear it, and the second must not bring it back.
it('forgets when a meeting began with its end, and hears no late answer', async () => {
  openMeeting();
  // Collects the resolve function of each request, so that the test decides when an answer comes.
  const answers: ((answer: unknown) => void)[] = [];
  vi.spyOn(RequestHelper, 'getJSON').mockImplementation(
    () => new Promise((resolve) => answers.push(resolve) as never),
  );
  // The 7 has to be the id of the opened meeting: getStartTime drops an answer that belongs to
  // another call.
  const [first, late] = [7, 7].map((conference_call_id) => Timer.getStartTime({ conference_call_id }));
  answers[0]?.({ start_time: '2027-01-01T12:00:00Z' });
  await first;
  expect(CallTimerStore.getStartTime()).toBe('2027-01-01T12:00:00Z');
  dispatch({ type: 'CONFERENCE_CALL_EXIT' });
  // By now the call has been left, so getStartTime finds no running call for this answer and
  // dispatches nothing.
  answers[1]?.({ start_time: '2027-01-01T12:00:00Z' });
  await late;
  expect(CallTimerStore.getStartTime()).toBeUndefined();
});

// The first request fails and all later ones succeed. The hook asks at once, and then every 20
// seconds while no time is known.
it('asks again for the time that a poor connection has lost, until it is known', async () => {
  // Has to come before the hook is rendered, or its interval would run on the real clock.
  vi.useFakeTimers();
  openMeeting();
  const ask = vi.spyOn(RequestHelper, 'getJSON').mockRejectedValueOnce(new TypeError('Failed to fetch'));
  ask.mockResolvedValue({ start_time: '2027-01-01T12:00:00Z' });
  renderHook(() => useStartTime(7, false, true));
  // After 10 seconds only the failed request has been made; the next is due at 20.
  await vi.advanceTimersByTimeAsync(10_000);
  expect(CallTimerStore.getStartTime()).toBeUndefined();
  await vi.advanceTimersByTimeAsync(60_000);
  // 70 seconds have passed. The request at 20 brought the time, and the ticks at 40 and 60 found
  // it known and asked nothing, which makes two calls.
  expect([CallTimerStore.getStartTime(), ask.mock.calls.length]).toEqual(['2027-01-01T12:00:00Z', 2]);
  vi.useRealTimers();
});

// The viewer is not in when the hook mounts, so the first question is answered with null: nobody
// has begun yet. Their own entry must lead to a second question at once.
it('counts from the moment at which the viewer themselves began the meeting', async () => {
  openMeeting();
  receive(person(1, { on_call_status: 'never_on_call', viewing_call: false }));
  const ask = vi.spyOn(RequestHelper, 'getJSON').mockResolvedValueOnce({ start_time: null });
  ask.mockResolvedValue({ start_time: '2027-01-01T12:00:00Z' });
  renderHook(() => useStartTime(7, false, true));
  // Lets the pending answer settle. A null start time is not dispatched, so the store stays empty.
  await act(async () => {});
  expect(CallTimerStore.getStartTime()).toBeUndefined();
  // isIn turns true while wasIn stays false, and that effect asks right away. The real clock runs
  // here, so the 20 second interval plays no part.
  await act(async () => update(person(1)));
  expect(CallTimerStore.getStartTime()).toBe('2027-01-01T12:00:00Z');
});

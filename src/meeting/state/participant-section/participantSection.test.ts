/*
 * Drives the section as the meeting does, by dispatched actions, and checks the answers of its
 * getters. The section is one shared object, so a meeting with viewer 5 is opened before each test
 * and the stores are reset after it. Time is faked: speaker events carry their own times, while
 * delays pass only when a test advances the timers. SpeakersBeside and createPages are also tested
 * directly, with made-up records and lists.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { type Action, dispatch } from '@/core/dispatcher';
import { ConferenceCall, type GalleryRequest, type ParticipantRecord } from '../index';
import { openMeeting, person, receive, update } from '../testMeeting';
import { createPages } from './createPages';
import { ParticipantSection } from './index';
import { SpeakersBeside } from './SpeakersBeside';

let now: number;
beforeEach(() => {
  // The clock has to be faked before now is read, so that both stand still together.
  vi.useFakeTimers();
  // Wider than NARROW_WIDTH, so a section begun at this width has three people beside the stage.
  vi.stubGlobal('innerWidth', 1280);
  now = Date.now();
  openMeeting({ participant: { participant_id: 5, token: 'key' } });
});
afterEach(() => {
  // The reset comes while the timers are still faked, because the waits it may have to end were
  // started on them.
  dispatch({ type: 'RESET_CONFERENCE_CALL_STORES' });
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const come = (...ids: number[]) => receive(...ids.map((id) => person(id, { muted: 0 })));
/**
 * Moves no clock: at is the time the event claims, and has to be later than that of the event
 * before to be heard.
 */
const speak = (participantId: number, at: number, fields: { sync_only?: boolean } = {}) =>
  dispatch({ type: 'RECEIVE_ACTIVE_SPEAKER', participantId, timeStamp: at, ...fields });
/**
 * The track has no getSourceName, so the section's own event for it names no source.
 */
const share = (type: 'RECEIVE_REMOTE_VIDEO_TRACK' | 'REMOTE_VIDEO_TRACK_STOPPED', participantId: number) =>
  dispatch({
    type,
    payloads: [
      { participantId, track: { stream: {} as MediaStream, videoType: 'desktop', ssrc: participantId } },
    ],
  } as Action<typeof type>);
const largeId = () => ParticipantSection.getLargeParticipant()?.id;
/**
 * Counts the CHANGE events sent while act runs; what a timer sends later is not heard.
 */
const changes = (act: () => void) => {
  const heard = vi.fn();
  const end = ParticipantSection.listen('CHANGE', heard);
  act();
  end();
  return heard.mock.calls.length;
};

describe('beside the stage', () => {
  it('stand people by id, the viewer last, and later comers after them', () => {
    come(7, 3, 5);
    update(person(4));
    // The order is 3, 7, 5 and then 4. With lastN 3, getLastN looks at four entries and drops
    // viewer 5, which leaves 3, 7 and 4.
    expect(ParticipantSection.getLastN()).toEqual([3, 7, 4]);
  });

  it('a speaker takes the place of who has been silent longest, unless that one is pinned', () => {
    come(1, 2, 3, 4, 6, 5);
    for (const [id, at] of [
      [1, 100],
      [3, 200],
      [2, 300],
    ] as const)
      speak(id, now + at);
    // 1, 2 and 3 were seated when they spoke, so nobody moved. 6 has no seat and takes that of 1,
    // last heard at 100.
    speak(6, now + 400);
    expect(ParticipantSection.getLastN()).toEqual([6, 2, 3]);
    dispatch({ type: 'PIN_PARTICIPANT', participantId: '3' });
    // Without the pin 3 would have to go, last heard at 200. The choice is between 6 at 400 and 2
    // at 300, so 2 makes room.
    speak(4, now + 500);
    expect(ParticipantSection.getLastN()).toEqual([6, 4, 3]);
    // The pin doesn't count here: all three seated ids are handed to unseatOne, and 3 has been
    // silent longest.
    dispatch({ type: 'DECREMENT_LAST_N' });
    expect(ParticipantSection.getLastN()).toEqual([6, 4]);
  });

  it('changes nobody for an old event, and begins anew with the next meeting', () => {
    come(1, 2, 5);
    speak(2, now + 10);
    // The time equals that of the last event, which is enough to be ignored.
    expect(changes(() => speak(1, now + 10))).toBe(0);
    openMeeting({ participant: { participant_id: 5 } });
    come(1, 2, 5);
    // This is earlier than the 10 heard before, and counts only because the last time went back to
    // 0 with the new meeting.
    speak(1, now + 5);
    expect(ParticipantSection.getRealtimeActiveSpeakerId()).toBe(1);
  });

  it('follows silently where nobody needs to draw', () => {
    come(1, 2, 3, 4, 5);
    // The seat changes without an event, and getLastN still sees it because it reads the state
    // itself.
    expect(changes(() => speak(4, now + 1, { sync_only: true }))).toBe(0);
    expect(ParticipantSection.getLastN()).toContain(4);
  });
});

describe('on the stage', () => {
  it('is who speaks for a while, and never the viewer while others are there', () => {
    come(1, 2, 3, 5);
    speak(2, now + 1);
    vi.advanceTimersByTime(1_500);
    expect(largeId()).toBe(2);
    speak(3, now + 2);
    // The viewer's own words don't restart the delay, so 3 reaches the stage 1,500 ms after they
    // spoke.
    speak(5, now + 3);
    vi.advanceTimersByTime(1_499);
    expect(largeId()).toBe(2);
    vi.advanceTimersByTime(1);
    expect(largeId()).toBe(3);
  });

  it('is the latest screen, before it a pin, before that the spotlight', () => {
    come(1, 2, 3, 4, 5);
    share('RECEIVE_REMOTE_VIDEO_TRACK', 2);
    share('RECEIVE_REMOTE_VIDEO_TRACK', 3);
    // With two screens shared, the last in the list of sharers wins.
    expect([largeId(), ParticipantSection.getPresenter()]).toEqual([3, 3]);
    share('REMOTE_VIDEO_TRACK_STOPPED', 3);
    expect(largeId()).toBe(2);
    dispatch({ type: 'PIN_PARTICIPANT', participantId: 4 });
    expect(largeId()).toBe(4);
    dispatch({
      type: 'RECEIVE_CONFERENCE_CALL',
      conferenceCall: { ...ConferenceCall.get(), spotlighted_participant_id: 1 },
    });
    expect(largeId()).toBe(1);
    update({ id: 1, msg_type: 'partial', on_call_status: 'left_call', viewing_call: false });
    // The spotlighted id has left the order, so the answer is undefined before any pin is looked
    // up.
    expect(ParticipantSection.getPinnedParticipantID()).toBeUndefined();
  });

  it('stays a screen that is still sent while the connection of whoever shares it is away', () => {
    come(1, 2, 5);
    share('RECEIVE_REMOTE_VIDEO_TRACK', 2);
    // The stage finds a screen through the list of sharers, not through the order, so leaving the
    // call doesn't take it away.
    update({ id: 2, msg_type: 'partial', on_call_status: 'left_call', viewing_call: false });
    expect(largeId(), 'while they are away').toBe(2);
    update({ id: 2, msg_type: 'partial', on_call_status: 'on_call', viewing_call: true });
    expect([largeId(), ParticipantSection.getPresenter()]).toEqual([2, 2]);
    dispatch({ type: 'UPDATE_PARTICIPANTS', participants: [] });
    share('REMOTE_VIDEO_TRACK_STOPPED', 2);
    expect(ParticipantSection.getPresenter()).toBeUndefined();
  });

  it('is a pinned person again once they have loaded their page anew', () => {
    come(1, 2, 3, 5);
    dispatch({ type: 'PIN_PARTICIPANT', participantId: 3 });
    update({ id: 3, msg_type: 'partial', on_call_status: 'left_call', viewing_call: false });
    // Nobody has spoken, so without the pinned 3 the stage falls to the first one beside it, which
    // is 1.
    expect([largeId(), ParticipantSection.getPinnedParticipantID()]).toEqual([1, undefined]);
    update({ id: 3, msg_type: 'partial', on_call_status: 'on_call', viewing_call: true });
    // The pin outlasts the absence and works again as soon as 3 is back.
    expect([largeId(), ParticipantSection.getPinnedParticipantID()]).toEqual([3, 3]);
    dispatch({ type: 'UNPIN_PARTICIPANT', participantId: 3 });
    expect(largeId()).toBe(1);
  });

  it('is in focus mode only who leads', () => {
    openMeeting({ conference_mode: 'FOCUS_MODE', participant: { participant_id: 5 } });
    receive(person(1), person(2, { role: 'moderator' }), person(5));
    speak(1, now + 1);
    vi.advanceTimersByTime(1_500);
    // 1 is the active speaker but no moderator. The search goes on to those beside the stage,
    // passes 1 again and stops at 2.
    expect(largeId()).toBe(2);
  });
});

describe('beside a presentation', () => {
  it('are those who speak, each in their place, or whoever presents', () => {
    come(1, 2, 3, 5);
    expect(ParticipantSection.getRecentSpeakers()).toEqual([]);
    share('RECEIVE_REMOTE_VIDEO_TRACK', 1);
    // With no speaker to show, the presenter fills the place.
    expect(ParticipantSection.getRecentSpeakers()).toEqual([1]);
    speak(2, now + 1);
    speak(3, now + 2);
    const shown = ParticipantSection.getRecentSpeakers();
    // The latest speakers are now 2 and 3, which reversed would give 3, 2; since both were shown
    // already, they keep their places.
    speak(2, now + 3);
    expect([shown, ParticipantSection.getRecentSpeakers()]).toEqual([
      [2, 3],
      [2, 3],
    ]);
  });

  it('stay 10 s after they muted themselves, and 60 s after they fell silent', () => {
    let time = 100_000;
    const spoke = {
      isOnCall: true,
      unmutedTimestamp: 1,
      activeSpeakerTimestamp: time,
      floorLostTimestamp: time,
    };
    const people: Record<number, object> = {
      1: { ...spoke },
      2: { ...spoke },
      3: { ...spoke, activeSpeaker: true },
    };
    const recheck = vi.fn();
    const beside = new SpeakersBeside(recheck, () => time);
    // 9 presents and is not among the speakers. The latest comes first in the list and last in the
    // answer, so 3, 2, 1 is shown as 1, 2, 3.
    const shown = () => beside.get(9, [3, 2, 1], 3, (id) => people[id] as ParticipantRecord);
    expect(shown()).toEqual([1, 2, 3]);
    people[1] = { ...spoke, isMuted: true, mutedTimestamp: time };
    // Replaces the 60 s check that the first look set for 1 by one of 10 s.
    beside.muted([1]);
    // Two clocks have to move together: the one handed to SpeakersBeside and the faked one that
    // runs its timers.
    const wait = (ms: number) => {
      time += ms;
      vi.advanceTimersByTime(ms);
      return [recheck.mock.calls.length, shown()];
    };
    expect(wait(9_999)).toEqual([0, [1, 2, 3]]);
    expect(wait(1)).toEqual([1, [2, 3]]);
    // 60 s have passed since the start, so the check for 2 fires and 2 drops out; 3 is still
    // speaking and needs no check.
    expect(wait(50_000)).toEqual([2, [3]]);
    beside.clear();
    // whoever speaks in between begins their minute anew, and is looked at again after it
    const speakAgain = () => {
      people[2] = { ...spoke, activeSpeakerTimestamp: time, floorLostTimestamp: time };
    };
    speakAgain();
    shown();
    wait(30_000);
    speakAgain();
    // The check set at the first look isn't moved by new words. It fires after 60 s, finds only 30
    // s of silence, and the next look sets another.
    expect(wait(30_000)).toEqual([3, [2, 3]]);
    expect(wait(60_000)).toEqual([4, [3]]);
    beside.clear();
  });
});

describe('the gallery', () => {
  const crowd = (count: number) => Array.from({ length: count }, (_, place) => place + 10);

  it('has pages of the size that was chosen, and hands out the same one until somebody moves', () => {
    come(5, ...crowd(20));
    dispatch({ type: 'SET_GALLERY_SIZE', maxTiles: 8 });
    dispatch({ type: 'SET_GALLERY_SIZE', maxTiles: 30 });
    expect(ParticipantSection.getGallerySize()).toBe(25);
    dispatch({ type: 'SET_GALLERY_SIZE', maxTiles: 9 });
    const first = ParticipantSection.getCurrentPageInfo({ appendSelf: true });
    // The 20 others and the viewer make three pages: eight with the viewer as ninth, then nine,
    // then three.
    expect([first.participants.length, first.participants.at(-1), first.tilesPerPage]).toEqual([9, 5, 9]);
    expect(ParticipantSection.getCurrentPageInfo({ appendSelf: true })).toBe(first);

    const turned = vi.fn();
    const end = ParticipantSection.listen('GALLERY_PAGE_CHANGED', turned);
    // Does what a screen does: asks for the page, reports it as drawn and asks again, which has to
    // give the very same object.
    const show = (request: GalleryRequest) => {
      const page = ParticipantSection.getCurrentPageInfo(request);
      ParticipantSection.showPage(request);
      expect(ParticipantSection.getCurrentPageInfo(request), 'nobody moves by being shown').toBe(page);
      return page;
    };
    vi.runAllTimers();
    expect([turned.mock.calls.length, ParticipantSection.getTotalPages()], 'by reading').toEqual([0, 0]);
    show({ appendSelf: true });
    show({ appendSelf: true });
    expect(turned, 'said once').toHaveBeenCalledTimes(1);
    // Of pages 0 to 2, -1 and 3 are refused, so only the turn to 2 sends the second event.
    for (const page of [-1, 3, 2]) dispatch({ type: 'GALLERY_GOTO_PAGE', page });
    end();
    expect([turned.mock.calls.length, ParticipantSection.getCurrentPage()]).toEqual([2, 2]);
    show({ pageSize: 5, appendSelf: true });
    expect(ParticipantSection.getCurrentPage(), 'around the stage').toBe(0);
    // showPage kept page 2 when the tiles around the stage took over, and the gallery goes on from
    // there.
    show({ appendSelf: true });
    expect(ParticipantSection.getCurrentPage(), 'back in the gallery').toBe(2);
    // Six others and the viewer remain, which is a single page, so page 2 is brought back to 0.
    update(...crowd(14).map((id) => person(id, { on_call_status: 'left_call', viewing_call: false })));
    expect(show({ appendSelf: true }).participants).toHaveLength(7);
    expect(ParticipantSection.getCurrentPage()).toBe(0);
  });

  // Seven people, 10 to 16, with four tiles a page; each row below replaces what it needs.
  const ask = { allIds: crowd(7), cachedFirstPage: [], recentSpeakerIds: [], tilesPerPage: 4 };
  // Nobody at all still gives one empty page, so a first page can be relied on. When 12 leaves 13,
  // 12, 10, the newcomer 11 takes the middle place and the others stay. When 16 speaks, 11 and 12
  // are equally silent; the later place gives way, so 12 moves to the second page, while 13 and 10
  // were already there.
  it.each([
    ['nobody', { allIds: [] }, [[]]],
    [
      'the same places when somebody leaves',
      { allIds: [10, 11, 13], cachedFirstPage: [13, 12, 10] },
      [[13, 11, 10]],
    ],
    [
      'the viewer at the end of the first page',
      { selfId: 12 },
      [
        [10, 11, 13, 12],
        [14, 15, 16],
      ],
    ],
    [
      'no viewer',
      { excludeSelfId: 12 },
      [
        [10, 11, 13, 14],
        [15, 16],
      ],
    ],
    [
      'a speaker in the place of who was silent longest',
      { cachedFirstPage: [10, 11, 12, 13], recentSpeakerIds: [16, 13, 10] },
      [
        [10, 11, 16, 13],
        [12, 14, 15],
      ],
    ],
    [
      'who comes after whom has left',
      { allIds: [10, 12, 13, 14, 15], cachedFirstPage: [10, 11, 12, 13] },
      [[10, 14, 12, 13], [15]],
    ],
  ])('shows %s', (_, request, pages) => expect(createPages({ ...ask, ...request })).toEqual(pages));
});

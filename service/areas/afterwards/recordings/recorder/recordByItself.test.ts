/*
 * Checks when a meeting starts its own recording and with what wish. The first two tests call
 * usualWish and isTimeToBegin directly. The other two give recordByItself a bare object as service
 * and then act around it: they call the listeners it has added for arrivals and new films, and the
 * whenFailed it has put on the recorder. Their fake timers move the clock and the pauses together
 * and are switched back at the end.
 */
import { expect, it, vi } from 'vitest';
import type { Service } from '../../../../ground/service';
import { comings } from '../../../calls/meetings/attendance';
import type { Meeting } from '../../../calls/meetings/Meeting';
import type { Participant } from '../../../calls/meetings/Participant';
import { type Film, recordingPieces } from '../recordingPieces';
import { isTimeToBegin, recordByItself, usualWish } from './recordByItself';

/**
 * The plan is given each time, so usualWish never looks for the organizer's account and empty data
 * will do.
 */
const wishFor = (plan: object, more: object = {}) =>
  usualWish({ data: {} as never }, { plan, is_webinar: false, breakout: undefined, ...more } as Meeting);

// Without auto_record_type the type is 'audio', except for a webinar: the last case names none and
// still gets 'both'.
it.each([
  ['a meeting left to its hosts', { auto_transcribe: true }, {}, undefined],
  [
    'a meeting that is only streamed',
    { auto_stream: true, auto_record_type: 'both' },
    {},
    { type: 'both', stream: true, streamOnly: true },
  ],
  [
    'a live stream that becomes an episode',
    { auto_stream: true, auto_record_type: 'both', publish_as_podcast: true },
    {},
    { type: 'both', stream: true, streamOnly: false },
  ],
  ['sound that nobody records', { auto_stream: true, auto_record_type: 'audio' }, {}, undefined],
  ['a meeting', { auto_record: true }, {}, { type: 'audio', stream: false, streamOnly: false }],
  ['a breakout room', { auto_record: true }, { breakout: {} }, undefined],
  ['a webinar that practises first', { auto_record: true }, { is_webinar: true }, undefined],
  [
    'a webinar that begins at once',
    { auto_stream: true },
    { is_webinar: true },
    { type: 'both', stream: true, streamOnly: true },
  ],
])('begins by itself as it was planned: %s', (_, plan, meeting, wish) => {
  if (wish) expect(wishFor(plan, meeting)).toMatchObject(wish);
  else expect(wishFor(plan, meeting)).toBeUndefined();
});

it('begins a meeting with two people, and a webinar with nobody but its host', () => {
  const begins = (is_webinar: boolean, ...roles: Participant['role'][]) =>
    isTimeToBegin(
      { is_webinar },
      roles.map((role) => ({ role }) as Participant),
    );
  expect([begins(false, 'participant'), begins(false, 'participant', 'participant')]).toEqual([false, true]);
  expect([begins(true, 'participant', 'participant'), begins(true, 'organizer')]).toEqual([false, true]);
});

it('takes nobody for a new meeting who comes back from its breakout rooms', () => {
  vi.useFakeTimers();
  const main = { id: 1, plan: { auto_record: true }, ended_at: null, participants: [] } as unknown as Meeting;
  const room = { id: 2, breakout: { primary_id: 1 }, participants: [] } as unknown as Meeting;
  const service = { cable: {}, data: { meetings: [main, room] }, onClose: () => {} } as unknown as Service;
  const startByItself = vi.fn();
  recordByItself(service, { startByItself, whenFailed: () => {} }, (_, wish) => wish);
  const host = { role: 'organizer', viewing_call: true } as Participant;
  // The people are set before the listeners run, as those count who is present from
  // meeting.participants.
  const go = (meeting: Meeting, what: 'in' | 'out') => {
    meeting.participants = what === 'in' ? [host] : [];
    for (const hear of comings.of(service)) hear(meeting, host, what);
  };
  go(main, 'in');
  // With the room, its coming and going set the main meeting's empty time anew, so the host is
  // back after 0 ms and recorded_itself stays. Without it 600,000 ms count, more than EMPTY_MS:
  // the flag is cleared and a second start follows.
  for (const where of [room, undefined]) {
    go(main, 'out');
    if (where) go(where, 'in');
    vi.advanceTimersByTime(600_000);
    if (where) go(where, 'out');
    go(main, 'in');
    // a host has ended the first one, and wants no other before the next meeting
    expect(startByItself).toHaveBeenCalledTimes(where ? 1 : 2);
  }
  vi.useRealTimers();
});

it('begins again after a failure, twice at most, and not where a host was faster', () => {
  vi.useFakeTimers();
  const service = { cable: {}, data: {}, onClose: () => {} } as unknown as Service;
  const films: Film[] = [];
  const prepare = (meeting: Meeting, wish: Film['wish']) => {
    const film = { id: films.length, meeting, wish, mimetype: '' };
    films.push(film);
    for (const { preparing } of recordingPieces.of(service)) preparing?.(film);
  };
  const recorder = { startByItself: prepare, whenFailed: (_: Film) => {} };
  const begin = recordByItself(service, recorder, (_, wish) => wish);
  const plan = { auto_record: true };
  const participants = [{ role: 'organizer', viewing_call: true }];
  const [one, other] = [1, 2].map((id) => ({ id, plan, participants, ended_at: null }) as unknown as Meeting);
  // After 1,000 ms the pause of 15,000 ms still runs, so no film may have been added yet.
  const fail = () => {
    recorder.whenFailed(films.at(-1)!);
    const before = films.length;
    vi.advanceTimersByTime(1_000);
    expect(films.length).toBe(before);
  };
  begin(one!);
  // Two failures are each followed by another film, which gives 2 and 3; the third meets the limit
  // of two repeats.
  for (const expected of [2, 3, 3]) {
    fail();
    vi.advanceTimersByTime(60_000);
    expect(films.length).toBe(expected);
  }

  begin(other!);
  fail();
  // A copied wish is another object, which unasked doesn't hold, so it counts as a host's own.
  // Preparing this fifth film ends the pause left by the fourth, and its failure starts no new
  // one.
  prepare(other!, { ...films[0]!.wish });
  fail();
  vi.advanceTimersByTime(60_000);
  expect(films.length).toBe(5);
  vi.useRealTimers();
});

/*
 * Drives the store of meetings, its channel and its request actions through real dispatches, and
 * replaces only the clock, the JSON requests and the error reporter. Meetings go in by `receive`
 * and are read back by `held`, so the expectations concern what a reader of the store gets. The
 * store outlives each test, which is why signing out afterwards matters. `CURRENT_MONTH` is a list
 * of its own beside month 0: the store announces it as -1, while the request for it carries month
 * 0.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { dispatch } from '@/core/dispatcher';
import { errorReporter } from '@/core/errors';
import { RequestHelper } from '@/core/requests';
import { Account } from '@/session/account';
import { CURRENT_MONTH, secondsUntilChange } from './normalizeMonth';
import { UpcomingConferenceActions } from './UpcomingConferenceActions';
import type { ReceivedUpcomingConference, UpcomingConferenceEntry } from './UpcomingConferenceEntry';
import { UpcomingConferencesChannel } from './UpcomingConferencesChannel';
import { UpcomingConferencesStore as store } from './UpcomingConferencesStore';

/**
 * Noon in local time, well inside a month: midnight is twelve hours away, and no test meets the
 * end of a month unless it sets the clock itself.
 */
const NOON = new Date(2027, 2, 10, 12);
/**
 * In seconds, like `starts_in`; timers need it times 1000.
 */
const HOUR = 3600;

/** A meeting that starts in `starts_in` seconds and lasts an hour. */
function meeting(id: number, starts_in: number, more: Partial<ReceivedUpcomingConference> = {}) {
  // Reads the faked clock, so a meeting has to be made inside a test, after `beforeEach` has set
  // the time.
  const start_time = new Date(Date.now() + starts_in * 1000).toISOString();
  const end_time = new Date(Date.now() + (starts_in + HOUR) * 1000).toISOString();
  return {
    id,
    master_id: id,
    recurring: '',
    access_code: String(id),
    participant: { start_time, call_organizer: true },
    start_time,
    end_time,
    starts_in,
    is_active: false,
    ...more,
  } as ReceivedUpcomingConference;
}
const receive = (upcomingConferences: ReceivedUpcomingConference[], monthIndex = CURRENT_MONTH) =>
  dispatch({ type: 'RECEIVE_UPCOMING_CONFERENCES', upcomingConferences, monthIndex });
/**
 * Shows id and state in one string: '4 now' is a meeting in progress, '4' one that isn't.
 */
const held = (monthIndex = CURRENT_MONTH) =>
  store.getConferencesForMonth(monthIndex).map(({ id, is_active }) => (is_active ? `${id} now` : `${id}`));

beforeEach(() => {
  vi.useFakeTimers({ now: NOON });
  dispatch({ type: 'RECEIVE_ACCOUNT', account: { id: 1, conference_code: '0012 3456 7890 1234 567' } });
});
// Signing out empties the store, which would otherwise carry its meetings into the next test.
afterEach(() => {
  dispatch({ type: 'ACCOUNT_SIGN_OUT' });
  vi.restoreAllMocks();
  vi.useRealTimers();
});

describe('a month of meetings', () => {
  it('holds no heads of series, and moves "in progress" on in a room that is used again', () => {
    // Meetings 3, 4 and 5 share one room. Number 3 began a minute ago, but 4 begins within a
    // minute, so 3 is dropped and 4 counts as in progress, although only 3 and 5 came in as
    // active. Number 5 loses the mark, and 6, in a room of its own, keeps it. Number 1 is the head
    // of the series, since its `master_id` is its own id.
    const busy = { access_code: '555' };
    receive([
      meeting(1, 600, { recurring: 'weekly' }),
      meeting(2, 600, { recurring: 'weekly', master_id: 1 }),
      meeting(3, -60, { ...busy, is_active: true }),
      meeting(4, 60, busy),
      meeting(5, 120, { ...busy, is_active: true }),
      meeting(6, -60, { is_active: true }),
    ]);
    expect(held()).toEqual(['2', '4 now', '5', '6 now']);
  });

  // The two codes differ in their last digit only and exceed what a number holds exactly: as
  // numbers both would become 12345678901234568. They have to be compared as text, without the
  // spaces of the account's code.
  it('tells other meetings from the own room by its code, however long and grouped that is', () => {
    receive([
      meeting(1, -60, { access_code: '0012345678901234567', is_active: true }),
      meeting(2, -60, { access_code: '0012345678901234568', is_active: true }),
    ]);
    expect(store.getActiveUniqueConferences().map(({ id }) => id)).toEqual([2]);
    expect(Account.getAccessCode()).toContain(' ');
  });

  it('loses what ended or was cancelled, but not what is in progress', () => {
    receive([
      meeting(1, 60),
      meeting(2, 60, { master_id: 9 }),
      meeting(3, -60, { master_id: 9, is_active: true }),
    ]);
    // Meeting 4 belongs to series 9 as well, but lies in another month, so the cancellation has to
    // reach every month held. Number 3 survives it because it is in progress.
    receive([meeting(4, 60, { master_id: 9 }), meeting(5, 60, { is_webinar: true, is_past: true })], 0);
    dispatch({ type: 'CANCEL_CONFERENCE', conferenceCallId: 9 });
    expect([held(), held(0)]).toEqual([['1', '3 now'], ['5']]);
    dispatch({ type: 'END_CONFERENCE', conferenceCallId: 3 });
    expect([held(), held(0)]).toEqual([['1'], []]);
  });
});

describe('the next look at the list', () => {
  // One second past midnight, so that the date has surely changed: 43201 seconds after noon.
  const midnight = 12 * HOUR + 1;
  // With 1200 seconds to go, the mark of 15 minutes is 1200 - 900 = 300 seconds away. With 600 to
  // go that mark has passed, so the end counts: 600 + 3600 = 4200. A meeting three days off comes
  // after midnight, and one that began two hours ago should have ended an hour ago.
  it.each([
    ['15 minutes before a meeting', [1200], 300],
    ['at the end of one that is about to start', [600], 600 + HOUR],
    ['at midnight, when another day is today', [3 * 24 * HOUR], midnight],
    ['at midnight, without any meeting', [], midnight],
    ['not for a meeting that should have ended', [-2 * HOUR], midnight],
  ])('comes %s', (_, starts, expected) => {
    const entries = starts.map((start) => ({ ...meeting(1, start), duration_ms: HOUR * 1000 }));
    expect(secondsUntilChange(entries as UpcomingConferenceEntry[])).toBe(expected);
  });

  it('is announced once, and not after signing out', () => {
    const announced = vi.fn();
    const stop = store.listen('UPCOMING_CONFERENCES_UDPATED', announced);
    // Receiving the same list twice must leave one pending look, not two; it falls due after 1200
    // - 900 = 300 seconds.
    receive([meeting(1, 1200)]);
    receive([meeting(1, 1200)]);
    vi.advanceTimersByTime(300_000);
    expect(announced.mock.calls).toEqual([[{ monthIdx: CURRENT_MONTH }]]);
    receive([meeting(1, 1200)]);
    dispatch({ type: 'ACCOUNT_SIGN_OUT' });
    // A whole day passes both the mark of the meeting and midnight, so a look that outlived the
    // sign-out would show up here.
    vi.advanceTimersByTime(24 * HOUR * 1000);
    expect([announced.mock.calls.length, store.getConferenceCount()]).toEqual([1, 0]);
    stop();
  });

  it('is at all months when another one begins', () => {
    vi.setSystemTime(new Date(2027, 2, 31, 23));
    const announced = vi.fn();
    const stop = store.listen('UPCOMING_CONFERENCES_UDPATED', announced);
    // Both months are empty, yet they count as held and are announced when April begins.
    receive([], 0);
    receive([]);
    vi.advanceTimersByTime((HOUR + 1) * 1000);
    expect(announced.mock.calls.map(([{ monthIdx }]) => monthIdx).sort()).toEqual([CURRENT_MONTH, 0]);
    stop();
  });
});

describe('asking for months', () => {
  // Resolvers by the number of the question, from 1, so that a test can answer out of order.
  const answers = new Map<number, (entries: ReceivedUpcomingConference[]) => void>();
  let asked: unknown[];
  beforeEach(() => {
    asked = [];
    vi.spyOn(RequestHelper, 'getJSON').mockImplementation(((_: string, { month }: { month: number }) => {
      asked.push(month);
      // The executor runs at once, after the push above, so the length is this question's own
      // number.
      return new Promise((resolve) => answers.set(asked.length, resolve));
    }) as never);
  });
  const { getWithDebounce } = UpcomingConferenceActions;

  it('asks once for each, and only what somebody still waits for', () => {
    const [page, other] = [getWithDebounce(CURRENT_MONTH, false), getWithDebounce(2, false)];
    // Joins the wait for the current month. `page` then takes only its own interest back, so this
    // month is still asked for, while month 2 has nobody left.
    getWithDebounce(CURRENT_MONTH, true);
    page();
    other();
    vi.advanceTimersByTime(1000);
    expect(asked).toEqual([0]);
  });

  it('drops an answer that a later question or a sign-out has overtaken', async () => {
    // The second passes within the loop, so these are two separate requests rather than one
    // debounced one.
    for (const _ of [1, 2]) {
      getWithDebounce(CURRENT_MONTH, true);
      vi.advanceTimersByTime(1000);
    }
    answers.get(2)?.([meeting(2, 60)]);
    // The asynchronous advance also lets the promise callbacks run, without which the answer
    // wouldn't have reached the store yet.
    await vi.advanceTimersByTimeAsync(1);
    answers.get(1)?.([meeting(1, 60)]);
    await vi.advanceTimersByTimeAsync(1);
    expect(held()).toEqual(['2']);
    getWithDebounce(CURRENT_MONTH, true);
    vi.advanceTimersByTime(1000);
    dispatch({ type: 'ACCOUNT_SIGN_OUT' });
    answers.get(3)?.([meeting(3, 60)]);
    await vi.advanceTimersByTimeAsync(1);
    expect(held()).toEqual([]);
  });

  it('announces every month that is held after the connection was lost, and in another time zone', () => {
    receive([]);
    receive([], 3);
    const announced = vi.fn();
    const stop = store.listen('UPCOMING_CONFERENCES_UDPATED', ({ monthIdx }) => announced(monthIdx));
    UpcomingConferencesChannel.emit('CHANNEL_RECONNECTED');
    expect(announced.mock.calls.flat().sort()).toEqual([-1, 3]);
    dispatch({ type: 'TIMEZONE_CHANGED' });
    expect(announced.mock.calls).toHaveLength(4);
    stop();
  });
});

it('says which operation failed', async () => {
  vi.spyOn(RequestHelper, 'deleteJSON').mockRejectedValue(new Error('gone'));
  vi.spyOn(errorReporter, 'sendError').mockReturnValue();
  // The id 9 is the `master_id` of a held meeting, not its own id, which makes the cancellation
  // one of a series.
  receive([meeting(2, 60, { master_id: 9 })]);
  const events: unknown[] = [];
  const stops = (['ERROR', 'CANCEL_CONFERENCE_SERIES_REQUEST_DONE'] as const).map((event) =>
    store.listen(event, (detail?: unknown) => events.push(event, detail)),
  );
  await UpcomingConferenceActions.cancelConference(9);
  // The failure is told before the end of the request, and `cancelConference` itself doesn't
  // reject.
  expect(events).toEqual([
    'ERROR',
    { operation: 'CANCEL_CONFERENCE_SERIES', conferenceCallId: 9 },
    'CANCEL_CONFERENCE_SERIES_REQUEST_DONE',
    undefined,
  ]);
  for (const stop of stops) stop();
});

import { occurrences } from '../../../../src/scheduling/recurrence/occurrences';
import { touch } from '../../../ground/Memory';
import type { Service } from '../../../ground/service';
import { type Meeting, newMeeting } from '../../calls/meetings/Meeting';
import type { Participant } from '../../calls/meetings/Participant';
import { pushList, pushMeeting } from '../../calls/meetings/pushes';
import type { Account } from '../../people/accounts/Account';
import { findAccount } from '../../people/accounts/rights';
import { invited, isGuest, isRegistered, organizing } from './guests';
import type { PlannedMeeting } from './isPlanned';
import type { Guest, Planned, Series } from './Series';

/** How far ahead the meetings of a series without an end are made, and how many of them at most. */
const AHEAD_MS = 400 * 24 * 3600_000;
const AHEAD_COUNT = 100;
/** The most guests in all of them together: where hundreds are invited, fewer are made at once. */
const AHEAD_SEATS = 6000;
const FEWEST_AHEAD = 12;

export const iso = (instant: number) => new Date(instant).toISOString();

export function makeMeeting(
  service: Service,
  account: Account,
  { plan, ...planned }: Planned,
  guests: readonly Guest[],
  start: number,
  minutes: number,
  id = service.newId(),
): PlannedMeeting {
  const meeting = newMeeting(account, {
    id,
    ...planned,
    plan: { ...plan },
    start_time: iso(start),
    end_time: iso(start + minutes * 60_000),
    participants: [organizing(service, account), ...guests.map((guest) => invited(service, guest))],
  });
  service.data.meetings.push(meeting);
  return meeting as PlannedMeeting;
}

type Pattern = Pick<Series, 'recurring_settings' | 'start_time' | 'minutes' | 'made_until' | 'cancelled'> & {
  meeting: Pick<Planned, 'plan'>;
};

/** When the meetings of a series begin that aren't made yet, nor past: `most` of them at most. */
export function missingStarts(series: Pattern, now: number, most = AHEAD_COUNT): number[] {
  const { recurring_settings, start_time, minutes, made_until, meeting } = series;
  const made = made_until ? Date.parse(made_until) : Number.NEGATIVE_INFINITY;
  const [until, from] = [now + AHEAD_MS, Math.max(made, now - minutes * 60_000)];
  const cancelled = new Set(series.cancelled?.map((start) => Date.parse(start)));
  const starts: number[] = [];
  for (const start of occurrences(
    recurring_settings,
    Date.parse(start_time),
    meeting.plan.time_zone,
    until,
    from,
  )) {
    if (starts.length >= most) break;
    if (start > made && start + minutes * 60_000 > now && !cancelled.has(start)) starts.push(start);
  }
  return starts;
}

export const seriesStart = ({ series_start, start_time }: Meeting) => Date.parse(series_start ?? start_time);

/**
 * Makes the meetings of a series that are still missing for the time ahead. Those that were `held` before go on in
 * them, with their ids and the seats of their visitors: links to them still lead somewhere. Gives those that don't.
 */
export function extendSeries(
  service: Service,
  series: Series,
  now = Date.now(),
  held: readonly PlannedMeeting[] = [],
): PlannedMeeting[] {
  const account = findAccount(service.data, series.organizer_id);
  if (!account) return [...held];
  const waiting = service.data.meetings.filter(
    ({ series_id, start_time }) => series_id === series.id && Date.parse(start_time) > now,
  );
  const seats = Math.floor(AHEAD_SEATS / (series.guests.length + 1));
  const most = Math.max(held.length, Math.min(AHEAD_COUNT, Math.max(FEWEST_AHEAD, seats)));
  const starts = missingStarts(series, now, most - waiting.length);
  const same = new Map(held.map((meeting) => [seriesStart(meeting), meeting]));
  const others = held.filter((meeting) => !starts.includes(seriesStart(meeting)));
  for (const start of starts) {
    const own = same.get(start);
    const before = own ?? others.shift();
    const occurrence = makeMeeting(
      service,
      account,
      series.meeting,
      series.guests,
      start,
      series.minutes,
      before?.id,
    );
    // Who comes at this very time was asked already.
    const hasStayed = own?.start_time === occurrence.start_time;
    const asked = hasStayed ? own.participants.filter(isGuest) : [];
    const answers = new Map(asked.map(({ contact_id, rsvp }) => [contact_id, rsvp]));
    for (const one of occurrence.participants.filter(isGuest))
      one.rsvp = answers.get(one.contact_id) ?? one.rsvp;
    if (hasStayed && own.plan.reminded) occurrence.plan.reminded = true;
    if (before) {
      occurrence.participants.push(...before.participants.filter(isRegistered));
      occurrence.plan.sequence = Math.max(occurrence.plan.sequence, before.plan.sequence + 1);
    }
    occurrence.series_id = series.id;
    occurrence.series_start = iso(start);
    touch(series).made_until = occurrence.series_start;
    if (before?.participants.some(hasOpened)) goOnIn(service, before, occurrence);
  }
  return others;
}

const hasOpened = ({ visit }: Participant) => visit > 0;

/** Whoever has opened a meeting, and may wait at its door, is in the same one when it is planned anew. */
function goOnIn(service: Service, held: PlannedMeeting, planned: PlannedMeeting): void {
  const { data } = service;
  const there = held.participants.filter(hasOpened);
  const participants = planned.participants.map((one) => {
    const { account_id, contact_id, email, role, rsvp, passcode } = one;
    const known = there.find((other) =>
      account_id === null
        ? contact_id !== undefined && other.contact_id === contact_id
        : other.account_id === account_id,
    );
    return known
      ? Object.assign(known, { email, role, rsvp, passcode, ...(contact_id && { contact_id }) })
      : one;
  });
  for (const one of there)
    if (!participants.includes(one))
      // whoever isn't invited any more doesn't lead it either
      participants.push(Object.assign(one, one.rsvp !== null && { rsvp: null, role: 'participant' }));
  Object.assign(held, planned, { participants, guests: held.guests });
  data.meetings = data.meetings.map((meeting) => (meeting === planned ? held : meeting));
  pushMeeting(service, held);
  pushList(service, held, there);
}

import { partition, uniq } from 'es-toolkit';
import { occurrences } from '../../../../src/scheduling/recurrence/occurrences';
import { touch } from '../../../ground/Memory';
import type { Service } from '../../../ground/service';
import { type Meeting, newMeeting } from '../../calls/meetings/Meeting';
import type { Participant } from '../../calls/meetings/Participant';
import { pushList, pushMeeting } from '../../calls/meetings/pushes';
import type { Account } from '../../people/accounts/Account';
import { findAccount } from '../../people/accounts/rights';
import { isDateId } from './dateId';
import { invited, isGuest, isRegistered, organizing, uninvite } from './guests';
import type { PlannedMeeting } from './isPlanned';
import type { Guest, Planned, Series } from './Series';

/** How many meetings of a series are made at once, and how far ahead at most. Those after them are dates until then. */
const AHEAD_COUNT = 12;
const AHEAD_MS = 400 * 24 * 3600_000;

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

type Pattern = Pick<
  Series,
  'recurring_settings' | 'start_time' | 'minutes' | 'made_until' | 'cancelled' | 'held'
> & {
  meeting: Pick<Planned, 'plan'>;
};

/** When the meetings of a series begin between two instants, but for those that were cancelled or held on another day. */
export function* startsBetween(series: Pattern, from: number, until: number): Generator<number> {
  const { recurring_settings, start_time, meeting, cancelled = [], held = [] } = series;
  const leftOut = new Set([...cancelled, ...held].map((start) => Date.parse(start)));
  const zone = meeting.plan.time_zone;
  for (const start of occurrences(recurring_settings, Date.parse(start_time), zone, until, from))
    if (start >= from && start <= until && !leftOut.has(start)) yield start;
}

/** When the meetings of a series begin that aren't made yet, nor past: `most` of them at most. */
export function missingStarts(series: Pattern, now: number, most = AHEAD_COUNT): number[] {
  const made = series.made_until ? Date.parse(series.made_until) : Number.NEGATIVE_INFINITY;
  const from = Math.max(made, now - series.minutes * 60_000) + 1;
  const starts: number[] = [];
  if (most > 0)
    for (const start of startsBetween(series, from, now + AHEAD_MS)) if (starts.push(start) >= most) break;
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
  const own = service.data.meetings.filter(({ series_id }) => series_id === series.id);
  const made = new Set(own.map(seriesStart));
  const isNext = ({ series_start = '', start_time }: Meeting) =>
    series_start <= series.made_until && Date.parse(start_time) > now;
  const missing = missingStarts(series, now, Math.max(held.length, AHEAD_COUNT) - own.filter(isNext).length);
  // One that somebody has opened long before its time has its date's id: it stays there, or goes.
  const opened = held.filter(({ id }) => isDateId(id)).map(seriesStart);
  const later = opened.filter((start) => [...startsBetween(series, start, start)].length > 0);
  const starts = uniq([...missing, ...later]).filter((start) => !made.has(start));
  const same = new Map(held.map((meeting) => [seriesStart(meeting), meeting]));
  const gone = held.filter((meeting) => !starts.includes(seriesStart(meeting)));
  const [left, others] = partition(gone, ({ id }) => isDateId(id));
  for (const start of starts) {
    const known = same.get(start);
    const before = known ?? others.shift();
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
    const hasStayed = known?.start_time === occurrence.start_time;
    const asked = hasStayed ? known.participants.filter(isGuest) : [];
    const answers = new Map(asked.map(({ contact_id, rsvp }) => [contact_id, rsvp]));
    for (const one of occurrence.participants.filter(isGuest))
      one.rsvp = answers.get(one.contact_id) ?? one.rsvp;
    if (hasStayed && known.plan.reminded) occurrence.plan.reminded = true;
    if (before) {
      occurrence.participants.push(...before.participants.filter(isRegistered));
      occurrence.plan.sequence = Math.max(occurrence.plan.sequence, before.plan.sequence + 1);
    }
    occurrence.series_id = series.id;
    occurrence.series_start = iso(start);
    if (before?.participants.some(hasOpened)) goOnIn(service, before, occurrence);
  }
  if (missing.length > 0) touch(series).made_until = iso(missing.at(-1)!);
  return [...left, ...others];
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
  for (const one of there) {
    if (participants.includes(one)) continue;
    if (one.rsvp !== null) uninvite(service, held, one);
    participants.push(one);
  }
  Object.assign(held, planned, { participants, guests: held.guests });
  data.meetings = data.meetings.map((meeting) => (meeting === planned ? held : meeting));
  pushMeeting(service, held);
  pushList(service, held, there);
}

import { type CalendarDate, fromAbsolute, parseDate, toCalendarDate, toZoned } from '@internationalized/date';
import { difference, isEqual, omit, pick, pickBy, sumBy } from 'es-toolkit';
import { FeatureType } from '../../../../src/core/constants/featureTypes';
import { type RsvpStatus, WaitingRoomStatus } from '../../../../src/core/constants/meetings';
import { touch } from '../../../ground/Memory';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { needsAdmission } from '../../calls/meetings/admission';
import { changeRole, hasBegun } from '../../calls/meetings/attendance';
import { isOver, type Meeting } from '../../calls/meetings/Meeting';
import { isModerator, type Participant } from '../../calls/meetings/Participant';
import { planChanges } from '../../calls/meetings/planChanges';
import { pushList, pushMeeting } from '../../calls/meetings/pushes';
import type { Account } from '../../people/accounts/Account';
import { takeMails } from '../../people/accounts/mailShare';
import { mayHave, notInPlan } from '../../people/features';
import { extendSeries, iso, makeMeeting, missingStarts, seriesStart, startsBetween } from './extendSeries';
import {
  asGuest,
  guestsOf,
  invited,
  invitedApart,
  isGuest,
  isRegistered,
  isSamePerson,
  uninvite,
} from './guests';
import { type Event, eventOf, eventOfSeries, mailEvent, type Occasion } from './invitations';
import { isPlanned, type PlannedMeeting } from './isPlanned';
import { plannedBy, type ScheduleRequest } from './request';
import { type Guest, type Planned, type Series, seriesOf } from './Series';

const minutesOf = ({ conference }: ScheduleRequest) => {
  const minutes = Math.round((Date.parse(conference.end_time) - Date.parse(conference.start_time)) / 60_000);
  if (minutes < 1 || minutes > 24 * 60)
    throw new Refusal(422, { end_time: ['A meeting can’t have this duration.'] });
  return minutes;
};

function newSeries(
  service: Service,
  account: Account,
  request: ScheduleRequest,
  meeting: Planned,
  guests: Guest[],
): Series {
  const series: Series = {
    id: service.newId(),
    organizer_id: account.id,
    recurring_settings: request.schedule,
    start_time: request.conference.start_time,
    minutes: minutesOf(request),
    meeting,
    guests,
    made_until: '',
  };
  service.data.series.push(series);
  return series;
}

const mailAll = (service: Service, event: Event, to: readonly Mailed[], occasion: Occasion) => {
  for (const one of to) mailEvent(service, event, one, occasion);
};
type Mailed = Parameters<typeof mailEvent>[2];
const mailVisitors = (service: Service, meeting: PlannedMeeting, occasion: Occasion) =>
  mailAll(service, eventOf(meeting), meeting.participants.filter(isRegistered), occasion);

const visitorsOf = ({ participants }: Meeting) => participants.filter(isRegistered).length;

const MINUTE_MS = 60_000;
const hasPassed = (start: number) => start < Date.now() - MINUTE_MS;
const refusePast = () => new Refusal(422, { start_time: ['This time has passed.'] });

/** Plans a new meeting, or a series of them, and invites its guests. `writer` answers for the mails. */
export function planMeeting(service: Service, account: Account, request: ScheduleRequest, writer = account) {
  if (request.conference.webinar && !mayHave(service, account, FeatureType.WEBINAR)) throw notInPlan();
  const planned = plannedBy(service, account, request);
  const guests = guestsOf(service, account, planned, request);
  const start = Date.parse(request.conference.start_time);
  if (hasPassed(start)) throw refusePast();
  const minutes = minutesOf(request);
  takeMails(service, writer, guests.length);
  if (request.schedule.type === 'once') {
    const meeting = makeMeeting(service, account, planned, guests, start, minutes);
    mailAll(service, eventOf(meeting), guests, 'invitation');
    return meeting;
  }
  const series = newSeries(service, account, request, planned, guests);
  extendSeries(service, series);
  mailAll(service, eventOfSeries(service.data, series), guests, 'invitation');
  return nextOf(service, series);
}

interface Change {
  added: Guest[];
  removed: Mailed[];
  kept: Mailed[];
  /** Whether those who stay hear of it too. */
  tellsAll: boolean;
}

/** Who was on the list and isn't any more, who stays, and who comes new. */
function changeOf(
  held: readonly (Mailed & { contact_id?: number; person_id?: number | undefined })[],
  wanted: Guest[],
  request: ScheduleRequest,
): Change {
  const gone = new Set<number | undefined>(request.remove_people);
  // Colleagues have the same id everywhere.
  const idOf = ({ contact_id, person_id }: (typeof held)[number]) => contact_id ?? person_id;
  const known = new Set(held.map(idOf));
  const removed = held.filter((one) => gone.has(idOf(one)));
  const kept = held.filter((one) => !removed.includes(one));
  return {
    added: wanted.filter(
      (one) => !known.has(one.contact_id) && !kept.some((other) => isSamePerson(one, other)),
    ),
    removed,
    kept,
    tellsAll: isAnother(request) || request.email_updates_to_all === 'true',
  };
}

/**
 * The contact as they are now, where the organizer has corrected their address since they were invited. Their passcode
 * is a new one: somebody else has read the mail with the old one.
 */
function correctedIn(wanted: readonly Guest[], { contact_id, account_id, email }: Held): Guest | undefined {
  const now = wanted.find((one) => one.contact_id === contact_id);
  return now?.email && account_id === null && now.email !== email ? now : undefined;
}
type Held = Mailed & { contact_id?: number };

function correctAddresses<One extends Held>(held: readonly One[], wanted: readonly Guest[]): One[] {
  return held.filter((one) => {
    const now = correctedIn(wanted, one);
    if (now) Object.assign(one, pick(now, ['name', 'email', 'account_id', 'passcode']));
    return now !== undefined;
  });
}

/** Takes the mails that a change means from the share of whoever makes it, before anything is different. */
function takeMailsFor(
  service: Service,
  writer: Account,
  { added, kept, tellsAll }: Change,
  wanted: readonly Guest[],
  visitors: number,
): void {
  const corrected = kept.filter((one) => correctedIn(wanted, one));
  takeMails(service, writer, added.length + corrected.length);
  takeMails(service, writer, visitors + (tellsAll ? kept.length : 0), 'changes');
}

function mailChange(
  service: Service,
  event: Event,
  { added, removed, kept, tellsAll }: Change,
  corrected: readonly Mailed[],
) {
  mailAll(service, event, removed, 'withdrawal');
  mailAll(service, event, [...added, ...corrected], 'invitation');
  if (tellsAll) mailAll(service, event, difference(kept, corrected), 'change');
}

/** A yes was meant for the time that was asked for. */
function askAnew(guests: readonly { rsvp?: RsvpStatus | null | undefined }[]) {
  for (const one of guests) if (one.rsvp) one.rsvp = 'invited';
}

/** Whether more is different than who comes. */
const isAnother = ({ details_changed }: ScheduleRequest) => details_changed !== 'false';

function changeGuests(service: Service, meeting: Meeting, { added, removed }: Change, wanted: Guest[]) {
  const roles = new Map(wanted.map(({ contact_id, role }) => [contact_id, role]));
  // Whoever has come already stays on the list, uninvited: they may be in there, and have to be seen.
  const staying = meeting.participants.filter((one) => !removed.includes(one) || one.visit > 0);
  for (const one of staying) if (removed.includes(one)) uninvite(service, meeting, one);
  const again: Participant[] = [];
  const newcomers = added.filter(({ account_id, contact_id, passcode }) => {
    const there = staying.find((one) => account_id !== null && one.account_id === account_id);
    if (there) again.push(Object.assign(there, { rsvp: 'invited', contact_id, passcode } as const));
    return !there;
  });
  meeting.participants = [...staying, ...newcomers.map((guest) => invited(service, guest))];
  for (const one of meeting.participants) {
    const role = roles.get(one.contact_id ?? one.person_id) ?? one.role;
    if (one.role !== 'organizer' && role !== one.role) changeRole(service, meeting, one, role);
    // whoever is invited once more doesn't wait as the stranger that they were in between
    const isExpected = isModerator(one) || !needsAdmission(meeting, one);
    if (isExpected && one.waiting_room_status === WaitingRoomStatus.WAITING && again.includes(one))
      one.waiting_room_status = null;
  }
}

/** Changes one meeting; of a series, this one alone. */
export function changePlanned(
  service: Service,
  account: Account,
  meeting: PlannedMeeting,
  request: ScheduleRequest,
  writer = account,
) {
  if (isOver(meeting)) throw new Refusal(409, 'This meeting is over.');
  // A meeting that has begun ends with those who are there, whatever time it is given.
  if (meeting.personal || meeting.unplanned) throw new Refusal(409, 'This meeting has begun.');
  const planned = plannedBy(service, account, request, meeting);
  const held = meeting.participants.filter(isGuest);
  const guests = guestsOf(service, account, planned, request, held);
  const change = changeOf(held, guests, request);
  const start = Date.parse(request.conference.start_time);
  const hasMoved = Date.parse(meeting.start_time) !== start;
  if (hasMoved && hasPassed(start)) throw refusePast();
  const isAtOtherTime = Math.abs(Date.parse(meeting.start_time) - start) >= MINUTE_MS;
  change.tellsAll ||= isAtOtherTime;
  const minutes = minutesOf(request);
  takeMailsFor(service, writer, change, guests, isAnother(request) ? visitorsOf(meeting) : 0);
  if (isAtOtherTime) askAnew(held);
  Object.assign(touch(meeting), planned, {
    start_time: request.conference.start_time,
    end_time: iso(start + minutes * 60_000),
    // the request brings the host's usual one, and the moderators may have chosen another by now
    ...(meeting.started_at && { entry_chime: meeting.entry_chime }),
    plan: { ...planned.plan, ...(!hasMoved && meeting.plan.reminded && { reminded: true }) },
  });
  const corrected = correctAddresses(held, guests);
  changeGuests(service, meeting, change, guests);
  pushMeeting(service, meeting);
  pushList(service, meeting, meeting.participants);
  for (const follow of planChanges.of(service)) follow(meeting);
  if (isAnother(request)) mailVisitors(service, meeting, 'change');
  if (request.schedule.type === 'recurring' && meeting.series_id === undefined) {
    const people = meeting.participants.filter(isGuest).map(asGuest);
    const series = newSeries(service, account, request, planned, people);
    // The meeting itself becomes the first one.
    Object.assign(meeting, { series_id: series.id, series_start: meeting.start_time });
    series.made_until = meeting.start_time;
    extendSeries(service, series);
    mailChange(service, eventOfSeries(service.data, series), { ...change, tellsAll: true }, corrected);
    return { meeting, updatesSent: true };
  }
  mailChange(service, eventOf(meeting), change, corrected);
  return { meeting, updatesSent: change.tellsAll };
}

/** Meetings of a series that nobody has been in, and that aren't over. */
const waitingOf = (service: Service, { id }: Series, now = Date.now()) =>
  service.data.meetings
    .filter(
      (meeting): meeting is PlannedMeeting =>
        isPlanned(meeting) &&
        meeting.series_id === id &&
        !hasBegun(service, meeting, now) &&
        !isOver(meeting) &&
        Date.parse(meeting.end_time ?? meeting.start_time) > now,
    )
    .sort((a, b) => a.start_time.localeCompare(b.start_time));

const nextOf = (service: Service, series: Series) => {
  const [next] = waitingOf(service, series);
  if (!next) throw new Refusal(422, { schedule: ['This series has no upcoming meetings.'] });
  return next;
};

/** No series began before that: nobody counts its days from the Middle Ages. */
const OLDEST_MS = 10 * 366 * 24 * 3600_000;

/** The fields that are different now. */
const changedIn = <T extends object>(before: T, now: T) =>
  pickBy(now, (value, key) => !isEqual(value, before[key as keyof T])) as Partial<T>;

/** When a series has meetings on one day ("2027-03-04") of its own calendar. */
function startsOn(series: Parameters<typeof startsBetween>[0], day: string): number[] {
  const date = parseDate(day);
  const midnightOf = (one: CalendarDate) => toZoned(one, series.meeting.plan.time_zone).toDate().getTime();
  return [...startsBetween(series, midnightOf(date), midnightOf(date.add({ days: 1 })) - 1)];
}

/** What guests of a series have said yes to, however often it comes. */
const timesOf = ({ recurring_settings, start_time }: Pick<Series, 'recurring_settings' | 'start_time'>) => ({
  start_time,
  ...omit(recurring_settings, ['ending']),
});

/**
 * Changes a series. Where more is different than its guests, its meetings to come are made anew, and lose what was
 * changed in one of them.
 */
export function changeSeries(
  service: Service,
  account: Account,
  series: Series,
  request: ScheduleRequest,
  writer = account,
) {
  if (request.schedule.type === 'once')
    throw new Refusal(422, 'A recurring meeting can’t become a single one.');
  const { start_time } = request.conference;
  if (Date.parse(start_time) < Date.now() - OLDEST_MS) throw refusePast();
  const planned = plannedBy(service, account, request, series.meeting);
  const pattern = { recurring_settings: request.schedule, start_time, minutes: minutesOf(request) };
  const waiting = waitingOf(service, series);
  const gone = new Set<Meeting>(waiting);
  const begun = service.data.meetings.filter((one) => one.series_id === series.id && !gone.has(one));
  // Whatever has begun stays as it was, and its day has no other: it may have been a later one's, moved forward.
  const now = Date.now();
  // Nor does a day that was cancelled come back.
  const dayIn = (timeZone: string) => (start: number) =>
    toCalendarDate(fromAbsolute(start, timeZone)).toString();
  const { held: heldBefore = [], cancelled: cancelledBefore = [] } = series;
  const days = new Set(
    [...begun.map(seriesStart), ...[...heldBefore, ...cancelledBefore].map((start) => Date.parse(start))].map(
      dayIn(series.meeting.plan.time_zone),
    ),
  );
  const made = Math.max(...begun.map(seriesStart).filter((start) => start <= now));
  const made_until = Number.isFinite(made) ? iso(made) : '';
  const next = { ...pattern, made_until, meeting: planned };
  const cancelled = [...days].flatMap((day) =>
    startsOn(next, day)
      .filter((start) => start > now)
      .map(iso),
  );
  // On another clock the same hour is another one for part of the year.
  const hasOtherClock = planned.plan.time_zone !== series.meeting.plan.time_zone;
  const isSame =
    !isAnother(request) &&
    !hasOtherClock &&
    waiting.length > 0 &&
    isEqual(pattern, pick(series, ['recurring_settings', 'start_time', 'minutes']));
  if (!isSame && !missingStarts({ ...next, cancelled }, now, 1).length)
    throw new Refusal(422, { schedule: ['This series has no upcoming meetings.'] });

  const { guests: held, meeting: before } = series;
  const wanted = guestsOf(service, account, planned, request, held);
  const change = changeOf(held, wanted, request);
  const hasMoved = hasOtherClock || !isEqual(timesOf(pattern), timesOf(series));
  change.tellsAll ||= hasMoved;
  takeMailsFor(service, writer, change, wanted, isSame ? 0 : sumBy(waiting, visitorsOf));
  if (hasMoved) askAnew(held);
  const roles = new Map(wanted.map(({ contact_id, role }) => [contact_id, role]));
  const kept = held.filter((one) => !change.removed.includes(one));
  const corrected = correctAddresses(kept, wanted);
  Object.assign(touch(series), pattern, {
    meeting: planned,
    guests: [
      ...kept.map((one) => ({ ...one, role: roles.get(one.contact_id) ?? one.role })),
      ...change.added,
    ],
  } satisfies Partial<Series>);
  if (isSame)
    for (const meeting of waiting) {
      // what was set for this one alone stays
      const plan = { ...meeting.plan, ...changedIn(before.plan, planned.plan) };
      plan.sequence = Math.max(planned.plan.sequence, meeting.plan.sequence + 1);
      Object.assign(touch(meeting), changedIn(before, planned), { plan });
      // and whoever was uninvited from this one alone isn't invited anew
      const own = changeOf(meeting.participants.filter(isGuest), change.added, request);
      correctAddresses(meeting.participants.filter(isGuest), wanted);
      changeGuests(service, meeting, own, wanted);
    }
  else {
    service.data.meetings = service.data.meetings.filter((meeting) => !gone.has(meeting));
    Object.assign(series, { made_until, cancelled });
    for (const meeting of waiting) callOffApart(service, meeting, [...held, ...series.guests]);
    const left = extendSeries(service, series, now, waiting);
    for (const meeting of waitingOf(service, series)) mailVisitors(service, meeting, 'change');
    for (const meeting of left) callOff(service, meeting);
  }
  mailChange(service, eventOfSeries(service.data, series), change, corrected);
  return { meeting: nextOf(service, series), updatesSent: change.tellsAll };
}

/** Whoever waits there learns it at once, and visitors by mail. */
function callOff(service: Service, meeting: Meeting): void {
  meeting.ended_at = new Date().toISOString();
  pushMeeting(service, meeting);
  if (!isPlanned(meeting)) return;
  meeting.plan.sequence += 1;
  mailVisitors(service, meeting, 'cancellation');
}

/** Whoever was invited to this meeting of a series alone hears that it is off, or goes on without them. */
function callOffApart(service: Service, meeting: Meeting, guests: readonly Guest[]): void {
  if (!isPlanned(meeting)) return;
  meeting.plan.sequence += 1;
  mailAll(service, eventOf(meeting), invitedApart(meeting, guests), 'cancellation');
}

/** Takes a planned meeting, or a whole series, off everybody's calendar. */
export function cancelPlanned(service: Service, target: Meeting | Series): void {
  const { data } = service;
  const isSeries = 'recurring_settings' in target;
  const meetings = isSeries ? waitingOf(service, target) : [target];
  data.meetings = data.meetings.filter((meeting) => !meetings.includes(meeting));
  for (const meeting of meetings) callOff(service, meeting);
  if (isSeries) {
    target.meeting.plan.sequence += 1;
    // A series whose meetings are all over is off nobody's calendar.
    if (meetings.length > 0)
      mailAll(service, { ...eventOfSeries(data, target), isOff: true }, target.guests, 'cancellation');
    for (const meeting of meetings) callOffApart(service, meeting, target.guests);
    data.series = data.series.filter((one) => one !== target);
  } else if (isPlanned(target)) {
    const series = touch(seriesOf(data, target));
    if (series && target.series_start) series.cancelled = [...(series.cancelled ?? []), target.series_start];
    mailAll(service, eventOf(target), target.participants.filter(isGuest), 'cancellation');
  }
}

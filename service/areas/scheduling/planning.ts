/*
 * Plans meetings and series of meetings, changes them and cancels them, and mails the people
 * concerned. A request becomes a Planned through plannedBy and a guest list through guestsOf, and
 * makeMeeting turns the two into a stored meeting. A series is a template kept in data.series:
 * extendSeries makes dated meetings from it and notes in made_until how far it has come. Changes
 * compare the guests held with those wanted, store the result, and then mail cancellations,
 * invitations and change notices. The stored lists are altered in place or replaced, so whatever
 * depends on the old state has to be read first.
 */
import { randomInt } from 'node:crypto';
import { AdditionalSecurityType } from '../../../src/core/constants/meetings';
import { occurrences } from '../../../src/scheduling/recurrence/occurrences';
import { touch } from '../../ground/Memory';
import { Refusal } from '../../ground/Refusal';
import type { Service } from '../../ground/service';
import type { Account } from '../accounts/Account';
import { findByEmail } from '../accounts/findByEmail';
import { findAccount } from '../accounts/rights';
import { findContact } from '../meetings/invite';
import { isOver, type Meeting, newMeeting } from '../meetings/Meeting';
import { newParticipant, type Participant } from '../meetings/Participant';
import { pushList, pushMeeting } from '../meetings/pushes';
import { type Event, eventOf, eventOfSeries, mailEvent, type Occasion } from './invitations';
import { planChanges } from './planChanges';
import { plannedBy, type ScheduleRequest } from './request';
import type { Guest, Planned, Series } from './Series';

/**
 * Optional, because a participant may have come without an invitation from the address book. Code
 * that matches people falls back to person_id then.
 */
declare module '../meetings/Participant' {
  interface Participant {
    /** Whom the organizer invited, by the id in their address book. */
    contact_id?: number;
  }
}

/**
 * A meeting known to have a plan, so that its sequence and time zone can be read without checks.
 */
type PlannedMeeting = Meeting & Planned;
/**
 * Takes undefined too, so nextOf can pass on the first entry of a list that may be empty.
 */
export const isPlanned = (meeting: Meeting | undefined): meeting is PlannedMeeting =>
  meeting?.plan !== undefined;

/** A series without an end has its next meetings made so far ahead, and so many of them at most. */
const AHEAD_MS = 400 * 24 * 3600_000;
/**
 * A daily series stops at this count long before the 400 days are over, while a weekly one reaches
 * the 400 days first, after about 57 meetings.
 */
const AHEAD_COUNT = 100;

/**
 * The upper bound of randomInt is exclusive, so the result runs from 10000000 to 99999999: eight
 * digits, and no leading zero that could get lost.
 */
const newPasscode = () => String(randomInt(10_000_000, 100_000_000));

/** Contacts of the organizer as guests; whoever has an account finds the meeting on their own list. */
function guestsOf(service: Service, account: Account, planned: Planned, request: ScheduleRequest): Guest[] {
  // The contact ids may repeat, so a Set keeps one guest for each. Contacts that aren't found are
  // dropped without an error.
  const { participants, participantsToBeModerator: moderators } = request.conference;
  return [...new Set(participants)].flatMap((contact_id) => {
    // The account is looked for in three steps: the one linked to the contact, then one with the
    // same email in the organizer's organization, then the first one with that email.
    const found = findContact(service, account.id, contact_id);
    if (!found) return [];
    const { name, email = null } = found;
    const accounts = email ? findByEmail(service.data, email) : [];
    const own =
      findAccount(service.data, found.account_id) ??
      accounts.find(({ organization_id }) => organization_id === account.organization_id) ??
      accounts[0];
    // Organizers come anyway, also those who typed their own address.
    if (own?.id === account.id) return [];
    // Moderating takes an account: a contact without one stays a participant even when the request
    // lists them as moderator.
    const isModerator = own !== undefined && moderators.includes(contact_id);
    const needsPasscode = planned.additional_security_type === AdditionalSecurityType.UNIQUE_PASSCODES;
    return {
      contact_id,
      name,
      email,
      person_id: own?.person.id ?? found.person_id,
      account_id: own?.id ?? null,
      role: isModerator ? 'moderator' : 'participant',
      passcode: needsPasscode ? newPasscode() : null,
    };
  });
}

/**
 * The spread comes last and brings contact_id, account_id, role and passcode along. Someone
 * without a person_id gets a fresh id each time a participant is made from the guest.
 */
const invited = ({ newId }: Service, { person_id, ...guest }: Guest): Participant =>
  newParticipant({ id: newId(), person_id: person_id ?? newId(), rsvp: 'invited', ...guest });

const organizing = ({ newId }: Service, { id, person }: Account): Participant =>
  newParticipant({
    id: newId(),
    account_id: id,
    person_id: person.id,
    name: person.name,
    email: person.email,
    role: 'organizer',
    rsvp: 'attending',
  });

/**
 * Gives UTC with milliseconds, a form in which sorting the texts sorts the times. An invalid
 * instant throws a RangeError.
 */
const iso = (instant: number) => new Date(instant).toISOString();

/**
 * Stores the meeting but mails nobody; that is left to the callers, since a series sends one mail
 * for all its meetings. The organizer becomes the first participant.
 */
function makeMeeting(
  service: Service,
  account: Account,
  { plan, ...planned }: Planned,
  guests: readonly Guest[],
  start: number,
  minutes: number,
  id = service.newId(),
): PlannedMeeting {
  // The plan is copied because its sequence is counted up for single meetings. With a shared
  // object, one change would count for every meeting made from the same template.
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

/** Makes the meetings of a series that are still missing for the time ahead. */
export function extendSeries(service: Service, series: Series, now = Date.now(), ids: number[] = []): void {
  // Without the organizer's account nothing is made, and made_until stays where it is.
  const account = findAccount(service.data, series.organizer_id);
  if (!account) return;
  const { recurring_settings, start_time, minutes, meeting, guests } = series;
  // With no made_until, every occurrence counts as still to be made.
  const made = series.made_until ? Date.parse(series.made_until) : Number.NEGATIVE_INFINITY;
  const waiting = service.data.meetings.filter(
    ({ series_id, start_time: start }) => series_id === series.id && Date.parse(start) > now,
  );
  // Meetings already ahead take up room: with 97 of them waiting, at most 3 more are made.
  let room = AHEAD_COUNT - waiting.length;
  const { time_zone } = meeting.plan;
  for (const start of occurrences(recurring_settings, Date.parse(start_time), time_zone, now + AHEAD_MS)) {
    // Going by made_until and not by the stored meetings keeps an occurrence that was cancelled on
    // its own from coming back.
    if (start <= made) continue;
    // Stopping before made_until moves on lets the next call continue with this very occurrence.
    if (room <= 0) break;
    // What an edited series would have had before today is past.
    if (start + minutes * 60_000 > now) {
      // Ids handed in are used up first. Once the list is empty, shift gives undefined and
      // makeMeeting falls back to a new id.
      const occurrence = makeMeeting(service, account, meeting, guests, start, minutes, ids.shift());
      occurrence.series_id = series.id;
      occurrence.series_start = iso(start);
      room--;
    }
    // This moves on for occurrences that are already over as well, so they aren't looked at again.
    series.made_until = iso(start);
  }
}

const minutesOf = ({ conference }: ScheduleRequest) => {
  const minutes = Math.round((Date.parse(conference.end_time) - Date.parse(conference.start_time)) / 60_000);
  // Between 1 minute and 24 hours, both included. From 09:00 to 10:30 gives 90; a span of 20
  // seconds rounds to 0 and is refused.
  if (minutes < 1 || minutes > 24 * 60)
    throw new Refusal(422, { end_time: ['This is no length for a meeting.'] });
  return minutes;
};

function newSeries(
  service: Service,
  account: Account,
  request: ScheduleRequest,
  meeting: Planned,
  guests: Guest[],
): Series {
  // The length is checked while this object is built, so a refused one leaves no series behind in
  // the list.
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
/**
 * Taken from the signature of mailEvent, so that guests and participants both fit as long as they
 * have what a mail needs.
 */
type Mailed = Parameters<typeof mailEvent>[2];
/**
 * The organizer, blocked people and those whose rsvp is null are neither mailed nor compared with
 * the wanted guests.
 */
const isGuest = ({ role, rsvp, blocked }: Participant) => role !== 'organizer' && rsvp !== null && !blocked;

/** Plans a new meeting, or a series of them, and invites its guests. */
export function planMeeting(service: Service, account: Account, request: ScheduleRequest) {
  const planned = plannedBy(service, account, request);
  const guests = guestsOf(service, account, planned, request);
  const start = Date.parse(request.conference.start_time);
  // A minute of grace lets somebody choose the current minute: at 10:00:40 a start of 10:00:00
  // still passes. The check comes before a meeting or series is stored.
  if (start < Date.now() - 60_000) throw new Refusal(422, { start_time: ['This time has passed.'] });
  if (request.schedule.type === 'once') {
    const meeting = makeMeeting(service, account, planned, guests, start, minutesOf(request));
    mailAll(service, eventOf(meeting), guests, 'invitation');
    return meeting;
  }
  const series = newSeries(service, account, request, planned, guests);
  // The meetings have to exist before nextOf looks for the first one to come.
  extendSeries(service, series);
  mailAll(service, eventOfSeries(series), guests, 'invitation');
  return nextOf(service, series);
}

interface Change {
  /**
   * Whole guests, since participants are made from them. The other two lists need no more than a
   * mail does.
   */
  added: Guest[];
  removed: Mailed[];
  kept: Mailed[];
  /** Those who stay hear of it too. */
  tellsAll: boolean;
}

/** Who was on the list and isn't any more, who stays, and who comes new. */
function changeOf(
  held: readonly (Mailed & { contact_id?: number; person_id?: number | undefined })[],
  wanted: Guest[],
  request: ScheduleRequest,
): Change {
  // Only ids named in remove_people go; leaving somebody out of the wanted list doesn't remove
  // them. With 1, 2 and 3 held, 2 and 4 wanted and 1 to be removed, 4 is added, 1 is removed, and
  // 2 and 3 are kept.
  const gone = new Set<number | undefined>(request.remove_people);
  // Colleagues have the same id everywhere.
  const idOf = ({ contact_id, person_id }: (typeof held)[number]) => contact_id ?? person_id;
  const known = new Set(held.map(idOf));
  const removed = held.filter((one) => gone.has(idOf(one)));
  // Those kept are told unless details_changed is exactly 'false', so a request without that field
  // tells them. email_updates_to_all overrides a 'false'.
  return {
    added: wanted.filter(({ contact_id }) => !known.has(contact_id)),
    removed,
    kept: held.filter((one) => !removed.includes(one)),
    tellsAll: request.details_changed !== 'false' || request.email_updates_to_all === 'true',
  };
}

function mailChange(service: Service, event: Event, { added, removed, kept, tellsAll }: Change) {
  mailAll(service, event, removed, 'cancellation');
  mailAll(service, event, added, 'invitation');
  if (tellsAll) mailAll(service, event, kept, 'change');
}

/** Changes one meeting; of a series, this one alone. */
export function changePlanned(
  service: Service,
  account: Account,
  meeting: PlannedMeeting,
  request: ScheduleRequest,
) {
  if (isOver(meeting)) throw new Refusal(409, 'This meeting is over.');
  const planned = plannedBy(service, account, request, meeting);
  const guests = guestsOf(service, account, planned, request);
  // Has to be worked out before the participants are replaced below. It holds the participant
  // objects themselves, which is why includes can find them later.
  const change = changeOf(meeting.participants.filter(isGuest), guests, request);
  // Compared before the new start is written over the old one. It compares texts, so the same
  // instant written differently counts as moved.
  const hasMoved = meeting.start_time !== request.conference.start_time;
  // The reminded mark survives only when the start stays the same; a meeting that moved counts as
  // not yet reminded.
  Object.assign(touch(meeting), planned, {
    start_time: request.conference.start_time,
    end_time: iso(Date.parse(request.conference.start_time) + minutesOf(request) * 60_000),
    plan: { ...planned.plan, ...(!hasMoved && meeting.plan.reminded && { reminded: true }) },
  });
  const roles = new Map(guests.map(({ contact_id, role }) => [contact_id, role]));
  meeting.participants = [
    ...meeting.participants.filter((one) => !change.removed.includes(one)),
    ...change.added.map((guest) => invited(service, guest)),
  ];
  // Someone who isn't in the wanted list keeps their role, and the organizer's role is left alone.
  for (const one of meeting.participants)
    if (one.role !== 'organizer') one.role = roles.get(one.contact_id ?? one.person_id) ?? one.role;
  if (request.schedule.type === 'recurring' && meeting.series_id === undefined) {
    // Read from the updated participants, so the series starts with the guests as they are after
    // this change.
    const people = meeting.participants.filter(isGuest).map(asGuest);
    const series = newSeries(service, account, request, planned, people);
    // The meeting itself becomes the first one.
    Object.assign(meeting, { series_id: series.id, series_start: meeting.start_time });
    // Marks the first date as made; without it extendSeries would make a second meeting for the
    // same start.
    series.made_until = meeting.start_time;
    extendSeries(service, series);
    // Everybody who stays is told regardless of the request, because one date has become many.
    mailChange(service, eventOfSeries(series), { ...change, tellsAll: true });
    return { meeting, updatesSent: true };
  }
  mailChange(service, eventOf(meeting), change);
  pushMeeting(service, meeting);
  pushList(service, meeting, meeting.participants);
  for (const follow of planChanges.of(service)) follow(meeting);
  return { meeting, updatesSent: change.tellsAll };
}

/**
 * The way back from participant to guest. The id falls back to person_id just as in changeOf, so a
 * later change still recognises the same person.
 */
const asGuest = (one: Participant): Guest => ({
  contact_id: one.contact_id ?? one.person_id,
  name: one.name,
  email: one.email,
  person_id: one.person_id,
  account_id: one.account_id,
  role: one.role === 'moderator' ? 'moderator' : 'participant',
  passcode: one.passcode,
});

/** Those that nobody has been in, and that aren't over. */
const waitingOf = ({ data }: Service, { id }: Series, now = Date.now()) =>
  data.meetings
    .filter(
      (meeting) =>
        meeting.series_id === id &&
        !meeting.started_at &&
        !isOver(meeting) &&
        Date.parse(meeting.end_time ?? meeting.start_time) > now,
    )
    .sort((a, b) => a.start_time.localeCompare(b.start_time));

/**
 * Relies on waitingOf sorting by start, so the first entry is the earliest.
 */
const nextOf = (service: Service, series: Series) => {
  const [next] = waitingOf(service, series);
  if (!isPlanned(next)) throw new Refusal(422, { schedule: ['This series has no meeting to come.'] });
  return next;
};

/** Changes a series: its meetings to come are made anew, and lose what was changed in one of them. */
export function changeSeries(service: Service, account: Account, series: Series, request: ScheduleRequest) {
  if (request.schedule.type === 'once') throw new Refusal(422, 'A series stays a series.');
  const planned = plannedBy(service, account, request, series.meeting);
  const wanted = guestsOf(service, account, planned, request);
  const change = changeOf(series.guests, wanted, request);
  const roles = new Map(wanted.map(({ contact_id, role }) => [contact_id, role]));
  const kept = series.guests.filter((one) => !change.removed.includes(one));
  // Collected before anything is changed, because both the removal and the reuse of ids below need
  // the old list.
  const waiting = waitingOf(service, series);
  const gone = new Set(waiting);
  // The waiting meetings have to leave the list before extendSeries runs, or they would take up
  // its room.
  service.data.meetings = service.data.meetings.filter((meeting) => !gone.has(meeting));
  // made_until goes back to the latest series_start among the meetings left. If the one of the 8th
  // has begun and those of the 15th and 22nd were waiting, new ones are made from after the 8th.
  Object.assign(series, {
    recurring_settings: request.schedule,
    start_time: request.conference.start_time,
    minutes: minutesOf(request),
    meeting: planned,
    guests: [
      ...kept.map((one) => ({ ...one, role: roles.get(one.contact_id) ?? one.role })),
      ...change.added,
    ],
    // Whatever has begun stays as it was.
    made_until:
      service.data.meetings
        .filter(({ series_id }) => series_id === series.id)
        .map(({ series_start = '' }) => series_start)
        .sort()
        .at(-1) ?? '',
  } satisfies Partial<Series>);
  // The same ids, so that links to them still lead somewhere.
  extendSeries(
    service,
    series,
    Date.now(),
    waiting.map(({ id }) => id),
  );
  mailChange(service, eventOfSeries(series), change);
  return { meeting: nextOf(service, series), updatesSent: change.tellsAll };
}

/** Takes a planned meeting, or a whole series, off everybody's calendar. */
export function cancelPlanned(service: Service, target: Meeting | Series): void {
  const { data } = service;
  const isSeries = 'recurring_settings' in target;
  // Of a series, only meetings that haven't begun and aren't over are taken away.
  const meetings = isSeries ? waitingOf(service, target) : [target];
  data.meetings = data.meetings.filter((meeting) => !meetings.includes(meeting));
  // Whoever waits there already learns it at once.
  for (const meeting of meetings) {
    // The objects are out of the list by now but are still what gets pushed, so their end is set
    // before the push.
    meeting.ended_at = new Date().toISOString();
    pushMeeting(service, meeting);
  }
  const event = isSeries ? eventOfSeries(target) : isPlanned(target) ? eventOf(target) : undefined;
  if (!event) return;
  // Raised before the mail goes out, so that the cancellation carries a higher number than what
  // the guests got before.
  event.meeting.plan.sequence += 1;
  const people: readonly Mailed[] = isSeries ? target.guests : target.participants.filter(isGuest);
  mailAll(service, event, people, 'cancellation');
  // Last, and the series must go as well: left in the list, it would still be followed by
  // followRoom.
  if (isSeries) data.series = data.series.filter((one) => one !== target);
}

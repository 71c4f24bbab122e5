import { type Data, defineArea } from '../../../ground/area';
import { Refusal } from '../../../ground/Refusal';
import type { Session } from '../../../ground/Sessions';
import type { Service } from '../../../ground/service';
import { endForAll, endMeeting, endTrial, hasBegun } from '../../calls/meetings/attendance';
import { meetingById, meetingFor } from '../../calls/meetings/findMeeting';
import { isOver, type Meeting } from '../../calls/meetings/Meeting';
import { isCalled, type Participant } from '../../calls/meetings/Participant';
import { pushParticipants } from '../../calls/meetings/pushes';
import type { Account } from '../../people/accounts/Account';
import { admitAccount } from '../../people/accounts/accountToken';
import { findAccount, signedIn } from '../../people/accounts/rights';
import { datedMeetings, seriesWith } from '../scheduling/dates';
import { isPlanned } from '../scheduling/isPlanned';
import { cancelPlanned } from '../scheduling/planning';
import { monthsAhead } from './monthOf';
import { isRinging, upcomingEntry } from './upcomingEntry';

/** How often the service looks whose lists have become different. */
const LOOK_MS = 1000;
/** How late, at most, a list says that a meeting begins by itself. */
const LATE_MS = 5000;

const zoneOf = (account: Account, session?: Session) => session?.timeZone ?? account.person.time_zone;

export default defineArea({
  start(service) {
    const { http, data } = service;

    /** The meetings of one month; 0 is this one. */
    http.get<{ Querystring: { month?: string } }>('/conf/upcoming_conferences', ({ query, session }) => {
      const account = signedIn(data, session);
      const month = Number(query.month) || 0;
      const zone = zoneOf(account, session);
      return [...data.meetings, ...datesIn(data, account, month)]
        .flatMap((meeting) => upcomingEntry(data, account, meeting) ?? [])
        .filter(({ start_time, is_active }) =>
          // One that began yesterday, in the month before, is still of today.
          is_active ? month === 0 : monthsAhead(start_time, zone) === month,
        )
        .sort((a, b) => a.start_time.localeCompare(b.start_time));
    });

    http.put<{ Params: { id: string } }>('/conf/end_conference/:id', ({ params, session }) => {
      if (decline(service, session, params.id)) return {};
      const meeting = ownMeeting(service, session, params.id);
      const isExpected = isPlanned(meeting) && !meeting.unplanned && !meeting.personal;
      // A planned meeting that nobody has gone to yet is cancelled: people on their way hear that there is none.
      if (!isExpected || hasBegun(service, meeting)) endForAll(service, meeting);
      else if (meeting.started_at) endTrial(service, meeting);
      else cancelPlanned(service, meeting);
      return {};
    });

    http.delete<{ Params: { id: string } }>('/conf/upcoming_conferences/:id', ({ params, session }) => {
      const account = signedIn(data, session);
      const series = data.series.find((one) => String(one.id) === params.id);
      const target = series?.organizer_id === account.id ? series : ownMeeting(service, session, params.id);
      if ('started_at' in target && hasBegun(service, target))
        throw new Refusal(409, 'This meeting has begun.');
      cancelPlanned(service, target);
      return {};
    });

    watchLists(service);
  },
});

const DAY_MS = 24 * 3600_000;
/** How many months ahead somebody may look. */
const MOST_MONTHS = 120;

/** Dates of somebody's series in that month, and some around it: it begins at another hour in each time zone. */
function datesIn(data: Data, account: Account, month: number): Meeting[] {
  if (!Number.isInteger(month) || month < 0 || month > MOST_MONTHS) return [];
  const now = new Date();
  const startOf = (months: number) => Date.UTC(now.getUTCFullYear(), now.getUTCMonth() + months, 1);
  return datedMeetings(data, account, startOf(month) - DAY_MS, startOf(month + 1) + DAY_MS);
}

/** Whoever is called may say no. Then there is nobody to wait for, unless the caller has asked others in. */
function decline(service: Service, session: Session, id: string): boolean {
  const account = signedIn(service.data, session);
  const meeting = meetingById(service, id);
  const own = meeting?.participants.find(({ account_id }) => account_id === account.id);
  if (!meeting || isOver(meeting) || !own || own.blocked) return false;
  const isForTwo = isRinging(meeting) && meeting.organizer_id !== account.id;
  if (!isForTwo && !isCalled(own)) return false;
  own.rsvp = 'not_attending';
  if (own.called) own.called = null;
  pushParticipants(service, meeting, [own]);
  if (!isForTwo) return true;
  const isOthers = ({ account_id, viewing_call, recorder }: Participant) =>
    viewing_call && !recorder && account_id !== meeting.organizer_id;
  if (!meeting.participants.some(isOthers)) endMeeting(service, meeting);
  return true;
}

function ownMeeting(service: Service, session: Session, id: string): Meeting {
  const account = signedIn(service.data, session);
  const meeting = meetingFor(service, session, id);
  // One that is over can't be cancelled, and nobody is mailed about it.
  if (!meeting || meeting.organizer_id !== account.id || isOver(meeting))
    throw new Refusal(404, 'You have no such meeting.');
  return meeting;
}

/** Tells people when a meeting on their list begins, ends, moves, comes or goes, whoever did it. */
function watchLists(service: Service): void {
  const { cable, data } = service;
  /** What each account's list said of its meetings, and in which month that was. */
  let known = new Map<number, ReturnType<typeof listOf>>();
  const channel = cable.channel<number>('UpcomingConferencesChannel', {
    admit: admitAccount(service),
    joined: ({ who }) => {
      const account = findAccount(data, who);
      if (account && !known.has(who)) known.set(who, listOf(service, account));
    },
  });

  let [version, looked] = [0, 0];
  const timer = setInterval(() => {
    if (version === service.version() && Date.now() - looked < LATE_MS) return;
    [version, looked] = [service.version(), Date.now()];
    const listeners = new Set([...channel.subscribers].map(({ who }) => who));
    const now: typeof known = new Map();
    for (const id of listeners) {
      const account = findAccount(data, id);
      if (!account) continue;
      const list = listOf(service, account);
      now.set(id, list);
      const before = known.get(id);
      if (before) for (const news of changes(before, list)) channel.push(news, (who) => who === id);
    }
    known = now;
  }, LOOK_MS);
  service.onClose(() => clearInterval(timer));
}

const listOf = ({ data }: Service, account: Account) =>
  new Map([
    // every month that shows one of its dates learns by its id that a series is another one
    ...seriesWith(data, account).map(
      ({ id, recurring_settings, start_time, minutes, cancelled, meeting: { subject } }) => {
        const said = JSON.stringify([recurring_settings, start_time, minutes, cancelled, subject]);
        return [id, { said, month: 0 }] as const;
      },
    ),
    ...data.meetings.flatMap((meeting) => {
      const entry = upcomingEntry(data, account, meeting);
      if (!entry) return [];
      const { id, starts_in: _, participant_count: __, end_time, start_time, ...rest } = entry;
      const month = Math.max(0, monthsAhead(start_time, zoneOf(account)));
      // Until it begins, its organizer looks who will come.
      const isPrepared = rest.participant.call_organizer && !rest.is_active;
      const answers = isPrepared && meeting.participants.map(({ rsvp, blocked }) => [rsvp, blocked]);
      const said = [start_time, meeting.end_time && end_time, rest, meeting.agenda, answers];
      return [[id, { said: JSON.stringify(said), month }] as const];
    }),
  ]);

/** One notice for each month in which something is different. */
function changes(before: ReturnType<typeof listOf>, now: ReturnType<typeof listOf>) {
  const months = new Map<number, number[]>();
  for (const id of new Set([...before.keys(), ...now.keys()])) {
    const [old, next] = [before.get(id), now.get(id)];
    if (old?.said === next?.said) continue;
    for (const month of new Set([old?.month, next?.month]))
      if (month !== undefined) months.set(month, [...(months.get(month) ?? []), id]);
  }
  return [...months].map(([month, conference_call_ids]) => ({ month, conference_call_ids }));
}

import type { Data } from '../../../ground/area';
import type { Service } from '../../../ground/service';
import { type Meeting, newMeeting } from '../../calls/meetings/Meeting';
import { newParticipant } from '../../calls/meetings/Participant';
import type { Account } from '../../people/accounts/Account';
import { findAccount } from '../../people/accounts/rights';
import { dateId, readDateId } from './dateId';
import { iso, makeMeeting, seriesStart, startsBetween } from './extendSeries';
import { hasRoom } from './hasRoom';
import type { Series } from './Series';

const MINUTE_MS = 60_000;

const isInvited = ({ organizer_id, guests }: Series, { id }: Account) =>
  organizer_id === id || guests.some(({ account_id }) => account_id === id);

/** The series on somebody's list. */
export const seriesWith = ({ series }: Pick<Data, 'series'>, account: Account) =>
  series.filter((one) => isInvited(one, account));

/** When the meetings of a series begin that are dates so far. */
function datesOf(
  { meetings }: Pick<Data, 'meetings'>,
  series: Series,
  from: number,
  until: number,
): number[] {
  const made = new Set(meetings.filter(({ series_id }) => series_id === series.id).map(seriesStart));
  const after = Math.max(from, series.made_until ? Date.parse(series.made_until) + 1 : from);
  return [...startsBetween(series, after, until)].filter((start) => !made.has(start));
}

/** The dates of somebody's series, as the meetings that they will be. */
export const datedMeetings = (data: Data, account: Account, from: number, until: number): Meeting[] =>
  seriesWith(data, account).flatMap((series) => {
    const organizer = findAccount(data, series.organizer_id);
    const dates = organizer ? datesOf(data, series, from, until) : [];
    if (!organizer || dates.length === 0) return [];
    // one list for all of them: nobody has a place of their own in a meeting that isn't there
    const none = { id: 0, person_id: 0 };
    const participants = [
      newParticipant({ ...none, name: organizer.person.name, account_id: organizer.id, role: 'organizer' }),
      ...series.guests.map(({ name, account_id }) =>
        newParticipant({ ...none, name, account_id, rsvp: 'invited' }),
      ),
    ];
    return dates.map((start) =>
      newMeeting(organizer, {
        ...series.meeting,
        id: dateId(series.id, start),
        series_id: series.id,
        start_time: iso(start),
        end_time: iso(start + series.minutes * MINUTE_MS),
        participants,
      }),
    );
  });

/** Makes the meeting of a date that is opened by somebody who is invited. */
export function meetingOn(service: Service, account: Account, id: unknown): Meeting | undefined {
  const { data } = service;
  const named = readDateId(Number(id));
  const series = seriesWith(data, account).find((one) => one.id === named?.seriesId);
  const organizer = findAccount(data, series?.organizer_id);
  if (!named || !series || !organizer) return undefined;
  const [start] = datesOf(data, series, named.from, named.from + MINUTE_MS - 1);
  if (start === undefined || !hasRoom(service, organizer, { isPlanned: true })) return undefined;
  const { meeting: planned, guests, minutes } = series;
  const meeting = makeMeeting(service, organizer, planned, guests, start, minutes, Number(id));
  Object.assign(meeting, { series_id: series.id, series_start: iso(start) });
  service.save();
  return meeting;
}

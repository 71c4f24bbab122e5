import type { RsvpStatus } from '../../../../src/core/constants/meetings';
import type { RecordType } from '../../../../src/core/constants/recordings';
import type { WebinarOptions } from '../../../../src/scheduling/details/ScheduledConference';
import type { RecurringSettings } from '../../../../src/scheduling/recurrence/RecurringSettings';
import type { Data } from '../../../ground/area';
import type { Meeting } from '../../calls/meetings/Meeting';
import type { Prepared } from '../../calls/polls/NewPoll';

declare module '../../../ground/area' {
  interface Data {
    series: Series[];
  }
}
declare module '../../calls/meetings/Meeting' {
  interface Meeting {
    /** What was planned beyond what every meeting has. Meetings that nobody planned have none. */
    plan?: Plan;
    /** The series that the meeting belongs to. */
    series_id?: number;
    /** The start that the series gave it: so calendars know it, wherever it was moved. */
    series_start?: string;
  }
}

export interface Plan {
  /** Where the organizer reads the clock. */
  time_zone: string;
  auto_record: boolean;
  auto_stream: boolean;
  auto_transcribe: boolean;
  auto_record_type: RecordType;
  polls: Prepared[];
  /** Ids of what visitors of a webinar are asked; none for a webinar without registration. */
  registration_questions: number[];
  webinar_options: WebinarOptions;
  skip_dialin_number: boolean;
  broadcast_stream_url: string | null;
  show_id: number | null;
  publish_as_podcast: boolean;
  pormiel_studio: boolean;
  /** In the host's own room: it moves along with the room's code and passcode. */
  own_room: boolean;
  /** The id by which calendars know it; all meetings of a series have the same. */
  uid: string;
  /** Counts the changes that calendars were told of. */
  sequence: number;
  reminded?: boolean;
}

/** All that is planned of a meeting but its time and its people. */
export type Planned = Pick<
  Meeting,
  | 'subject'
  | 'agenda'
  | 'access_code'
  | 'is_webinar'
  | 'conference_mode'
  | 'chat'
  | 'muted'
  | 'soft_muted'
  | 'entry_chime'
  | 'waiting_room'
  | 'additional_security_type'
  | 'security_code'
  | 'dial_in_ids'
> & { plan: Plan };

/** A guest who is invited to each meeting of a series. */
export interface Guest {
  /** Their id in the organizer's address book. */
  contact_id: number;
  name: string;
  email: string | null;
  person_id?: number | undefined;
  account_id: number | null;
  role: 'moderator' | 'participant';
  passcode: string | null;
  /** What they said about the whole series. */
  rsvp?: RsvpStatus;
}

/**
 * A meeting that is repeated. Its occurrences are meetings of their own, made some months ahead; the series holds what
 * the next ones will be like. Clients know its id as `master_id`, and edit or cancel the whole series by it.
 */
export interface Series {
  id: number;
  organizer_id: number;
  recurring_settings: RecurringSettings;
  start_time: string;
  minutes: number;
  /** What each occurrence begins as. */
  meeting: Planned;
  guests: Guest[];
  /** When the last occurrence that was made begins. */
  made_until: string;
  /** When those of its meetings would begin that were cancelled alone, or whose day has had its meeting. */
  cancelled?: string[];
  /** The same of those that were moved forward and are over, while their own day is still to come. */
  held?: string[];
}

export const seriesOf = ({ series }: Pick<Data, 'series'>, { series_id }: Meeting) =>
  series_id === undefined ? undefined : series.find(({ id }) => id === series_id);

/** What calendars have to know of a series beside its pattern: which days are left out, and which meetings differ. */
export const exceptionsOf = (
  { meetings }: Pick<Data, 'meetings'>,
  { id, minutes, cancelled = [], held = [] }: Series,
) => {
  const own = meetings.filter(({ series_id, series_start }) => series_id === id && series_start);
  const known = new Set(own.map(({ series_start }) => series_start));
  return {
    without: [...new Set([...cancelled, ...held])]
      .filter((start) => !known.has(start))
      .map((start) => Date.parse(start)),
    changed: own.flatMap(({ series_start, start_time, end_time, subject }) => {
      const [occurrence, start] = [Date.parse(series_start!), Date.parse(start_time)];
      const end = Date.parse(end_time ?? start_time);
      return start === occurrence && end - start === minutes * 60_000
        ? []
        : { occurrence, start, end, subject };
    }),
  };
};

/** The id of the series, or of the meeting itself. */
export const masterId = ({ id, series_id }: Meeting) => series_id ?? id;

/** The name of its period; empty for a single meeting. */
export const recurringOf = (data: Pick<Data, 'series'>, meeting: Meeting) =>
  seriesOf(data, meeting)?.recurring_settings.period ?? '';

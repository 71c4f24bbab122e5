import { TIME_ONLY, WEEKDAY_DATE_YEAR } from '@/core/constants';
import { getTime } from '@/core/formats';
import { useAccount } from '@/ui/contexts';

interface Times {
  readonly start_time: string;
  readonly end_time: string;
}
const SHORT_DAY = { ...WEEKDAY_DATE_YEAR, abbreviate: true, year: false };

/** The day on which a meeting begins. */
export function MeetingDay({ conference: { start_time } }: { conference: Times }) {
  const { time_format_settings: settings } = useAccount();
  return <time dateTime={start_time}>{getTime(start_time, WEEKDAY_DATE_YEAR, null, settings)}</time>;
}

/** When it begins, on a list that says the day. */
export function MeetingStart({ conference: { start_time } }: { conference: Times }) {
  const { time_format_settings: settings } = useAccount();
  return <time dateTime={start_time}>{getTime(start_time, TIME_ONLY, null, settings)}</time>;
}

type Span = Pick<Times, 'start_time'> & { readonly end_time: string | null };

/** The meeting's day, and from when to when; since when, if it is still going on. */
export function MeetingSpan({ conference: { start_time, end_time } }: { conference: Span }) {
  const { time_format_settings: settings } = useAccount();
  const clock = (time: string) => getTime(time, TIME_ONLY, null, settings);
  return (
    <time dateTime={start_time}>
      {getTime(start_time, SHORT_DAY, null, settings)}, {clock(start_time)}
      {end_time && ` – ${clock(end_time)}`}
    </time>
  );
}

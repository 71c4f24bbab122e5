/*
 * Lists conferences in one section per calendar day, each row with its time, subject and either a
 * join button or the organizer. byDay does the grouping and MonthList the rendering; an empty list
 * gives no sections at all.
 */
import { TIME_ONLY, WEEKDAY_DATE_YEAR } from '@/core/constants';
import { dayjs, getTime } from '@/core/formats';
import { RequestHelper } from '@/core/requests';
import { Button } from '@/ui/button/Button';
import { useAccount } from '@/ui/contexts';
import { Programme, ProgrammeItem } from '@/ui/frames/Programme';
import { Text } from '@/ui/text';
import type { UpcomingConferenceEntry } from './UpcomingConferenceEntry';

type Entries = readonly UpcomingConferenceEntry[];

/** The days that hold meetings, each with its own. */
function byDay(conferences: Entries): (readonly [day: string, meetings: Entries])[] {
  // The formatted date serves as grouping value, React key and source of the heading, so it must
  // stay a form that getTime can read.
  const dayOf = ({ start_time }: UpcomingConferenceEntry) => dayjs(start_time).format('YYYY-MM-DD');
  // A Set keeps the order of first appearance and nothing is sorted here, so days and meetings
  // come out in the order they were given. Three meetings on the 4th, 4th and 6th make two groups,
  // of two and one.
  const days = [...new Set(conferences.map(dayOf))];
  return days.map((day) => [day, conferences.filter((conference) => dayOf(conference) === day)]);
}

/** Meetings under the day on which they begin. */
export function MonthList({ conferences }: { conferences: Entries }) {
  const { time_format_settings: settings } = useAccount();
  return byDay(conferences).map(([day, meetings]) => (
    <section key={day} className="months__day">
      <h3 className="small quiet">{getTime(day, WEEKDAY_DATE_YEAR, undefined, settings)}</h3>
      <Programme>
        {meetings.map(({ id, start_time, subject, organizer, is_active, access_code }) => (
          <ProgrammeItem
            key={id}
            time={<time dateTime={start_time}>{getTime(start_time, TIME_ONLY, undefined, settings)}</time>}
            name={<span className="fs-exclude">{subject}</span>}
            end={
              is_active ? (
                <Button look="accent" onClick={() => RequestHelper.goToCall(access_code, { skipJoin: true })}>
                  <Text id="dashboard.todays_meetings.join" />
                </Button>
              ) : (
                <span className="fs-exclude">{organizer}</span>
              )
            }
          />
        ))}
      </Programme>
    </section>
  ));
}

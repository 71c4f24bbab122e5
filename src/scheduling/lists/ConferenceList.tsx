import type { ReactNode } from 'react';
import { dayjs } from '@/core/formats';
import { localDay } from '@/core/formats/localDay';
import { Book, BookPart } from '@/ui/frames/Book';
import { Text } from '@/ui/text';

interface Times {
  readonly start_time: string;
  readonly end_time: string;
}

type Props<Conference> = {
  conferences: readonly Conference[];
  /** Where a record keeps the meeting that it stands for. */
  timesOf: (record: Conference) => Times;
  /** Past days say their month, coming ones their weekday. */
  past?: boolean;
  children: (record: Conference) => ReactNode;
};

/** The days that hold meetings, in the order in which they come, each with its meetings from morning to night. */
export function byDay<Conference>(
  conferences: readonly Conference[],
  timesOf: (record: Conference) => Times,
): readonly (readonly [day: string, meetings: readonly Conference[]])[] {
  const days = new Map<string, Conference[]>();
  for (const conference of conferences) {
    const day = localDay(timesOf(conference).start_time);
    const there = days.get(day);
    if (there) there.push(conference);
    else days.set(day, [conference]);
  }
  const orderOf = (record: Conference) => {
    const { start_time, end_time } = timesOf(record);
    return [Date.parse(start_time), Date.parse(end_time)] as const;
  };
  const inOrder = (a: Conference, b: Conference) => {
    const [[start, end], [otherStart, otherEnd]] = [orderOf(a), orderOf(b)];
    return start - otherStart || end - otherEnd;
  };
  return [...days].map(([day, meetings]) => [day, meetings.sort(inOrder)]);
}

function DayNote({ day, past }: { day: string; past: boolean }) {
  const date = dayjs(day);
  if (past) return date.format(date.isSame(dayjs(), 'year') ? 'MMM' : 'MMM YYYY');
  return date.isSame(dayjs(), 'day') ? <Text id="meetings.tabs.today" /> : date.format('ddd');
}

/** Meetings under the day on which they begin. */
export const ConferenceList = <Conference,>({
  conferences,
  timesOf,
  past = false,
  children,
}: Props<Conference>) => (
  <Book className={past ? 'past-list' : undefined}>
    {byDay(conferences, timesOf).map(([day, meetings]) => (
      <BookPart key={day} name={dayjs(day).format('D')} note={<DayNote day={day} past={past} />}>
        {meetings.map(children)}
      </BookPart>
    ))}
  </Book>
);

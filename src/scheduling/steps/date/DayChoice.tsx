/*
 * Turns a day picked in the calendar into a start moment, and keeps the time of day where that
 * makes sense. The form holds the start as milliseconds; here it becomes a calendar day in the
 * form's time zone, and choose goes the opposite way. Days that don't fit the recurrence can't be
 * picked, and those on which a series comes again get a class of their own.
 */
import {
  type CalendarDate,
  fromAbsolute,
  Time,
  toCalendarDate,
  today,
  toTime,
  toZoned,
} from '@internationalized/date';
import { useMemo } from 'react';
import { Button } from 'react-aria-components/Button';
import {
  Calendar,
  CalendarCell,
  CalendarGrid,
  CalendarGridBody,
  CalendarGridHeader,
  CalendarHeaderCell,
} from 'react-aria-components/Calendar';
import { I18nProvider } from 'react-aria-components/I18nProvider';
import { getTime } from '@/core/formats';
import { Icon } from '@/ui/icon/Icon';
import { useIntl, useMessage } from '@/ui/text';
import { SchedulingDetailsActions, soon, useSchedulingForm } from '../../details';
import './day-choice.css';
import { fitsRecurrence, occurrences } from '../../recurrence';

/**
 * 366 days and not 365, because the year ahead may hold a 29 February.
 */
const YEAR_MS = 366 * 24 * 3600_000;
const MORNING = new Time(9);

/** The days to come, two months at a time. Those on which the meeting comes again have an outline. */
export function DayChoice() {
  const say = useMessage();
  const { locale } = useIntl();
  const form = useSchedulingForm();
  const [start, timeZone, recurrence] = [
    form.get('startDateTime'),
    form.get('timeZone'),
    form.get('recurringSettings'),
  ];
  // The day depends on the zone: 23:30 UTC on 1 May is already 2 May where clocks are two hours
  // ahead.
  const day = toCalendarDate(fromAbsolute(start, timeZone));
  const first = today(timeZone);
  // The calendar reaches from today to the same date next year. A chosen day outside that range
  // moves the nearer limit to itself, so the value stays within bounds; for a day in the past the
  // focus still starts at today.
  const inAYear = first.add({ years: 1 });
  const isSeries = form.isSeries();
  // Holds dates as strings, since a Set compares objects by identity and the calendar's cells
  // bring date objects of their own. It stays empty for a meeting that isn't a series.
  const again = useMemo(() => {
    const days = new Set<string>();
    if (!isSeries) return days;
    for (const moment of occurrences(recurrence, start, timeZone, Date.now() + YEAR_MS))
      days.add(toCalendarDate(fromAbsolute(moment, timeZone)).toString());
    return days;
  }, [isSeries, recurrence, start, timeZone]);

  // Puts the time of the present start on the picked day. With a proposed 22:40, tomorrow becomes
  // tomorrow at 9:00, while a proposed 14:10 stays 14:10. Picking today at 22:40 gives 9:00 too,
  // which is over, so the later soon() wins.
  const choose = (date: CalendarDate) => {
    const time = toTime(fromAbsolute(start, timeZone));
    // The proposed time is a few minutes from now. Late at night that is no hour for another day; a chosen one stays.
    const isProposed = !form.get('originalConferenceCall') && start <= soon();
    // Hours 7 to 18 count as usual: 18:59 is kept, 19:00 is not.
    const isOddHour = time.hour < 7 || time.hour >= 19;
    const moment = toZoned(date, timeZone)
      .set(isProposed && isOddHour ? MORNING : time)
      .toDate()
      .getTime();
    // Today's hour may have passed already.
    SchedulingDetailsActions.setStartDateTime(Math.max(moment, soon()));
  };
  // If isOccurrence() holds, the recurrence isn't asked and no day is ruled out by it.
  const isOffered = (date: CalendarDate) => form.isOccurrence() || fitsRecurrence(recurrence, date);

  return (
    <I18nProvider locale={locale}>
      <Calendar
        className="days"
        aria-label={say('schedule.date.date_and_time')}
        visibleDuration={{ months: 2 }}
        pageBehavior="single"
        selectionAlignment="start"
        value={day}
        defaultFocusedValue={day.compare(first) < 0 ? first : day}
        minValue={day.compare(first) < 0 ? day : first}
        maxValue={day.compare(inAYear) > 0 ? day : inAYear}
        isDateUnavailable={(date) => !isOffered(toCalendarDate(date))}
        onChange={(date) => choose(toCalendarDate(date))}
      >
        {({ state }) => (
          <>
            <Button
              slot="previous"
              aria-label={say('schedule.date.previous_month')}
              className="button button--icon button--small days__turn"
            >
              <Icon name="arrow-left" size="small" />
            </Button>
            <Button
              slot="next"
              aria-label={say('schedule.date.next_month')}
              className="button button--icon button--small days__turn"
            >
              <Icon name="arrow-right" size="small" />
            </Button>
            {[0, 1].map((offset) => {
              // The year is written only where it isn't the current one: in December the second
              // heading names the next year, the first doesn't. Making the date and formatting it
              // both use UTC, or the first of a month could slip into the month before.
              const month = state.visibleRange.start.add({ months: offset });
              return (
                <section key={offset} className="days__month">
                  <p className="strong" aria-hidden>
                    {getTime(month.toDate('UTC'), month.year === first.year ? 'MMMM' : 'MMMM YYYY', 'UTC')}
                  </p>
                  <CalendarGrid offset={{ months: offset }} weekdayStyle="narrow">
                    <CalendarGridHeader>
                      {(name) => <CalendarHeaderCell className="days__weekday">{name}</CalendarHeaderCell>}
                    </CalendarGridHeader>
                    <CalendarGridBody>
                      {(date) => (
                        <CalendarCell
                          date={date}
                          className={again.has(date.toString()) ? 'days__day days__day--again' : 'days__day'}
                        />
                      )}
                    </CalendarGridBody>
                  </CalendarGrid>
                </section>
              );
            })}
          </>
        )}
      </Calendar>
    </I18nProvider>
  );
}

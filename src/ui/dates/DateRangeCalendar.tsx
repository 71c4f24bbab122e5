import { I18nProvider } from 'react-aria-components/I18nProvider';
import { RangeCalendar } from 'react-aria-components/RangeCalendar';
import { useIntl } from '../text';
import { CalendarMonth } from './DateCalendar';
import { readDate } from './DateField';

interface Props {
  'aria-label': string;
  /** Days as "2027-01-31". */
  value: { readonly start: string; readonly end: string } | undefined;
  onChange: (range: { start: string; end: string }) => void;
  /** No day after it can be chosen. */
  maxDate?: string;
}

/** A month of days, of which the first and the last are pressed. */
export function DateRangeCalendar({ value, onChange, maxDate, ...label }: Props) {
  const { locale } = useIntl();
  const [start, end, last] = [value?.start, value?.end, maxDate].map((day) => readDate(day));
  return (
    <I18nProvider locale={locale}>
      <RangeCalendar
        // Whoever has opened it wants a day, by arrow keys too.
        autoFocus
        className="calendar calendar--range"
        {...(last && { maxValue: last })}
        defaultValue={start && end && { start, end }}
        onChange={(range) => onChange({ start: range.start.toString(), end: range.end.toString() })}
        {...label}
      >
        <CalendarMonth />
      </RangeCalendar>
    </I18nProvider>
  );
}

/*
 * Wraps the date picker of react-aria-components so that callers deal only in strings. `readDate`
 * turns the value and both bounds into calendar dates on the way in, and a changed date goes back
 * out as its ISO text. The calendar in the popover gets no props: it takes its date and bounds
 * from the picker around it.
 */
import { type CalendarDate, parseDate } from '@internationalized/date';
import { Button } from 'react-aria-components/Button';
import { DateInput, DatePicker, DateSegment } from 'react-aria-components/DatePicker';
import { Dialog } from 'react-aria-components/Dialog';
import { Group } from 'react-aria-components/Group';
import { I18nProvider } from 'react-aria-components/I18nProvider';
import { Popover } from 'react-aria-components/Popover';
import { classes } from '../classes';
import { Icon } from '../icon/Icon';
import { useIntl } from '../text';
import { DateCalendar } from './DateCalendar';
import '../popover/popover.css';
import './date-field.css';

export interface DateFieldProps {
  /** A day as "2027-01-31"; it belongs to no time zone. */
  value: string | null | undefined;
  /** Called with a whole date, or with null when it is emptied. */
  onChange: (value: string | null) => void;
  /**
   * Read like `value`: text that is no date becomes null and sets no bound.
   */
  minDate?: string;
  maxDate?: string;
  disabled?: boolean;
  className?: string;
  'aria-label'?: string;
  'aria-labelledby'?: string;
  'aria-describedby'?: string;
  'aria-invalid'?: boolean;
}

/** Empty, or anything that is no date, is none. */
export const readDate = (value: string | null | undefined): CalendarDate | null => {
  // Only the start has to match, so "2027-01-31T10:00" is read as 2027-01-31, while "31.01.2027"
  // leaves `date` undefined.
  const [date] = /^\d{4}-\d{2}-\d{2}/.exec(value ?? '') ?? [];
  try {
    // The pattern checks digits, not the calendar: "2027-13-01" passes it, but `parseDate` throws
    // on month 13, and the catch makes that null.
    return date ? parseDate(date) : null;
  } catch {
    return null;
  }
};

/** A day, typed part by part or chosen from a calendar: `<Field label="Date">{(control) => <DateField {...control} … />}</Field>`. */
export function DateField({
  value,
  onChange,
  minDate,
  maxDate,
  disabled,
  className,
  'aria-invalid': isInvalid,
  ...labels
}: DateFieldProps) {
  // Without the provider the picker would follow the browser's language, and with it the order of
  // day, month and year, instead of the app's locale.
  const { locale } = useIntl();
  return (
    <I18nProvider locale={locale}>
      <DatePicker
        className={classes('date-field', className)}
        value={readDate(value)}
        onChange={(date) => onChange(date?.toString() ?? null)}
        minValue={readDate(minDate)}
        maxValue={readDate(maxDate)}
        shouldForceLeadingZeros
        isDisabled={disabled}
        isInvalid={isInvalid || undefined}
        {...labels}
      >
        <Group className="field__input date-field__box">
          <DateInput className="date-field__parts">
            {(segment) => <DateSegment className="date-field__part" segment={segment} />}
          </DateInput>
          <Button className="date-field__open">
            <Icon name="calendar" size="small" />
          </Button>
        </Group>
        <Popover className="popover" offset={4}>
          <Dialog className="popover__window">
            <DateCalendar />
          </Dialog>
        </Popover>
      </DatePicker>
    </I18nProvider>
  );
}

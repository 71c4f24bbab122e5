/*
 * Wraps the date picker of React Aria so that callers deal in plain strings. The value and both
 * bounds pass through one reader into calendar dates; a change is written back as a string and
 * handed up. The chosen date stays with the caller, so the field shows a new one only when the
 * value comes back changed. Typed parts and calendar work on the same date, as both stand inside
 * one picker.
 */
import { type CalendarDate, parseDate } from '@internationalized/date';
import type { ReactNode } from 'react';
import { Button } from 'react-aria-components/Button';
import {
  Calendar,
  CalendarCell,
  CalendarGrid,
  CalendarGridBody,
  CalendarGridHeader,
  CalendarHeaderCell,
} from 'react-aria-components/Calendar';
import { DateInput, DateSegment } from 'react-aria-components/DateField';
import { DatePicker } from 'react-aria-components/DatePicker';
import { Dialog } from 'react-aria-components/Dialog';
import { Group } from 'react-aria-components/Group';
import { Heading } from 'react-aria-components/Heading';
import { Label } from 'react-aria-components/Label';
import { Popover } from 'react-aria-components/Popover';
import { classes } from '../classes';
import { Icon } from '../icon/Icon';
import '../popover/popover.css';
import './date.css';
import './field.css';

type Props = {
  label: ReactNode;
  /** Year, month and day: "2027-01-31"; empty for none. */
  value: string;
  /**
   * Gets the same form as the value, and an empty string once the date is cleared.
   */
  onChange: (value: string) => void;
  /**
   * Read like the value: one that can't be read sets no bound.
   */
  min?: string;
  max?: string;
  note?: ReactNode;
  /**
   * Takes the place of the note, is announced as an alert and marks the field invalid.
   */
  error?: ReactNode;
  name?: string;
  disabled?: boolean;
  /**
   * Told to assistive technology only: with "aria" validation the browser doesn't hold back a form
   * whose date is missing.
   */
  required?: boolean;
  className?: string;
};

/**
 * Keeps the first ten characters, since parseDate refuses a time: "2027-01-31T09:30" is read as
 * "2027-01-31".
 */
const read = (value: string | undefined): CalendarDate | null => {
  try {
    return value ? parseDate(value.slice(0, 10)) : null;
  } catch {
    // "2027-13-01" makes parseDate throw, which would take the whole form down while drawing. Null
    // means an empty field; undefined would leave the picker to keep a value of its own.
    return null;
  }
};

/** A date, typed or picked from a calendar, as the reader's language writes it. */
export function DateField({
  label,
  value,
  onChange,
  min,
  max,
  note,
  error,
  name,
  disabled,
  required,
  className,
}: Props) {
  // An empty error counts as none, so the note shows again.
  const line = error || note;
  return (
    <DatePicker
      className={classes('field', error ? 'field--error' : undefined, className)}
      value={read(value)}
      onChange={(date) => onChange(date?.toString() ?? '')}
      minValue={read(min)}
      maxValue={read(max)}
      name={name}
      isDisabled={disabled}
      isRequired={required}
      isInvalid={error ? true : undefined}
      validationBehavior="aria"
    >
      <Label className="field__label">{label}</Label>
      <Group className="field__input date">
        <DateInput className="date__parts">
          {(segment) => <DateSegment className="date__part" segment={segment} />}
        </DateInput>
        <Button className="button button--icon date__open">
          <Icon name="calendar" size="small" />
        </Button>
      </Group>
      {line && (
        <span className="field__note" role={error ? 'alert' : undefined}>
          {line}
        </span>
      )}
      <Popover className="popover popover--auto" offset={4}>
        <Dialog className="date__window">
          <Calendar>
            <header className="date__head">
              <Button slot="previous" className="button button--icon">
                <Icon name="chevron-left" size="small" />
              </Button>
              <Heading className="strong" />
              <Button slot="next" className="button button--icon">
                <Icon name="chevron-right" size="small" />
              </Button>
            </header>
            <CalendarGrid className="date__grid">
              <CalendarGridHeader>
                {(day) => <CalendarHeaderCell className="date__weekday">{day}</CalendarHeaderCell>}
              </CalendarGridHeader>
              <CalendarGridBody>
                {(date) => <CalendarCell className="date__day" date={date} />}
              </CalendarGridBody>
            </CalendarGrid>
          </Calendar>
        </Dialog>
      </Popover>
    </DatePicker>
  );
}

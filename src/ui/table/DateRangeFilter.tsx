/*
 * Lets a reader filter a column by a span of days, chosen in a calendar that opens from a button.
 * The span itself comes in as `value` and goes out through `onChange`; only whether the calendar
 * is open is kept here.
 */
import { useState } from 'react';
import { Button } from '../button/Button';
import { DateRangeCalendar } from '../dates/LateDateRangeCalendar';
import { Icon } from '../icon/Icon';
import { Popover, PopoverAnchor } from '../popover';
import { Text, useIntl } from '../text';
import type { FilterProps } from './tableColumns';
import { isDateRange } from './tableQuery';

/** The filter of a column of days: from one to another, both included. */
export function DateRangeFilter({ value, onChange, label }: FilterProps) {
  const [isOpen, setOpen] = useState(false);
  const { formatDateTimeRange } = useIntl();
  // The value arrives untyped; whatever isn't a range is treated as no filter.
  const range = isDateRange(value) ? value : undefined;
  // Undefined ends the filter. Either way the calendar closes.
  const choose = (chosen: typeof range) => {
    onChange(chosen);
    setOpen(false);
  };
  // A date with a time but no zone is read as local time. The bare date would mean midnight in
  // UTC, which is still the day before in zones west of it.
  const dayOf = (day: string) => new Date(`${day}T12:00`);
  return (
    <PopoverAnchor open={isOpen} onOpenChange={setOpen} placement="bottom start">
      <button type="button" className="table__filter table__filter--range">
        <span className="unseen">{label}</span>
        {range ? (
          formatDateTimeRange(dayOf(range.start_range), dayOf(range.end_range), {
            month: 'short',
            day: 'numeric',
            year: 'numeric',
          })
        ) : (
          <Text id="table.any_date" />
        )}
        <Icon name="calendar" size="small" />
      </button>
      <Popover size="auto" aria-label={label}>
        <DateRangeCalendar
          aria-label={label}
          value={range && { start: range.start_range, end: range.end_range }}
          onChange={({ start, end }) => choose({ start_range: start, end_range: end })}
        />
        {range && (
          <Button className="calendar__clear" look="tertiary" size="small" onClick={() => choose(undefined)}>
            <Text id="buttons.clear" />
          </Button>
        )}
      </Popover>
    </PopoverAnchor>
  );
}

import { Button } from 'react-aria-components/Button';
import {
  Calendar,
  CalendarCell,
  CalendarGrid,
  CalendarGridBody,
  CalendarGridHeader,
  CalendarHeaderCell,
  CalendarMonthPicker,
  CalendarYearPicker,
} from 'react-aria-components/Calendar';
import { Icon } from '../icon/Icon';
import './calendar.css';

interface Choice {
  'aria-label': string;
  value: string | number;
  onChange: (key: string | number | null) => void;
  items: readonly { id: number; formatted: string }[];
}

/** The device's own list: the quickest way to a month, and to a year long ago. */
const jump = ({ items, value, onChange, ...rest }: Choice) => (
  <select
    {...rest}
    className="calendar__jump"
    value={value}
    onChange={(event) => onChange(Number(event.target.value))}
  >
    {items.map(({ id, formatted }) => (
      <option key={id} value={id}>
        {formatted}
      </option>
    ))}
  </select>
);

/** What every calendar shows: month and year to choose, and the days. */
export const CalendarMonth = () => (
  <>
    <div className="calendar__head">
      <CalendarMonthPicker>{jump}</CalendarMonthPicker>
      <CalendarYearPicker visibleYears={120}>{jump}</CalendarYearPicker>
      <Button slot="previous" className="button button--icon button--small">
        <Icon name="arrow-left" size="small" />
      </Button>
      <Button slot="next" className="button button--icon button--small">
        <Icon name="arrow-right" size="small" />
      </Button>
    </div>
    <CalendarGrid className="calendar__grid" weekdayStyle="short">
      <CalendarGridHeader>
        {(day) => <CalendarHeaderCell className="calendar__weekday">{day}</CalendarHeaderCell>}
      </CalendarGridHeader>
      <CalendarGridBody>{(date) => <CalendarCell className="calendar__day" date={date} />}</CalendarGridBody>
    </CalendarGrid>
  </>
);

/** A month of days. Inside a date field it is tied to it. */
export const DateCalendar = () => (
  <Calendar className="calendar">
    <CalendarMonth />
  </Calendar>
);

import { fromAbsolute, toCalendarDate } from '@internationalized/date';
import { useCallback, useMemo } from 'react';
import { ListBox, ListBoxItem } from 'react-aria-components/ListBox';
import { getTime } from '@/core/formats';
import { useAccount } from '@/ui/contexts';
import { usePhoneLayout } from '@/ui/layout/usePhoneLayout';
import { useMessage } from '@/ui/text';
import { quarterHours } from './quarterHours';
import './time-of-day.css';

const USUAL_QUARTERS = 96;

type Props = {
  /** A moment of the day whose times are offered. */
  selectedDate: number;
  timeZone: string;
  /** The chosen moment; one that lies on no quarter hour is none of those in the list. */
  value: number;
  onChange: (moment: number) => void;
  isAllowed?: (moment: number) => boolean;
  className?: string;
};

/** The quarter hours of a day, on the clock of a time zone. */
export function TimeOfDaySelect({
  selectedDate,
  timeZone,
  value,
  onChange,
  isAllowed = () => true,
  className,
}: Props) {
  const say = useMessage();
  const { time_format_settings: settings } = useAccount();
  const day = toCalendarDate(fromAbsolute(selectedDate, timeZone)).toString();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the times are those of the day, whatever its moment
  const times = useMemo(() => {
    const moments = quarterHours(toCalendarDate(fromAbsolute(selectedDate, timeZone)), timeZone);
    // An hour that comes twice is told apart by the zone's name.
    const format = { weekday: false, date: false, timeZone: moments.length !== USUAL_QUARTERS };
    return moments.map((id) => ({ id, label: getTime(id, format, timeZone, settings) }));
  }, [day, timeZone, settings]);

  // The time that is chosen, or the first that can be, stands in the middle.
  const middle = times.find(({ id }) => id === value) ?? times.find(({ id }) => isAllowed(id));
  // From a column to a row when a tablet is turned, and back.
  const isRow = usePhoneLayout();
  // biome-ignore lint/correctness/useExhaustiveDependencies: what stood in the middle does so again
  const bringToMiddle = useCallback(
    (item: HTMLElement | null) => {
      const box = item?.parentElement;
      if (!item || !box) return;
      box.scrollTop = item.offsetTop - (box.clientHeight - item.offsetHeight) / 2;
      box.scrollLeft = item.offsetLeft - (box.clientWidth - item.offsetWidth) / 2;
    },
    [isRow],
  );

  return (
    <ListBox
      className={className ? `times ${className}` : 'times'}
      aria-label={say('schedule.timezone.time.label')}
      items={times}
      dependencies={[middle, isRow]}
      selectionMode="single"
      disallowEmptySelection
      selectedKeys={[value]}
      disabledKeys={times.filter(({ id }) => !isAllowed(id)).map(({ id }) => id)}
      onSelectionChange={(keys) => {
        const [chosen] = keys as Set<number>;
        if (chosen !== undefined) onChange(Number(chosen));
      }}
    >
      {({ id, label }) => (
        <ListBoxItem
          ref={id === middle?.id ? bringToMiddle : undefined}
          id={id}
          className="times__item"
          textValue={label}
        >
          {label}
        </ListBoxItem>
      )}
    </ListBox>
  );
}

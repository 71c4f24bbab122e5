/*
 * Compares the meeting's start across cities on day-long lanes and lets the organizer change its
 * time or zone. Start, zone and duration come from the form and go back through
 * SchedulingDetailsActions, while the list of compared cities lives in local state and is mirrored
 * to the Platform cache. TimeZoneChoice works out the day's quarter hours and the position of the
 * start; City then draws each lane on the organizer's clock, so that one vertical position means
 * the same moment in every row.
 */
import { fromAbsolute, toCalendarDate, toCalendarDateTime, toZoned } from '@internationalized/date';
import { type CSSProperties, type ReactNode, useMemo, useState } from 'react';
import { getTime } from '@/core/formats';
import { Platform } from '@/core/platform';
import { IconButton } from '@/ui/button/IconButton';
import { useAccount } from '@/ui/contexts';
import { Select } from '@/ui/select/Select';
import { useIntl, useMessage } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { SchedulingDetailsActions, useSchedulingForm } from '../details';
import { quarterHours } from '../time-of-day';
import { type CityEntry, cityKey, cityOptions, findCity, rememberedCity } from './cities';
import './cities.css';

/**
 * Also the unit for zone offsets, which the date library gives in milliseconds.
 */
const HOUR_MS = 3600_000;

/**
 * Cached keys may be outdated or of another type, so each is turned into a string and looked up;
 * one that matches no city is dropped by the empty array. Passed to useState as a function, this
 * runs once per mount.
 */
const storedCities = () =>
  Platform.getCachedTimezones<unknown>().flatMap((key) => rememberedCity(String(key)) ?? []);

/** Hours that the clock there is ahead of the other one, on the day of the meeting. */
const hoursAhead = (moment: number, there: string, here: string) =>
  (fromAbsolute(moment, there).offset - fromAbsolute(moment, here).offset) / HOUR_MS;

/**
 * The same moment in several cities. Another city for the meeting keeps the hour on its clock, and moves the moment;
 * the cities beside it are remembered on this device.
 */
export function TimeZoneChoice() {
  const say = useMessage();
  const { locale } = useIntl();
  const options = useMemo(() => cityOptions(locale), [locale]);
  const form = useSchedulingForm();
  const [start, timeZone, duration] = [form.get('startDateTime'), form.get('timeZone'), form.get('duration')];
  const [cities, setCities] = useState(storedCities);
  // May be undefined for a zone without an entry; the select then shows the zone's identifier as
  // its placeholder.
  const own = findCity('tz', timeZone);
  const day = toCalendarDate(fromAbsolute(start, timeZone));
  const moments = quarterHours(day, timeZone);
  // Index of the last quarter hour not after the start: 14:37 gives the slot of 14:30, which is 58
  // on a day of 96. If no slot qualifies, findLastIndex returns -1 and the maximum makes it 0, a
  // valid position for the slider.
  const place = Math.max(
    0,
    moments.findLastIndex((moment) => moment <= start),
  );
  const { time_format_settings: settings } = useAccount();
  const hour = (moment: number) =>
    getTime(moment, { weekday: false, date: false, timeZone: false }, timeZone, settings);

  // Changes to the compared cities go through here, so that the state and the cached keys stay in
  // step.
  const keep = (next: readonly CityEntry[]) => {
    setCities([...next]);
    Platform.cacheTimezones(next.map(cityKey));
  };
  const move = ({ tz }: CityEntry) => {
    // The clock reading is taken in the old zone and then placed in the new one: 15:00 in Berlin
    // becomes 15:00 in New York, usually six hours later as a moment. Setting the zone alone would
    // keep the moment and change the hour the organizer picked.
    const clock = toCalendarDateTime(fromAbsolute(start, timeZone));
    SchedulingDetailsActions.setTimeZone(tz);
    SchedulingDetailsActions.setStartDateTime(toZoned(clock, tz).toDate().getTime());
  };
  const add = (entry: CityEntry) => {
    // Comparison by identity works because remembered cities and select options both hold the same
    // objects from CITY_TIMEZONES. Copying an entry on the way would let duplicates in.
    if (cities.includes(entry))
      Toasts.success(say('schedule.timezone.duplicate_added', { timezone: entry.name }));
    else keep([...cities, entry]);
  };
  // Percentages of the lane's width for the stylesheet. Slot 58 of 96 gives 60.4%; the duration is
  // in minutes, of which 14.4 are one percent of a day, so an hour is about 4.2% long.
  const line = { '--now': `${(place / moments.length) * 100}%`, '--long': `${duration / 14.4}%` };
  return (
    <>
      <ol className="cities" style={line as CSSProperties}>
        <li className="cities__line">
          <span className="cities__hours">
            {[0, 6, 12, 18, 24].map((hours) => (
              <span key={hours}>{hour((moments[0] ?? start) + hours * HOUR_MS)}</span>
            ))}
            <input
              type="range"
              className="cities__grip"
              aria-label={say('schedule.timezone.time.label')}
              aria-valuetext={hour(start)}
              min={0}
              max={moments.length - 1}
              value={place}
              onChange={({ target }) =>
                SchedulingDetailsActions.setStartDateTime(moments[Number(target.value)])
              }
            />
          </span>
        </li>
        <City zone={timeZone} moment={start} ownZone={timeZone}>
          <Select
            id="timezone-select"
            className="cities__own"
            aria-label={say('schedule.timezone.title')}
            options={options}
            value={own?.name}
            placeholder={timeZone}
            valueRenderer={({ entry }) => entry.name}
            onChange={(option) => option && move(option.entry)}
          />
        </City>
        {cities.map((entry) => (
          <City
            key={cityKey(entry)}
            zone={entry.tz}
            moment={start}
            ownZone={timeZone}
            onRemove={() => keep(cities.filter((one) => one !== entry))}
          >
            <b className="strong">{entry.name}</b>
          </City>
        ))}
      </ol>
      <Select
        id="add-timezone"
        className="cities__add"
        aria-label={say('schedule.timezone.add')}
        placeholder={say('schedule.timezone.add')}
        options={options}
        value={null}
        onChange={(option) => option && add(option.entry)}
      />
    </>
  );
}

type CityProps = {
  zone: string;
  moment: number;
  ownZone: string;
  onRemove?: () => void;
  children: ReactNode;
};

/**
 * Hours on the city's own clock, with the end not included: 22:00 is already night, 7:00 no longer
 * is.
 */
const MORNING = 7;
const WORK = [9, 17] as const;
const NIGHT = 22;

/** What part of the organizer's day is between two hours there: two parts where it goes over midnight. */
function spans(from: number, to: number, ahead: number): readonly [number, number][] {
  // The remainder is taken twice because % keeps the sign in JavaScript. For 7 to 22 in a city 9
  // hours ahead, 7 - 9 is -2, which becomes 22; the end is then 37, so the result is 0 to 13 and
  // 22 to 24.
  const start = (((from - ahead) % 24) + 24) % 24;
  const end = start + to - from;
  return end <= 24
    ? [[start, end]]
    : [
        [0, end - 24],
        [start, 24],
      ];
}
/**
 * A lane is 24 hours wide, so an hour divided by 0.24 is its percentage: 6 becomes 25%.
 */
const span = ([from, to]: readonly [number, number]) =>
  ({ '--from': `${from / 0.24}%`, '--to': `${to / 0.24}%` }) as CSSProperties;

/** One city: thin where people are awake, thick where they are at work. */
function City({ zone, moment, ownZone, onRemove, children }: CityProps) {
  const say = useMessage();
  const { time_format_settings: settings } = useAccount();
  // Can be negative or a fraction, as with 5.5 for a zone half an hour off; the text below takes
  // the size and puts the direction in its wording.
  const ahead = hoursAhead(moment, zone, ownZone);
  // Read in the city's zone, for the night look and the clock's hands. At 15:30 the hour hand
  // turns 30 * 3 + 15 = 105 degrees and the minute hand 180.
  const { hour, minute } = fromAbsolute(moment, zone);
  const isNight = hour < MORNING || hour >= NIGHT;
  const offset =
    ahead === 0
      ? say('schedule.timezone.offset.same')
      : say(`schedule.timezone.offset.${ahead > 0 ? 'ahead' : 'behind'}`, { hour: Math.abs(ahead) });
  return (
    <li className="cities__line">
      <span className="cities__who">
        <svg className={isNight ? 'clock clock--night' : 'clock'} viewBox="0 0 24 24" aria-hidden="true">
          <circle cx="12" cy="12" r="10" />
          <path d="M12 12V8" transform={`rotate(${30 * (hour % 12) + minute / 2} 12 12)`} />
          <path d="M12 12V5.5" transform={`rotate(${6 * minute} 12 12)`} />
        </svg>
        <span className="cities__two">
          {children}
          <span className="small quiet">{offset}</span>
        </span>
      </span>
      <span className="cities__lane" aria-hidden>
        {spans(MORNING, NIGHT, ahead).map((part) => (
          <i key={part[0]} style={span(part)} />
        ))}
        {spans(WORK[0], WORK[1], ahead).map((part) => (
          <b key={part[0]} style={span(part)} />
        ))}
      </span>
      <span className="cities__two">
        <b className="strong">
          {getTime(moment, { weekday: false, date: false, timeZone: false }, zone, settings)}
        </b>
        <span className="small quiet">{getTime(moment, 'dddd', zone)}</span>
      </span>
      {onRemove && (
        <IconButton
          className="cities__remove"
          icon="remove"
          size="small"
          label={say('buttons.remove')}
          onClick={onRemove}
        />
      )}
    </li>
  );
}

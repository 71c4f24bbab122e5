import type { ValueOf } from './ValueOf';

export const TimeDisplay = { TWELVE_HOURS: '12hr', TWENTY_FOUR_HOURS: '24hr' } as const;
export type TimeDisplay = ValueOf<typeof TimeDisplay>;

export const DEFAULT_DATE_TIME_FORMAT = 'dddd, MMMM D YYYY h:mm A z';
export const DATE_TIME_ZONE_FORMAT = 'MMM D YYYY h:mm A z';
export const DATE_ZONE_FORMAT = 'MMM D YYYY z';
export const DATE_FORMAT = 'MMM D YYYY';
export const FILTER_DATE_FORMAT = 'LL z';
export const MONTH_FORMAT = 'YYYY-MM';

/** What a time text holds; the account's `TimeFormatSettings` say how it is written. */
export interface TimeFormatOptions {
  /** Short names of months and weekdays. */
  abbreviate: boolean;
  weekday: boolean;
  date: boolean;
  year: boolean;
  time: boolean;
  timeZone: boolean;
}

const nothing = { abbreviate: false, weekday: false, date: false, year: false, time: false, timeZone: false };
const options = (wanted: Partial<TimeFormatOptions>): Readonly<TimeFormatOptions> =>
  Object.freeze({ ...nothing, ...wanted });

export const DEFAULT_TIME_FORMAT_OPTIONS = options({
  weekday: true,
  date: true,
  year: true,
  time: true,
  timeZone: true,
});
export const FULL_ABBREVIATED = options({ ...DEFAULT_TIME_FORMAT_OPTIONS, abbreviate: true });
export const DATE_TIME_ZONE_ABBREVIATED = options({ ...FULL_ABBREVIATED, weekday: false });
export const DATE_TIME_ABBREVIATED = options({ ...DATE_TIME_ZONE_ABBREVIATED, timeZone: false });
export const TIME_ONLY = options({ time: true });
export const WEEKDAY_DATE_TIME = options({ weekday: true, date: true, time: true });
export const WEEKDAY_DATE_YEAR = options({ weekday: true, date: true, year: true });
export const WEEKDAY_DATE_YEAR_ABBREVIATED = options({ ...WEEKDAY_DATE_YEAR, abbreviate: true });

/** How an account writes times. */
export interface TimeFormatSettings {
  time_24hr: boolean;
  hm_separator: string;
  md_format: string;
  /** A comma between the date and the year. */
  md_y_comma: boolean;
}

export const DEFAULT_TIME_FORMAT_SETTINGS: Readonly<TimeFormatSettings> = Object.freeze({
  time_24hr: false,
  hm_separator: ':',
  md_format: 'M D',
  md_y_comma: true,
});

const EUROPEAN = { time_24hr: true, hm_separator: ':', md_y_comma: false };
const USUAL_FORMATS: Readonly<Record<string, Readonly<TimeFormatSettings>>> = {
  es: { ...EUROPEAN, md_format: 'D M' },
  fr: { ...EUROPEAN, md_format: 'D M' },
  de: { ...EUROPEAN, md_format: 'D. M' },
};
/** How people write times in a language ("de", "de-CH") as long as they have chosen nothing else. */
export const usualTimeFormat = (language = 'en'): Readonly<TimeFormatSettings> =>
  USUAL_FORMATS[language.slice(0, 2)] ?? DEFAULT_TIME_FORMAT_SETTINGS;

/** Whether somebody writes times in a way of their own, and not just as people of their language do. */
export function isOwnTimeFormat(settings: Partial<TimeFormatSettings>, language?: string): boolean {
  const usual = usualTimeFormat(language);
  const keys = Object.keys(usual) as (keyof TimeFormatSettings)[];
  return keys.some((key) => settings[key] !== undefined && settings[key] !== usual[key]);
}

/** What the account settings offer. Brackets keep the letter from being read as the hour. */
export const TIME_SEPARATORS = [':', ' [h] ', '.'] as const;
export const DATE_FORMATS = [
  { md_format: 'M D', md_y_comma: true },
  { md_format: 'D M', md_y_comma: false },
  { md_format: 'D. M', md_y_comma: false },
] as const;

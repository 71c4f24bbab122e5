export type RecurrencePeriod = 'daily' | 'weekly' | 'monthly';

/** How a meeting is repeated. Every count and day number is a text of digits. */
export interface RecurringSettings {
  readonly type: 'once' | 'recurring';
  /** The one of the three parts below that counts. */
  readonly period: RecurrencePeriod;
  readonly daily: {
    readonly every: string;
    /** "weekday": from Monday to Friday. */
    readonly mode: 'n_days' | 'weekday';
  };
  readonly weekly: {
    readonly every: string;
    /** "0" is Sunday. */
    readonly day?: readonly string[];
  };
  readonly monthly: {
    /** A fixed day of the month, or for instance its second Monday. */
    readonly mode: 'day_month' | 'month_day';
    readonly day: string;
    readonly every_n_months: string;
    /** "5" is the last. */
    readonly nth_day_of_month: string;
    /** A day of the week, or "day" for any. */
    readonly day_of_month: string;
    readonly n_months: string;
  };
  readonly ending: {
    readonly mode: 'none' | 'n_occurrences';
    /** "none" for a series without an end. */
    readonly n_occurrences: string;
    readonly date: '';
    readonly end_date: '';
  };
}

export const MAX_RECURRING_OCCURRENCES = 12;

/** A single meeting. */
export const DEFAULT_RECURRING_SETTINGS: RecurringSettings = {
  type: 'once',
  period: 'daily',
  daily: { every: '1', mode: 'n_days' },
  weekly: { every: '1' },
  monthly: {
    mode: 'day_month',
    day: '1',
    every_n_months: '1',
    nth_day_of_month: '1',
    day_of_month: 'day',
    n_months: '1',
  },
  ending: { mode: 'none', n_occurrences: 'none', date: '', end_date: '' },
};

export { describeRecurrence } from './describeRecurrence';
export { firstFitting, fitsRecurrence, occurrences, weekdayOf } from './occurrences';
export {
  DEFAULT_RECURRING_SETTINGS,
  MAX_RECURRING_OCCURRENCES,
  type RecurrencePeriod,
  type RecurringSettings,
} from './RecurringSettings';
export { validateRecurrence } from './validateRecurrence';

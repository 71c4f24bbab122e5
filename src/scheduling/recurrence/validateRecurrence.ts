/*
 * Checks the daily and weekly parts of recurrence settings and returns the id of the first message
 * that applies, or undefined.
 */
import type { MessageId } from '@/locales';
import type { RecurringSettings } from './RecurringSettings';

/**
 * The digits are tested first because `Number` alone would also take "1e2" or " 7 ". Both bounds
 * are included.
 */
const isCount = (text: string, most: number) =>
  /^\d+$/.test(text) && Number(text) >= 1 && Number(text) <= most;

/** What is wrong with it, if anything is. */
export function validateRecurrence({ period, daily, weekly }: RecurringSettings): MessageId | undefined {
  if (period === 'daily' && daily.mode === 'n_days' && !isCount(daily.every, 365))
    return 'schedule.recurring.errors.daily_every_invalid';
  if (period !== 'weekly') return undefined;
  if (!isCount(weekly.every, 52)) return 'schedule.recurring.errors.weekly_weeks_invalid';
  // A missing list of days and an empty one are treated alike.
  return weekly.day?.length ? undefined : 'schedule.recurring.errors.weekly_must_check_one_or_more_days';
}

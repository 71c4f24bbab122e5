/*
 * Puts the length and the time of a meeting into translated words. WhenText reads the form through
 * its hook, so the sentence follows each change.
 */
import type { ReactNode } from 'react';
import { getTime } from '@/core/formats';
import { useAccount } from '@/ui/contexts';
import { type Say, Text, useMessage } from '@/ui/text';
import { useSchedulingForm } from './useSchedulingForm';

/** A length of time in words. */
export function durationText(say: Say, duration: number): string {
  // 90 gives 1 and 30, 120 gives hours alone, and 0 ends up as "0 minutes" because hours are
  // tested first.
  const [hours, minutes] = [Math.floor(duration / 60), duration % 60];
  if (hours === 0) return say('conference_duration.minutes', { minutes });
  if (minutes === 0) return say('conference_duration.hours', { hours });
  return say('conference_duration.hours_and_minutes', { hours, minutes });
}

/** When the meeting is, in a sentence. `duration` can be something to choose it with. */
export function WhenText({ duration }: { duration?: ReactNode }) {
  const say = useMessage();
  const form = useSchedulingForm();
  const { time_format_settings: settings } = useAccount();
  const start = form.get('startDateTime');
  // The year is asked for only when it isn't the current one.
  const year = new Date(start).getFullYear() !== new Date().getFullYear();
  const time = getTime(start, { year }, form.get('timeZone'), settings);
  // A given node takes the place of the words inside the sentence.
  const length = duration ?? durationText(say, form.get('duration'));
  return form.isSeries() ? (
    <Text
      id="schedule.date.when_recurring"
      values={{ time, duration: length, recurringDescription: form.getRecurringDescription(say) }}
    />
  ) : (
    <Text id="schedule.date.when" values={{ time, duration: length }} />
  );
}

/*
 * Describes the repetition entry of the wizard, which shows the series in words or says that there
 * is none.
 */
import { Features } from '@/core/features';
import { late } from '@/ui/loading/late';
import { SchedulingDetailsStore as Form } from '../../details';
import type { Setting } from '../../wizard/Step';

export const recurring: Setting = {
  id: 'recurring',
  label: 'schedule.recurring.repeats',
  // All three conditions must hold; the episode scheduler's flag hides this entry when it is on.
  isListed: () =>
    !Form.get('isWebinar') &&
    !Features.enabled('FEATURE_FLAG_EPISODE_SCHEDULER') &&
    Form.canEditRecurringSettings(),
  value: (say) => (Form.isRecurring() ? Form.getRecurringDescription(say) : say('schedule.recurring.never')),
  Edit: late(async () => (await import('./RecurrenceEditor')).RecurrenceEditor),
};

/*
 * Describes the polls entry of the wizard: it is listed behind a feature flag, summed up by a
 * count and edited in a panel that is imported on demand.
 */
import { Features } from '@/core/features';
import { late } from '@/ui/loading/late';
import { SchedulingDetailsStore as Form } from '../../details';
import type { Setting } from '../../wizard/Step';

export const poll: Setting = {
  id: 'poll',
  label: 'schedule.poll.title',
  isListed: () => Features.enabled('FEATURE_FLAG_POLL'),
  // With `||`, a count of 0 gives way to the words for none; `??` would show "0".
  value: (say) => String(Form.get('polls').length || say('schedule.none')),
  Edit: late(async () => (await import('./PollsSetting')).PollsSetting),
};

/*
 * Describes the outside stream as a setting of the scheduling form, with a panel that is imported
 * on demand.
 */
import { LocalKeys } from '@/core/constants';
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { late } from '@/ui/loading/late';
import { SchedulingDetailsStore as Form } from '../../details';
import type { Setting } from '../../wizard/Step';

export const broadcast: Setting = {
  id: 'broadcast_stream',
  label: 'broadcast_stream.name',
  // Both flags have to be on, and the locally kept value must differ from the fallback passed to
  // `get`.
  isListed: () =>
    Features.enabled('FEATURE_FLAG_STREAMING') &&
    Features.enabled('FEATURE_FLAG_ORVIK_STREAMING') &&
    Platform.local.get(LocalKeys.BROADCAST_URL, '') !== '',
  // With `||` an empty address reads as none too, which `??` would let through.
  value: (say) => Form.get('broadcastStreamUrl') || say('schedule.none'),
  Edit: late(async () => (await import('./BroadcastSetting')).BroadcastSetting),
};

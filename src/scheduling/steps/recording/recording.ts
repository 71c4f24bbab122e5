import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { late } from '@/ui/loading/late';
import { SchedulingDetailsStore as Form } from '../../details';
import type { Setting } from '../../wizard/Step';

export const recording: Setting = {
  id: 'recording',
  label: 'schedule.recording.title',
  // The phone app doesn't speak of what its brand hasn't got.
  isListed: () =>
    !Form.get('isWebinar') && (!Platform.isPhoneShell() || Features.enabled('FEATURE_FLAG_RECORDING')),
  value: (say) =>
    say(
      Form.get('autoRecord')
        ? `auto_record_type.${Form.get('autoRecordType')}`
        : 'schedule.recording.by_hand',
    ),
  Edit: late(async () => (await import('./RecordingSetting')).RecordingSetting),
};

import { Features } from '@/core/features';
import { late } from '@/ui/loading/late';
import { SchedulingDetailsStore as Form } from '../../details';
import type { Setting } from '../../wizard/Step';

export const recording: Setting = {
  id: 'recording',
  label: 'schedule.recording.title',
  // People who chose it without having it would wait for a recording that is never made.
  isListed: () => !Form.get('isWebinar') && Features.enabled('FEATURE_FLAG_RECORDING'),
  value: (say) =>
    say(
      Form.get('autoRecord')
        ? `auto_record_type.${Form.get('autoRecordType')}`
        : 'schedule.recording.by_hand',
    ),
  Edit: late(async () => (await import('./RecordingSetting')).RecordingSetting),
};

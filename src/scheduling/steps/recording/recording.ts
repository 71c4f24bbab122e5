import { late } from '@/ui/loading/late';
import { SchedulingDetailsStore as Form } from '../../details';
import type { Setting } from '../../wizard/Step';

export const recording: Setting = {
  id: 'recording',
  label: 'schedule.recording.title',
  isListed: () => !Form.get('isWebinar'),
  value: (say) =>
    say(
      Form.get('autoRecord')
        ? `auto_record_type.${Form.get('autoRecordType')}`
        : 'schedule.recording.by_hand',
    ),
  Edit: late(async () => (await import('./RecordingSetting')).RecordingSetting),
};

import { Features } from '@/core/features';
import { late } from '@/ui/loading/late';
import { SchedulingDetailsStore as Form } from '../../details';
import { mayStreamByItself } from '../../options/streamsByItself';
import type { Setting } from '../../wizard/Step';

/** Whether the live stream that is planned is to be heard in its podcast afterwards: then it is recorded, too. */
export const becomesEpisode = () => Form.get('showId') !== undefined && Form.get('publishAsPodcast');

export const recording: Setting = {
  id: 'recording',
  label: 'schedule.recording.title',
  // People who chose it without having it would wait for a recording that is never made.
  isListed: () => !Form.get('isWebinar') && Features.enabled('FEATURE_FLAG_RECORDING'),
  value(say) {
    const [autoRecord, autoRecordType] = [Form.get('autoRecord'), Form.get('autoRecordType')];
    const isLive = Form.get('autoStream') && mayStreamByItself({ autoRecord, autoRecordType });
    const isForPodcast = becomesEpisode();
    const recording = say(
      autoRecord
        ? `auto_record_type.${autoRecordType}`
        : isForPodcast
          ? 'schedule.recording.for_podcast'
          : 'schedule.recording.by_hand',
    );
    if (!isLive) return recording;
    return autoRecord || isForPodcast
      ? say('schedule.recording.and_live', { recording })
      : say('schedule.recording.live');
  },
  Edit: late(async () => (await import('./RecordingSetting')).RecordingSetting),
};

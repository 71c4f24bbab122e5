import { late } from '@/ui/loading/late';
import { SchedulingDetailsStore as Form } from '../../details';
import type { Setting } from '../../wizard/Step';

export const webinar: Setting = {
  id: 'webinar',
  label: 'schedule.webinar.options',
  isListed: () => Form.get('isWebinar'),
  value: (say) =>
    say(
      Form.get('requireRegistration') ? 'schedule.webinar.with_registration' : 'schedule.webinar.open_to_all',
    ),
  Edit: late(async () => (await import('./WebinarSetting')).WebinarSetting),
};

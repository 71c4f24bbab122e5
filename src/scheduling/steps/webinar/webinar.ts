import { late } from '@/ui/loading/late';
import { SchedulingDetailsStore as Form } from '../../details';
import type { Setting } from '../../wizard/Step';

export const webinar: Setting = {
  id: 'webinar',
  label: 'schedule.webinar.options',
  isListed: () => Form.get('isWebinar'),
  // one line has no room for both: that nobody can practise first is what a host must know
  value: (say) =>
    say(
      Form.get('autoStream')
        ? 'schedule.webinar.live_at_once'
        : Form.get('requireRegistration')
          ? 'schedule.webinar.with_registration'
          : 'schedule.webinar.open_to_all',
    ),
  Edit: late(async () => (await import('./WebinarSetting')).WebinarSetting),
};

import { late } from '@/ui/loading/late';
import { SchedulingDetailsStore as Form } from '../../details';
import type { Question } from '../../wizard/Step';

export const date: Question = {
  id: 'date',
  title: () => (Form.get('isWebinar') ? 'schedule.date.webinar_title' : 'schedule.date.title'),
  isAnswered: () => Form.isSubjectValid() && Form.isStartDateTimeValid(),
  Ask: late(async () => (await import('./DateStep')).DateStep),
};

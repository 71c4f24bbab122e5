import type { MessageId } from '@/locales';
import { SchedulingDetailsStore as Form } from '../../details';

/** What is being planned here. */
export function dateTitle(): MessageId {
  if (Form.get('isWebinar')) return 'schedule.date.webinar_title';
  return Form.get('isPormielStudio') ? 'schedule.pormiel.studio.title' : 'schedule.date.title';
}

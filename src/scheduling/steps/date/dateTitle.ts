/*
 * Picks the heading by rank: a show name comes first, then a webinar, then the Pormiel studio,
 * then the plain title.
 */
import type { Message } from '@/locales';
import { SchedulingDetailsStore as Form } from '../../details';

/** What is being planned here. */
export function dateTitle(): Message {
  const show = Form.get('showName');
  if (show) return { id: 'schedule.pormiel.data.title', values: { show } };
  if (Form.get('isWebinar')) return 'schedule.date.webinar_title';
  return Form.get('isPormielStudio') ? 'schedule.pormiel.studio.title' : 'schedule.date.title';
}

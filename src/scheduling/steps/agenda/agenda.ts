/*
 * Describes the agenda as a setting: always listed, summed up by its own text, and edited in a
 * panel that is imported on demand.
 */
import { late } from '@/ui/loading/late';
import { SchedulingDetailsStore as Form } from '../../details';
import type { Setting } from '../../wizard/Step';

export const agenda: Setting = {
  id: 'agenda',
  label: 'schedule.date.agenda',
  isListed: () => true,
  value: (say) => (Form.isAgendaBlank() ? say('schedule.none') : Form.get('agenda')),
  Edit: late(async () => (await import('./AgendaSetting')).AgendaSetting),
};

import { late } from '@/ui/loading/late';
import { SchedulingDetailsStore as Form } from '../../details';
import type { Question } from '../../wizard/Step';

export const participants: Question = {
  id: 'participants',
  title: () => (Form.get('isWebinar') ? 'schedule.panelists.title' : 'schedule.participants.question'),
  isAnswered: () => true,
  Ask: late(async () => (await import('./ParticipantsStep')).ParticipantsStep),
};

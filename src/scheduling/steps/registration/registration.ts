/*
 * Describes the registration question of the wizard, asked only for webinars that require
 * registration.
 */
import { late } from '@/ui/loading/late';
import { SchedulingDetailsStore as Form } from '../../details';
import type { Question } from '../../wizard/Step';
import { RegistrationAnswer } from './RegistrationAnswer';

export const registration: Question = {
  id: 'registration',
  title: () => 'schedule.registration.title',
  isAsked: () => Form.get('isWebinar') && Form.get('requireRegistration'),
  // Choosing no further questions is an answer, too, so this step never holds anybody up.
  isAnswered: () => true,
  Ask: late(async () => (await import('./RegistrationStep')).RegistrationStep),
  Answer: RegistrationAnswer,
};

import { SchedulingDetailsStore as Form } from '../../details';
import type { Question } from '../../wizard/Step';
import { DateAnswer } from './DateAnswer';
import { DateStep } from './DateStep';

export const date: Question = {
  id: 'date',
  title: () => (Form.get('isWebinar') ? 'schedule.date.webinar_title' : 'schedule.date.title'),
  isAnswered: () => Form.isSubjectValid() && Form.isStartDateTimeValid(),
  Ask: DateStep,
  Answer: DateAnswer,
};

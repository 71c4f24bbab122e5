/*
 * Joins step, answer and title into one wizard question, answered once subject and start are both
 * valid.
 */
import { SchedulingDetailsStore as Form } from '../../details';
import type { Question } from '../../wizard/Step';
import { DateAnswer } from './DateAnswer';
import { DateStep } from './DateStep';
import { dateTitle } from './dateTitle';

export const date: Question = {
  id: 'date',
  title: dateTitle,
  isAnswered: () => Form.isSubjectValid() && Form.isStartDateTimeValid(),
  Ask: DateStep,
  Answer: DateAnswer,
};

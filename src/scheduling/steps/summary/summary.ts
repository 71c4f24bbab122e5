/*
 * Describes the summary question to the wizard: it counts as answered while the start is valid,
 * and its view is imported dynamically.
 */
import { late } from '@/ui/loading/late';
import { SchedulingDetailsStore as Form } from '../../details';
import type { Question } from '../../wizard/Step';
import { ScheduleButton } from './ScheduleButton';

export const summary: Question = {
  id: 'summary',
  title: () => 'schedule.summary.question',
  isAnswered: () => Form.isStartDateTimeValid(),
  Ask: late(async () => (await import('./SummaryStep')).SummaryStep),
  Button: ScheduleButton,
};

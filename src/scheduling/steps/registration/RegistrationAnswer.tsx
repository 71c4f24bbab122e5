/*
 * Sums up the registration step in one line: the chosen questions, or the plain title when there
 * are none.
 */
import { Text, useMessage } from '@/ui/text';
import { useSchedulingForm } from '../../details';
import { QUESTIONS } from './questions';

export function RegistrationAnswer() {
  const say = useMessage();
  const chosen = useSchedulingForm().get('registrationQuestions');
  // Filtering `QUESTIONS` keeps its order, not that of the clicks: a choice of [9, 4] is listed as
  // 4, 9.
  const asked = QUESTIONS.filter((id) => chosen.includes(id));
  const questions = asked.map((id) => say(`call_preview.webinar.questions.${id}`)).join(', ');
  return (
    <p>
      {questions ? (
        <Text id="schedule.registration.asked" values={{ questions }} />
      ) : (
        <Text id="schedule.registration.title" />
      )}
    </p>
  );
}

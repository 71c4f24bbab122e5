import { Text, useMessage } from '@/ui/text';
import { useSchedulingForm } from '../../details';
import { QUESTIONS } from './questions';

export function RegistrationAnswer() {
  const say = useMessage();
  const chosen = useSchedulingForm().get('registrationQuestions');
  const asked = QUESTIONS.filter((id) => chosen.includes(id));
  return (
    <p>
      <Text id="schedule.registration.title" />
      {asked.length > 0 && `: ${asked.map((id) => say(`call_preview.webinar.questions.${id}`)).join(', ')}`}
    </p>
  );
}

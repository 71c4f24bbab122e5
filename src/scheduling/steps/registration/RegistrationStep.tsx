/*
 * Shows a checkbox for each question that can be asked at registration and writes every click
 * straight to the scheduling form. The boxes are drawn from the form's list of ids, so there is no
 * draft to save or throw away.
 */
import { Checkbox } from '@/ui/form/Checkbox';
import { Text } from '@/ui/text';
import { SchedulingDetailsActions, useSchedulingForm } from '../../details';
import { QUESTIONS } from './questions';

/** What people tell about themselves to watch a webinar. */
export function RegistrationStep() {
  const chosen = useSchedulingForm().get('registrationQuestions');
  // The action gets a whole new list, and the held one isn't changed: with [4, 7], clicking 4
  // gives [7] and clicking 9 gives [4, 7, 9].
  const flip = (id: number) =>
    SchedulingDetailsActions.setRegistrationQuestions(
      chosen.includes(id) ? chosen.filter((one) => one !== id) : [...chosen, id],
    );
  return (
    <>
      <h1 className="display">
        <Text id="schedule.registration.title" />
      </h1>
      <div className="stack">
        <p>
          <Text id="schedule.registration.attendees_are" />{' '}
          <Text id="schedule.registration.required_fields" />
        </p>
        <fieldset className="stack stack--tight">
          <legend className="strong">
            <Text id="schedule.registration.select_registration" />
          </legend>
          {QUESTIONS.map((id) => (
            <Checkbox key={id} checked={chosen.includes(id)} onChange={() => flip(id)}>
              <Text id={`call_preview.webinar.questions.${id}`} />
            </Checkbox>
          ))}
        </fieldset>
      </div>
    </>
  );
}

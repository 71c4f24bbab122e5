/*
 * Shows the chosen subject and the time sentence, both from the scheduling form.
 */
import { useSchedulingForm, WhenText } from '../../details';

export function DateAnswer() {
  const subject = useSchedulingForm().get('subject');
  return (
    <>
      <h2 className="title fs-exclude">{subject}</h2>
      <p>
        <WhenText />
      </p>
    </>
  );
}

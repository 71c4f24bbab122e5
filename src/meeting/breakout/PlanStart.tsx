/*
 * Asks for a number of rooms and for the way to fill them, and hands both to the caller without
 * planning anything itself. The number is kept as the text in the field while it is typed. It is
 * brought within the bounds when the field loses focus, and once more on submit.
 */
import { type FormEvent, useState } from 'react';
import { Button } from '@/ui/button/Button';
import { Field } from '@/ui/form/Field';
import { Radio } from '@/ui/form/Radio';
import { useTypingOver } from '@/ui/form/useTypingOver';
import { ModalFooter } from '@/ui/modal';
import { Text, useMessage } from '@/ui/text';
import { clampCount, FEWEST, MOST } from './plan';

interface Props {
  /** How many there are to split up. */
  people: number;
  onCancel: () => void;
  /**
   * The count is within the bounds by then; `isFilled` is true for the automatic choice and false
   * for the manual one.
   */
  onNext: (count: number, isFilled: boolean) => void;
}

/** The question before: how many rooms, and who decides who goes where. */
export function PlanStart({ people, onCancel, onNext }: Props) {
  const say = useMessage();
  const typingOver = useTypingOver();
  // Kept as text so that the field can be empty while someone types. `Number('')` would be 0,
  // which is why an empty text is tested for before each clamp.
  const [count, setCount] = useState('2');
  const [isFilled, setFilled] = useState(true);
  // people type "12" with a "1" first: the bounds hold when they are done
  const clamp = () => count && setCount(String(clampCount(Number(count))));
  const submit = (event: FormEvent) => {
    // Without this the browser would send the form itself and load the page anew.
    event.preventDefault();
    // Enter submits while the field still has the focus, so `clamp` may not have run. An empty
    // field does nothing.
    if (count) onNext(clampCount(Number(count)), isFilled);
  };
  // The note under the automatic choice rounds up and doesn't go below 2: 5 people in 2 rooms read
  // 3, and 2 people in 2 rooms read 2 rather than 1. `noValidate` keeps the browser from refusing
  // a number that submitting would clamp.
  return (
    <form className="stack" noValidate onSubmit={submit}>
      <Field label={<Text id="breakout_admin_modal.intro_form.create_num" />}>
        {({ 'aria-labelledby': _, ...control }) => (
          <input
            {...control}
            className="field__input breakouts__count"
            type="number"
            inputMode="numeric"
            {...typingOver}
            min={FEWEST}
            max={MOST}
            aria-label={say('aria-label.breakout.number-of-rooms')}
            value={count}
            onChange={({ target }) => setCount(target.value)}
            onBlur={clamp}
          />
        )}
      </Field>
      <fieldset className="stack stack--tight">
        <legend className="unseen">
          <Text id="breakout_admin_modal.title" />
        </legend>
        <Radio
          name="breakout-assignment"
          checked={isFilled}
          onChange={() => setFilled(true)}
          note={
            count && (
              <Text
                id="breakout_admin_modal.intro_form.each"
                values={{ count: Math.max(2, Math.ceil(people / clampCount(Number(count)))) }}
              />
            )
          }
        >
          <Text id="breakout_admin_modal.intro_form.auto" />
        </Radio>
        <Radio name="breakout-assignment" checked={!isFilled} onChange={() => setFilled(false)}>
          <Text id="breakout_admin_modal.intro_form.manual" />
        </Radio>
      </fieldset>
      <ModalFooter>
        <Button look="tertiary" onClick={onCancel}>
          <Text id="buttons.cancel" />
        </Button>
        <Button type="submit">
          <Text id="breakout_admin_modal.next" />
        </Button>
      </ModalFooter>
    </form>
  );
}

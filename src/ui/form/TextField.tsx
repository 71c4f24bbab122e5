/*
 * Puts a plain input into a `Field`, whose control props are spread last so that label, note and
 * input stay tied by the same ids.
 */
import type { InputHTMLAttributes, ReactNode, Ref } from 'react';
import { classes } from '../classes';
import { Field } from './Field';
import { useTypingOver } from './useTypingOver';

type Props = InputHTMLAttributes<HTMLInputElement> & {
  label: ReactNode;
  note?: ReactNode;
  error?: ReactNode;
  ref?: Ref<HTMLInputElement>;
  /** Classes of the whole field; `className` is the input's. */
  fieldClassName?: string;
};

/** A line to type in. */
export function TextField({ label, note, error, id, className, fieldClassName, ...input }: Props) {
  // Hooks must run on each render, whatever the type; only number inputs get the result, and the
  // owner's props override it.
  const typingOver = useTypingOver();
  return (
    <Field label={label} note={note} error={error} id={id} className={fieldClassName}>
      {(control) => (
        <input
          className={classes('field__input', className)}
          {...(input.type === 'number' && typingOver)}
          {...input}
          {...control}
        />
      )}
    </Field>
  );
}

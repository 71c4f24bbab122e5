import { type ComponentType, createElement, type ReactNode, useState } from 'react';
import { Field } from './Field';

type Props = {
  /** The label. It always stands above the field, so that it can be read while something is typed. */
  placeholder?: ReactNode;
  /** The inner element: an input, or a component that takes `value` and `onChange`. */
  elementType?: 'input' | 'textarea' | ComponentType<never>;
  value?: unknown;
  /** Gets what the inner element reported: an input event, or a plain value such as a date. */
  onChange?: (change: never) => void;
  id?: string;
  type?: string;
  className?: string;
  /** A line under the field; an error takes its place. */
  note?: ReactNode;
  error?: ReactNode;
  // Whatever the inner element takes besides.
  [property: string]: unknown;
};

const reported = (change: unknown) => {
  const target = (change as { target?: { value: unknown } } | null | undefined)?.target;
  return target ? target.value : change;
};

/** A field that keeps what is typed by itself, until its owner hands down another `value`. */
export function FloatingLabel({
  placeholder,
  elementType = 'input',
  value,
  onChange,
  id,
  type = 'text',
  className = 'field__input',
  note,
  error,
  ...rest
}: Props) {
  const [typed, setTyped] = useState(value);
  const [given, setGiven] = useState(value);
  if (given !== value) {
    setGiven(value);
    setTyped(value);
  }
  return (
    <Field label={placeholder} note={note} error={error} id={id}>
      {(control) =>
        createElement(elementType as 'input', {
          ...rest,
          ...control,
          type: elementType === 'textarea' ? undefined : type,
          className,
          value: (typed ?? '') as string,
          onChange: (change: unknown) => {
            onChange?.(change as never);
            setTyped(reported(change));
          },
        })
      }
    </Field>
  );
}

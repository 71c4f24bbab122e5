import {
  type ComponentType,
  createElement,
  type FocusEvent,
  type ReactNode,
  type Ref,
  useId,
  useState,
} from 'react';
import { classes } from '../classes';
import './field.css';

type Props = {
  /** The label. It always stands above the field, so that it can be read while something is typed. */
  placeholder?: ReactNode;
  /** The inner element: an input, or a component that takes `value` and `onChange`. */
  elementType?: 'input' | 'textarea' | ComponentType<never>;
  isFloating?: boolean;
  value?: unknown;
  /** Gets what the inner element reported: an input event, or a plain value such as a date. */
  onChange?: (change: never) => void;
  onFocus?: (event: FocusEvent) => void;
  onBlur?: (event: FocusEvent) => void;
  id?: string;
  type?: string;
  className?: string;
  /** A line under the field; an error takes its place. */
  note?: ReactNode;
  error?: ReactNode;
  ref?: Ref<HTMLInputElement>;
  // Whatever the inner element takes besides.
  [property: string]: unknown;
};

const reported = (change: unknown) => {
  const target = (change as { target?: { value: unknown } } | null | undefined)?.target;
  return target ? target.value : change;
};

/** A label around an input that keeps what is typed, until its owner hands down another `value`. */
export function FloatingLabel({
  placeholder,
  elementType = 'input',
  isFloating = false,
  value,
  onChange,
  onFocus,
  onBlur,
  id,
  type = 'text',
  className = 'field__input',
  note,
  error,
  ...rest
}: Props) {
  const ownId = useId();
  const fieldId = id ?? ownId;
  const [typed, setTyped] = useState(value);
  const [given, setGiven] = useState(value);
  const [focused, setFocused] = useState(false);
  if (given !== value) {
    setGiven(value);
    setTyped(value);
  }
  const line = error || note;
  const follow = (event: FocusEvent | undefined) => {
    if (!event?.type) return;
    const isFocus = event.type === 'focus';
    (isFocus ? onFocus : onBlur)?.(event);
    setFocused(isFocus);
  };
  return (
    <div
      className={classes(
        'field floating-label',
        focused && 'floating-label--focus',
        (isFloating || focused || Boolean(typed)) && 'floating-label--active',
        error ? 'field--error' : undefined,
      )}
    >
      <label className="field__label floating-label__text" htmlFor={fieldId}>
        {placeholder}
      </label>
      {createElement(elementType as 'input', {
        ...rest,
        id: fieldId,
        type: elementType === 'textarea' ? undefined : type,
        className,
        value: (typed ?? '') as string,
        'aria-invalid': error ? true : undefined,
        'aria-describedby': line ? `${fieldId}-note` : undefined,
        onChange: (change: unknown) => {
          onChange?.(change as never);
          setTyped(reported(change));
        },
        onFocus: follow,
        onBlur: follow,
      })}
      {line && (
        <span className="field__note" id={`${fieldId}-note`} role={error ? 'alert' : undefined}>
          {line as ReactNode}
        </span>
      )}
    </div>
  );
}

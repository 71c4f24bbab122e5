import {
  type InputHTMLAttributes,
  type ReactNode,
  type Ref,
  useEffect,
  useImperativeHandle,
  useRef,
} from 'react';
import { classes } from '../classes';
import './choice.css';

export type ChoiceProps = Omit<InputHTMLAttributes<HTMLInputElement>, 'type'> & {
  /** "tick" is one of several, or a yes in a form that is sent later; "switch" works at once. */
  kind?: 'tick' | 'radio' | 'switch';
  /** Neither on nor off: some of what it stands for. */
  indeterminate?: boolean;
  /** A quiet line under the words. */
  note?: ReactNode;
  ref?: Ref<HTMLInputElement>;
  children?: ReactNode;
};

/** Something to tick, choose or switch, with its words. Screens use `Checkbox`, `Radio` and `Toggle`. */
export function Choice({
  kind = 'tick',
  indeterminate = false,
  note,
  ref,
  className,
  children,
  ...input
}: ChoiceProps) {
  const box = useRef<HTMLInputElement>(null);
  useImperativeHandle(ref, () => box.current as HTMLInputElement, []);
  useEffect(() => {
    if (box.current) box.current.indeterminate = indeterminate;
  }, [indeterminate]);
  return (
    <label className={classes('choice', className)}>
      <input
        ref={box}
        className={kind === 'switch' ? 'switch' : 'tick'}
        type={kind === 'radio' ? 'radio' : 'checkbox'}
        role={kind === 'switch' ? 'switch' : undefined}
        {...input}
      />
      {/* one piece: words with marks among them are several */}
      {children && (
        <span>
          {children}
          {note && <span className="choice__note">{note}</span>}
        </span>
      )}
    </label>
  );
}

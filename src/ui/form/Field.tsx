import { type ReactNode, useId } from 'react';
import { AboutContext } from '../button/About';
import { classes } from '../classes';
import { useFaultAt } from './FormFault';
import './field.css';

/** What the control inside a field puts on itself. */
export type FieldControl = {
  id: string;
  /** For controls that are no plain input: their label is tied to them by this alone. */
  'aria-labelledby': string;
  'aria-describedby': string | undefined;
  'aria-invalid': true | undefined;
};

type Props = {
  label: ReactNode;
  /** Help under the control. An error takes its place. */
  note?: ReactNode;
  error?: ReactNode;
  id?: string;
  className?: string;
  children: (control: FieldControl) => ReactNode;
};

/** A label, whatever is filled in, and the line under it: `<Field label="…">{(control) => <input {...control} />}</Field>`. */
export function Field({ label, note, error: ownError, id, className, children }: Props) {
  const ownId = useId();
  const controlId = id ?? ownId;
  const error = useFaultAt(controlId) ?? ownError;
  const line = error || note;
  return (
    <div className={classes('field', error ? 'field--error' : undefined, className)}>
      <label className="field__label" htmlFor={controlId} id={`${controlId}-label`}>
        {label}
      </label>
      <AboutContext value={`${controlId}-label`}>
        {children({
          id: controlId,
          'aria-labelledby': `${controlId}-label`,
          'aria-describedby': line ? `${controlId}-note` : undefined,
          'aria-invalid': error ? true : undefined,
        })}
      </AboutContext>
      {line && (
        <span className="field__note" id={`${controlId}-note`} role={error ? 'alert' : undefined}>
          {line}
        </span>
      )}
    </div>
  );
}

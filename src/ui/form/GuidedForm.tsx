import { type FormEvent, type FormHTMLAttributes, useEffect, useRef } from 'react';
import { Alert, type AlertType } from '../alert/Alert';
import { FormError, type FormErrorValue } from './FormError';
import { FormFaultContext } from './FormFault';
import { fieldOf } from './fieldOf';

/** The one thing that a form has to say. */
export interface FormNotice {
  readonly content: FormErrorValue;
  /** An error, unless it says otherwise. */
  readonly type?: AlertType;
}

type Props = Omit<FormHTMLAttributes<HTMLFormElement>, 'onSubmit'> & {
  notice: FormNotice | undefined;
  onNotice: (notice: FormNotice | undefined) => void;
  onSubmit: () => void;
};

/**
 * A form that says one thing at a time, where it belongs: an error about a field stands under that field, which
 * takes the focus; all else stands above the fields.
 *
 *   const [notice, setNotice] = useState<FormNotice>();
 *   <GuidedForm notice={notice} onNotice={setNotice} onSubmit={save}><TextField id="name" … /></GuidedForm>
 */
export function GuidedForm({ notice, onNotice, onSubmit, children, ...rest }: Props) {
  const form = useRef<HTMLFormElement>(null);
  const isError = notice && (notice.type ?? 'error') === 'error';
  const at = isError ? fieldOf(notice.content) : undefined;

  useEffect(() => {
    const field = notice && at ? form.current?.elements.namedItem(at) : undefined;
    if (field instanceof HTMLElement) field.focus();
  }, [notice, at]);

  const submit = (event: FormEvent) => {
    event.preventDefault();
    onNotice(undefined);
    onSubmit();
  };
  // What is being mended is no error any more.
  const mend = ({ target }: FormEvent) => at && (target as HTMLElement).id === at && onNotice(undefined);
  const text = notice && <FormError error={notice.content} />;
  return (
    <form ref={form} className="stack" noValidate onSubmit={submit} onInput={mend} {...rest}>
      <Alert
        open={Boolean(notice && !at)}
        type={notice?.type ?? 'error'}
        message={text}
        closable
        ensureVisible
        onClosed={() => onNotice(undefined)}
      />
      <FormFaultContext value={at ? { at, text } : undefined}>{children}</FormFaultContext>
    </form>
  );
}

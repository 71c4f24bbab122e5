import { type FormEvent, type FormHTMLAttributes, useEffect, useRef, useState } from 'react';
import { Alert, type AlertType } from '../alert/Alert';
import { FormError, type FormErrorValue } from './FormError';
import { FormFaultContext } from './FormFault';
import { fieldsOf } from './fieldOf';

/** The one thing that a form has to say. */
export interface FormNotice {
  readonly content: FormErrorValue;
  /** An error, unless it says otherwise. */
  readonly type?: AlertType;
  /** The id of the field that it is about, where the content doesn't tell. */
  readonly at?: string;
}

type Props = Omit<FormHTMLAttributes<HTMLFormElement>, 'onSubmit'> & {
  notice: FormNotice | undefined;
  onNotice: (notice: FormNotice | undefined) => void;
  /** Gets what stands in the fields by their names, also what a password manager put there unnoticed. */
  onSubmit: (entries: FormData) => void;
  /** What it has to say stands below the fields, and moves none of them: for switches that work at once. */
  speaksBelow?: boolean;
};

/**
 * A form that says one thing at a time, where it belongs: an error about a field stands under that field, which
 * takes the focus; all else stands above the fields. A field that says by `setCustomValidity` what is wrong with it keeps
 * the form from being sent.
 *
 *   const [notice, setNotice] = useState<FormNotice>();
 *   <GuidedForm notice={notice} onNotice={setNotice} onSubmit={save}><TextField id="name" … /></GuidedForm>
 */
export function GuidedForm({ notice, onNotice, onSubmit, speaksBelow, children, ...rest }: Props) {
  const form = useRef<HTMLFormElement>(null);
  /** Fields that the last notice names and this form doesn't have. */
  const [lacking, setLacking] = useState<{ notice: FormNotice; ids: readonly string[] }>();
  const isError = notice && (notice.type ?? 'error') === 'error';
  const places = isError ? (notice.at ? [notice.at] : fieldsOf(notice.content)) : [];
  const missed = lacking?.notice === notice ? lacking?.ids : undefined;
  const at = places.find((id) => !missed?.includes(id));

  useEffect(() => {
    if (!notice || !at) return;
    const field = form.current?.elements.namedItem(at);
    if (field instanceof HTMLElement) field.focus();
    else setLacking((before) => ({ notice, ids: [...(before?.notice === notice ? before.ids : []), at] }));
  }, [notice, at]);

  const submit = (event: FormEvent<HTMLFormElement>) => {
    event.preventDefault();
    const wrong = [...event.currentTarget.elements].find(
      (field) => field instanceof HTMLInputElement && field.validity.customError,
    ) as HTMLInputElement | undefined;
    onNotice(wrong && { content: wrong.validationMessage, at: wrong.id });
    if (wrong) wrong.focus();
    else onSubmit(new FormData(event.currentTarget));
  };
  const mend = ({ target }: FormEvent) => {
    if (at && (target as HTMLElement).id === at) onNotice(undefined);
  };
  const text = notice && <FormError error={notice.content} />;
  const alert = (
    <Alert
      open={Boolean(notice && !at)}
      type={notice?.type ?? 'error'}
      message={text}
      closable
      ensureVisible
      onClosed={() => onNotice(undefined)}
    />
  );
  return (
    <form ref={form} className="stack" noValidate onSubmit={submit} onInput={mend} {...rest}>
      {!speaksBelow && alert}
      <FormFaultContext value={at ? { at, text } : undefined}>{children}</FormFaultContext>
      {speaksBelow && alert}
    </form>
  );
}

/*
 * Takes an access code in a single field and hands it to useAccessCode when the form is submitted.
 * The hook reports a failure through a callback, which turns it into the form's notice, and tells
 * whether a check is running, which sets the button's loading state. Button and input are the same
 * in both layouts; only their places differ.
 */
import { useState } from 'react';
import type { MessageId } from '@/locales';
import { buttonClasses } from '@/ui/button/Button';
import { LoadingButton } from '@/ui/button/LoadingButton';
import { Field } from '@/ui/form/Field';
import { type FormNotice, GuidedForm } from '@/ui/form/GuidedForm';
import { InputGroup } from '@/ui/form/InputGroup';
import { useAccessCode } from '@/ui/form/useAccessCode';
import { Text, useMessage } from '@/ui/text';

/**
 * An empty description leaves the heading out, whereas a missing one brings the default text,
 * because defaults replace undefined alone.
 */
type Props = {
  /** The text above the field. */
  description?: MessageId | '';
  buttonClass?: string;
  buttonText?: MessageId;
  /** Field and button side by side. */
  grouped?: boolean;
  autoFocus?: boolean;
};

/** Opens the meeting of an access code. */
export function AccessCodeForm({
  description = 'access_code_form.description',
  buttonClass = buttonClasses({ size: 'large', block: true }),
  buttonText = 'access_code_form.submit_button',
  grouped = false,
  autoFocus = true,
}: Props) {
  const say = useMessage();
  const [code, setCode] = useState('');
  const [notice, setNotice] = useState<FormNotice>();
  // The code is passed on as typed; spaces are dropped behind enter, so "123 456" opens the
  // meeting "123456".
  const { enter, isChecking } = useAccessCode((error) => setNotice({ content: error }));

  const button = (
    <LoadingButton
      className={buttonClass}
      text={<Text id={buttonText} />}
      loadingText={<Text id="buttons.loading" />}
      loading={isChecking}
    />
  );
  return (
    <GuidedForm notice={notice} onNotice={setNotice} onSubmit={() => void enter(code)}>
      {description && (
        <h1>
          <Text id={description} />
        </h1>
      )}
      <Field
        label={<span className="unseen">{say('access_code_form.access_code.placeholder')}</span>}
        id="pin"
      >
        {(control) => {
          // What Field hands over is spread last, so it wins over a property of the same name set
          // here.
          const input = (
            <input
              className="field__input"
              name="pin"
              type="tel"
              inputMode="numeric"
              pattern="[0-9]*"
              autoComplete="off"
              placeholder={say('access_code_form.access_code.placeholder')}
              // biome-ignore lint/a11y/noAutofocus: the page holds this field alone
              autoFocus={autoFocus}
              value={code}
              onChange={({ target }) => {
                setCode(target.value);
                setNotice(undefined);
              }}
              {...control}
            />
          );
          // Side by side, the button sits inside the field's group; otherwise it follows the field
          // further down. The two conditions must stay opposites, or the button appears twice or
          // not at all.
          return grouped ? (
            <InputGroup>
              {input}
              <span className="input-group__addon">{button}</span>
            </InputGroup>
          ) : (
            input
          );
        }}
      </Field>
      {!grouped && button}
    </GuidedForm>
  );
}

/*
 * Collects a code and gives it to enter, whose errors come back as the form's notice. Key presses
 * bubble up to the form, where # and * become commands before their characters reach the field;
 * other keys type as usual.
 */
import { type KeyboardEvent, useState } from 'react';
import { type FormNotice, GuidedForm } from '@/ui/form/GuidedForm';
import { TextField } from '@/ui/form/TextField';
import { useAccessCode } from '@/ui/form/useAccessCode';
import { Text, useMessage } from '@/ui/text';
import { EntryPage } from '../entry/EntryPage';

/** What a room system shows that has called in. Its keypad is all it has: # goes on, * starts over. */
export function SipGatewayPage() {
  const say = useMessage();
  const [code, setCode] = useState('');
  const [notice, setNotice] = useState<FormNotice>();
  const { enter } = useAccessCode((error) => setNotice({ content: error }));

  const press = (event: KeyboardEvent<HTMLFormElement>) => {
    if (event.key !== '#' && event.key !== '*') return;
    // Otherwise * would leave a star in the field it has just emptied, and # would stay behind the
    // code for the next try.
    event.preventDefault();
    // Unlike submit(), this fires the submit event, without which onSubmit would not run.
    if (event.key === '#') return event.currentTarget.requestSubmit();
    setCode('');
    setNotice(undefined);
  };
  return (
    <EntryPage title="access_code_form.submit_button" foot="">
      <GuidedForm notice={notice} onNotice={setNotice} onSubmit={() => void enter(code)} onKeyDown={press}>
        <h1 className="lead">
          <Text id="sipgw_login_form.description" />
        </h1>
        <TextField
          id="pin"
          label={say('sipgw_login_form.access_code.placeholder')}
          inputMode="numeric"
          autoComplete="off"
          autoFocus
          value={code}
          onChange={({ target }) => setCode(target.value)}
        />
      </GuidedForm>
    </EntryPage>
  );
}

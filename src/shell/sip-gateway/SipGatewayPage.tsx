import { type KeyboardEvent, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import { sanitizePin } from '@/core/validation';
import { Account, AccountActions } from '@/session/account';
import { type FormNotice, GuidedForm } from '@/ui/form/GuidedForm';
import { TextField } from '@/ui/form/TextField';
import { Text, useMessage } from '@/ui/text';
import { EntryPage } from '../entry/EntryPage';

/** What a room system shows that has called in. Its keypad is all it has: # goes on, * starts over. */
export function SipGatewayPage() {
  const say = useMessage();
  const [code, setCode] = useState('');
  const [notice, setNotice] = useState<FormNotice>();
  useStore(Account, null, { event: 'ACCOUNT_VERIFY_PIN', onEvent: () => RequestHelper.goToCall(code) });
  useStore(Account, null, {
    event: 'ACCOUNT_VERIFY_PIN_FAILED',
    onEvent: (error = 'errors.verify_pin.get') => setNotice({ content: error }),
  });

  const press = (event: KeyboardEvent<HTMLFormElement>) => {
    if (event.key !== '#' && event.key !== '*') return;
    event.preventDefault();
    if (event.key === '#') return event.currentTarget.requestSubmit();
    setCode('');
    setNotice(undefined);
  };
  return (
    <EntryPage foot="">
      <GuidedForm
        notice={notice}
        onNotice={setNotice}
        onSubmit={() => void AccountActions.verifyPin(sanitizePin(code))}
        onKeyDown={press}
      >
        <p className="lead">
          <Text id="sipgw_login_form.description" />
        </p>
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

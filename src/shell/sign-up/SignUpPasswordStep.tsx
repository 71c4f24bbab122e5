/*
 * The typed password lives in a local draft and goes to SignUpActions on submit: a refusal becomes
 * the form's notice, anything else leads on to the address step. Company, name and email must
 * already be in SignUpStore, or nobody gets to see the form.
 */
import { useState } from 'react';
import { Navigate } from 'react-router';
import { Platform } from '@/core/platform';
import { RequestHelper } from '@/core/requests';
import { Button } from '@/ui/button/Button';
import { useSite } from '@/ui/contexts';
import { type FormNotice, GuidedForm } from '@/ui/form/GuidedForm';
import { NewPasswordInput } from '@/ui/password';
import { Text } from '@/ui/text';
import { SignUpActions } from './SignUpActions';
import { SignUpStore } from './SignUpStore';

/** The first administrator's password. */
export function SignUpPasswordStep() {
  const { display_name: siteName } = useSite();
  // Starts from the stored password, so whoever comes back finds it again. Typing changes only
  // this copy; nothing is handed on before a submit.
  const [password, setPassword] = useState(SignUpStore.get('password'));
  const [notice, setNotice] = useState<FormNotice>();
  const store = () => {
    const refusal = SignUpActions.storePassword(password);
    if (refusal) setNotice({ content: refusal });
    else RequestHelper.navigate('/sign-up/url');
  };
  // SignUpStore begins with empty strings, so opening this address directly leads to the first
  // step. With replace, Back doesn't return here only to be sent away again. The check stands
  // below the hooks because React needs them called in the same order on every render.
  if (!SignUpStore.contains('company', 'name', 'email')) return <Navigate to="/sign-up" replace />;
  return (
    <GuidedForm notice={notice} onNotice={setNotice} onSubmit={store}>
      <header className="stack stack--tight">
        <h1 className="title">
          <Text id="sign_up.password.header" values={{ siteName }} />
        </h1>
        <p>
          <Text id="sign_up.password.description" values={{ siteName }} />
        </p>
      </header>
      {/* So that a password manager keeps the password with its address. */}
      <input hidden type="email" autoComplete="username" value={SignUpStore.get('email')} readOnly />
      <NewPasswordInput
        placeholder={<Text id="sign_up.password.placeholder.password" />}
        id="password"
        name="new-password"
        required
        autoFocus={Platform.isAutoFocusAllowed()}
        value={password}
        onChange={({ target }) => setPassword(target.value)}
      />
      <Button type="submit" size="large" block>
        <Text id="sign_up.button.next" />
      </Button>
    </GuidedForm>
  );
}

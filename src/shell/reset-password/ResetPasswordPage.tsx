/*
 * Reads a token and an id from the query of the address and lets people choose a new password with
 * them. The form hands its entries to `save`, which sends both passwords, the token and the id in
 * one request. If an error comes back, it becomes the notice, which goes to the form and to
 * `AnotherLink`, and the button is released for another attempt.
 */
import { useState } from 'react';
import { Navigate, useLocation } from 'react-router';
import { Paths } from '@/core/constants';
import { Platform } from '@/core/platform';
import { AccountActions } from '@/session/account';
import { buttonClasses } from '@/ui/button/Button';
import { LoadingButton } from '@/ui/button/LoadingButton';
import { type FormNotice, GuidedForm } from '@/ui/form/GuidedForm';
import { NewPasswordInput, PasswordInput } from '@/ui/password';
import { Text } from '@/ui/text';
import { AnotherLink } from '../entry/AnotherLink';
import { EntryPage } from '../entry/EntryPage';

/** The page of the link in a reset mail: a new password, and one is signed in. */
export function ResetPasswordPage() {
  const query = new URLSearchParams(useLocation().search);
  // A parameter that is absent gives null and one without a value gives an empty string; the check
  // below turns both away.
  const [token, id] = [query.get('token'), query.get('id')];
  const [password, setPassword] = useState('');
  const [notice, setNotice] = useState<FormNotice>();
  // Ends with a failure alone: after a success the page goes on elsewhere.
  const [isSaving, setSaving] = useState(false);

  // Has to stay below the hooks, which React needs in the same number and order at each render. It
  // also narrows both values to strings for `save`. With `replace`, the Back button doesn't return
  // to the incomplete link.
  if (!token || !id) return <Navigate to={Paths.LOGIN} replace />;

  const save = async (entries: FormData) => {
    setSaving(true);
    // The second field keeps no state, so its value is read from the form by name. The name here
    // and on the input must match: for an unknown one `get` gives null, which `String` would turn
    // into the text "null". The two passwords aren't compared here; both go with the request.
    const passwordConfirmation = String(entries.get('password-confirm'));
    const { error } = await AccountActions.resetPasswordChange({ password, passwordConfirmation, token, id });
    if (error === undefined) return;
    setNotice({ content: error });
    setSaving(false);
  };
  return (
    <EntryPage title="reset_password_form.submit_button" brand="site">
      <GuidedForm notice={notice} onNotice={setNotice} onSubmit={(entries) => void save(entries)}>
        <h1 className="title">
          <Text id="reset_password_form.submit_button" />
        </h1>
        <NewPasswordInput
          placeholder={<Text id="settings.your_password.input.placeholder.new_password" />}
          id="password"
          name="password"
          required
          autoFocus={Platform.isAutoFocusAllowed()}
          value={password}
          onChange={({ target }) => setPassword(target.value)}
        />
        <PasswordInput
          placeholder={<Text id="settings.your_password.input.placeholder.confirm_password" />}
          id="password-confirm"
          name="password-confirm"
          autoComplete="new-password"
          required
        />
        <LoadingButton
          id="save"
          className={buttonClasses({ size: 'large', block: true })}
          text={<Text id="settings.your_password.button.save" />}
          loadingText={<Text id="buttons.saving" />}
          loading={isSaving}
        />
        <AnotherLink notice={notice} />
      </GuidedForm>
    </EntryPage>
  );
}

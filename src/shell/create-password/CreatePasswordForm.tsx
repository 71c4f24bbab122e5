/*
 * Takes the account's id from the path and the token from the query, collects a password, its
 * repetition and the consent, and passes them all to AccountActions.createPassword. An address
 * that lacks a usable id or token leads to the login page instead of the form. A refusal comes
 * back as an error, which becomes the notice; AnotherLink reads that same notice to decide whether
 * to offer a new link.
 */
import { useState } from 'react';
import { Navigate, useLocation } from 'react-router';
import { Paths } from '@/core/constants';
import { Platform } from '@/core/platform';
import { AccountActions } from '@/session/account';
import { buttonClasses } from '@/ui/button/Button';
import { LoadingButton } from '@/ui/button/LoadingButton';
import { useOrganization } from '@/ui/contexts';
import { type FormNotice, GuidedForm } from '@/ui/form/GuidedForm';
import { NewPasswordInput, PasswordInput } from '@/ui/password';
import { Text } from '@/ui/text';
import { AnotherLink } from '../entry/AnotherLink';
import { ConsentBox, useConsentNotice } from '../entry/ConsentBox';

/** The page of the link that a new account gets by mail: its person chooses a password, and is signed in. */
export function CreatePasswordForm({ description }: { description?: string }) {
  const { pathname, search } = useLocation();
  const organization = useOrganization();
  const token = new URLSearchParams(search).get('token');
  // The trailing slash goes first, as the last part would otherwise be empty: a path ending in
  // /42/ gives 42, just like one ending in /42.
  const id = pathname.replace(/\/$/, '').split('/').at(-1) ?? '';
  const [password, setPassword] = useState('');
  const [gdprConsentDate, setConsentDate] = useState<Date | null>(null);
  const [notice, setNotice] = useState<FormNotice>();
  // Ends with a failure alone: after a success the page goes on elsewhere.
  const [isSaving, setSaving] = useState(false);
  const consentNotice = useConsentNotice('sign_up_form');

  // The id must consist of digits, so 42 passes while 42a and an empty string don't. This return
  // has to stay below the hooks, which must run in the same order at each render. With replace,
  // going back doesn't lead to the unusable address again.
  if (!token || !/^\d+$/.test(id) || organization.id === undefined)
    return <Navigate to={Paths.LOGIN} replace />;

  const save = async (entries: FormData) => {
    // Checked before the saving state is set, so a missing consent sends nothing and leaves the
    // button as it was.
    if (!gdprConsentDate) return setNotice(consentNotice);
    setSaving(true);
    // The repetition isn't kept in state; it is read from the submitted form by its input's name.
    // If that name changed alone, this would yield the text "null".
    const passwordConfirmation = String(entries.get('password-confirm'));
    const { error } = await AccountActions.createPassword({
      password,
      passwordConfirmation,
      token,
      id,
      gdprConsentDate,
    });
    if (error === undefined) return;
    setNotice({ content: error });
    setSaving(false);
  };
  return (
    <GuidedForm
      notice={notice}
      onNotice={setNotice}
      onSubmit={(entries) => void save(entries)}
      aria-label={description}
    >
      {description && <p>{description}</p>}
      <h1 id="create-password-description">
        <Text id="create_password.description" />
      </h1>
      <NewPasswordInput
        placeholder={<Text id="create_password.new_password" />}
        id="password"
        name="password"
        aria-describedby="create-password-description"
        required
        autoFocus={Platform.isAutoFocusAllowed()}
        value={password}
        onChange={({ target }) => setPassword(target.value)}
      />
      <PasswordInput
        placeholder={<Text id="create_password.password_confirmation" />}
        id="password-confirm"
        name="password-confirm"
        autoComplete="new-password"
        required
      />
      <ConsentBox texts="sign_up_form" date={gdprConsentDate} onChange={setConsentDate} />
      <LoadingButton
        id="save"
        className={buttonClasses({ size: 'large', block: true })}
        text={<Text id="create_password.button" />}
        loadingText={<Text id="buttons.loading" />}
        loading={isSaving}
      />
      <AnotherLink notice={notice} />
    </GuidedForm>
  );
}

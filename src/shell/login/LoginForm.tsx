/*
 * Picks the identity provider or a password form, depending on whether the organization has a
 * provider, and gives both the same target. The password form keeps no state for what is typed: it
 * reads the entries on submit, refuses blanks and starts the sign-in. The outcome doesn't return
 * to that call but arrives as Account events, which either report success to the caller or show a
 * notice and select the field to correct.
 */
import { type ReactNode, useRef, useState } from 'react';
import { useLocation } from 'react-router';
import { LocalKeys, Paths } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { pathInside } from '@/core/validation/pathInside';
import { Account, AccountActions } from '@/session/account';
import { buttonClasses } from '@/ui/button/Button';
import { LoadingButton } from '@/ui/button/LoadingButton';
import { useOrganization } from '@/ui/contexts';
import { Checkbox } from '@/ui/form/Checkbox';
import { type FormNotice, GuidedForm } from '@/ui/form/GuidedForm';
import { TextField } from '@/ui/form/TextField';
import { Link } from '@/ui/link/Link';
import { PasswordInput } from '@/ui/password';
import { Text } from '@/ui/text';
import { entryPath } from '../entry/entryPath';
import { ProviderLogins } from '../entry/ProviderLogins';
import { OpenIdLogin } from './OpenIdLogin';
import { openingNotice } from './openingNotice';
import './login-form.css';

type Props = {
  title?: ReactNode;
  description?: ReactNode;
  autoFocus?: boolean;
  /** The place to open afterwards; else the address may name one. */
  redirectTo?: string;
  /** Called once the person is signed in, their mailed code entered too. */
  onSuccess?: () => void;
};

/** Signs in by password, or leads to the company's identity provider. */
export function LoginForm({ redirectTo, ...props }: Props) {
  const { search } = useLocation();
  const { openid_provider } = useOrganization();
  // A place given by the caller goes before the one in the address. Either passes through
  // pathInside before a form sees it, so both forms can take the target as it is.
  const target = pathInside(redirectTo ?? new URLSearchParams(search).get('redirectTo'));
  // With a provider, the title, description, focus and onSuccess of the caller are not used.
  return openid_provider ? (
    <OpenIdLogin redirectTo={target} />
  ) : (
    <PasswordLogin redirectTo={target} {...props} />
  );
}

function PasswordLogin({
  title,
  description,
  autoFocus = Platform.isAutoFocusAllowed(),
  redirectTo,
  onSuccess,
}: Omit<Props, 'redirectTo'> & { redirectTo: string | undefined }) {
  const { search } = useLocation();
  // The address goes before the stored value, and an empty one counts as missing. Held from the
  // first render, so clearing the stored value on submit doesn't alter it. It also decides the
  // focus: on the password if an email is known, else on the email.
  const [email] = useState(
    () => new URLSearchParams(search).get('email') || Platform.getLocalValue(LocalKeys.LOGIN_EMAIL) || '',
  );
  // Worked out once from the address; after that only this form's own events change the notice.
  const [notice, setNotice] = useState<FormNotice | undefined>(() => openingNotice(search));
  const name = useRef<HTMLInputElement>(null);
  const password = useRef<HTMLInputElement>(null);
  const maySignUp = useStore(Features, () => !Features.enabled('FEATURE_FLAG_NO_ACCOUNT_CREATION'));

  // A change that leaves the account a guest is passed over, so onSuccess waits for a real
  // sign-in.
  useStore(Account, null, { event: 'CHANGE', onEvent: () => Account.isGuest() || onSuccess?.() });
  useStore(Account, null, {
    event: 'ERROR',
    // The default stands in when the event brings no message.
    onEvent: (error = 'errors.sign_in.request_failure') => {
      setNotice({ content: error });
      // Most often it is the password: typing replaces it.
      (name.current?.value ? password : name).current?.select();
    },
  });

  const signIn = (entries: FormData) => {
    // The entries are found by the name of each input, so "current-password" must match the
    // PasswordInput below. The notices further down point to ids instead, where the same field is
    // "password".
    const [username = '', secret = ''] = ['email', 'current-password'].map((name) =>
      String(entries.get(name)),
    );
    // Trimmed for this check alone: a name of mere spaces is refused, but " ann " is sent with its
    // spaces. A password of spaces counts as filled in.
    if (!username.trim()) return setNotice({ content: 'validations.users.email_blank', at: 'email' });
    if (!secret) return setNotice({ content: 'validations.passwords.blank', at: 'password' });
    // Closes the phone's keyboard, which then has a moment to go.
    if (Platform.isMobileOrTablet()) password.current?.blur();
    // Cleared before the outcome is known, so a failed sign-in doesn't restore it. LoginRoutes
    // reads the same value when it opens, to skip the first choice.
    Platform.clearLocalValue(LocalKeys.LOGIN_EMAIL);
    // Waits 100 ms in the phone shell; elsewhere 0 still puts the call off until the current event
    // is done. An unticked checkbox is missing from the entries, so has() tells whether it was
    // ticked.
    setTimeout(
      () => AccountActions.signIn(username, secret, entries.has('remember'), redirectTo),
      Platform.isPhoneShell() ? 100 : 0,
    );
  };

  return (
    <div className="stack">
      <h1 className={title ? 'title' : 'unseen'}>{title ?? <Text id="login_form.submit_button" />}</h1>
      {description && <p>{description}</p>}
      <ProviderLogins redirectTo={redirectTo} signup={false} />
      <GuidedForm notice={notice} onNotice={setNotice} onSubmit={signIn}>
        <TextField
          ref={name}
          label={<Text id="login_form.email.placeholder" />}
          id="email"
          name="email"
          type="email"
          autoComplete="email"
          className="fs-exclude"
          defaultValue={email}
          required
          autoFocus={autoFocus && !email}
        />
        <PasswordInput
          placeholder={<Text id="login_form.password.placeholder" />}
          ref={password}
          id="password"
          name="current-password"
          autoComplete="current-password"
          required
          autoFocus={autoFocus && Boolean(email)}
        />
        <div className="login-form__options">
          <Checkbox id="remember" name="remember" defaultChecked>
            <Text id="login_form.remember" />
          </Checkbox>
          <Link to={entryPath(Paths.LOGIN_RESET_PASSWORD, search, redirectTo)}>
            <Text id="login_form.forgot_password" />
          </Link>
        </div>
        <LoadingButton
          className={buttonClasses({ size: 'large', block: true })}
          text={<Text id="login_form.submit_button" />}
          loadingText={<Text id="buttons.loading" />}
          storeToWatch={Account}
          loadingEvent="ACCOUNT_API_SIGN_IN_STARTING"
          loadingDoneEvent="ACCOUNT_API_SIGN_IN_DONE"
        />
        {maySignUp && (
          <p>
            <Text id="login_form.no_account" />{' '}
            <Link to={entryPath(Paths.LOGIN_SIGN_UP, search, redirectTo)}>
              <Text id="login_form.sign_up" />
            </Link>
          </p>
        )}
      </GuidedForm>
    </div>
  );
}

/*
 * Signs up one person through `AccountActions.signUp`, with a password or with a provider's token
 * from the query. Name, email and username are read from the form at submit, while password and
 * consent live in state. Failures come back as a notice on the form; success is noticed through
 * the `Account` store, not through the answer. Where public usernames are enabled, they are also
 * checked during typing.
 */
import { type ReactNode, useRef, useState } from 'react';
import { useLocation } from 'react-router';
import { Paths } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { pathInside } from '@/core/validation/pathInside';
import { Account, AccountActions } from '@/session/account';
import { buttonClasses } from '@/ui/button/Button';
import { LoadingButton } from '@/ui/button/LoadingButton';
import { type FormNotice, GuidedForm } from '@/ui/form/GuidedForm';
import { TextField } from '@/ui/form/TextField';
import { Link } from '@/ui/link/Link';
import { NewPasswordInput } from '@/ui/password';
import { Text } from '@/ui/text';
import { ConsentBox, useConsentNotice } from '../entry/ConsentBox';
import { entryPath } from '../entry/entryPath';
import { ProviderLogins } from '../entry/ProviderLogins';
import { useTypingPause } from '../entry/useTypingPause';

type Props = {
  title?: ReactNode;
  description?: ReactNode;
  /**
   * Runs at each change of the account that finds somebody other than a guest, so it has to bear
   * being called more than once.
   */
  onSuccess?: () => void;
  /** The place to open afterwards; else the address may name one. */
  redirectTo?: string;
  autoFocus?: boolean;
};

/** Opens an account for one person. */
export function SignUpForm({
  title,
  description,
  onSuccess,
  redirectTo,
  autoFocus = Platform.isAutoFocusAllowed(),
}: Props) {
  const { search } = useLocation();
  const query = new URLSearchParams(search);
  // The prop wins over the query. The result serves the sign-up itself, the provider logins and
  // the link to the login form, so all three lead to the same place.
  const target = pathInside(redirectTo ?? query.get('redirectTo'));
  /** An outside provider has vouched for the person: no password is needed, and the address stands. */
  const authToken = query.get('auth_token') || undefined;
  // Kept in state because its input is a controlled one. With a token that input isn't rendered
  // and this stays as it began.
  const [password, setPassword] = useState('');
  // Null until consent is given; the sign-up goes no further without a date.
  const [gdprConsentDate, setConsentDate] = useState<Date | null>(null);
  const [notice, setNotice] = useState<FormNotice>();
  /** The provider's word may have run out: only the provider can give it once more. */
  const [isRefused, setRefused] = useState(false);
  const [isChecking, setChecking] = useState(false);
  const consentNotice = useConsentNotice('sign_up_form');
  const hasUsername = useStore(Features, () => Features.enabled('FEATURE_FLAG_PUBLIC_USERNAME'));

  // No value is read from the store here, only the event matters.
  useStore(Account, null, { event: 'CHANGE', onEvent: () => Account.isGuest() || onSuccess?.() });
  // The name asked about last. A ref, because an answer that comes late must see the newest name,
  // not the one of its own render. If "anna" is typed while "ann" is still being checked, the
  // answer for "ann" finds "anna" here and is dropped.
  const checked = useRef('');
  const checkUsername = useTypingPause(async (username) => {
    checked.current = username;
    setChecking(true);
    const { error } = await AccountActions.validatePublicUsername(username);
    // A late answer about an earlier name says nothing about this one.
    if (checked.current !== username) return;
    // A name without an error clears whatever notice stands; an error is tied to the username's
    // field by its id.
    setNotice(error === undefined ? undefined : { content: error, at: 'public_username' });
    // Reached only by the answer for the latest name, so the button keeps its loading state while
    // a newer check is running.
    setChecking(false);
  });

  const signUp = async (entries: FormData) => {
    // Fields that aren't rendered give null, turned into an empty string: without the username
    // feature `publicUsername` is empty, and the check below doesn't ask for it.
    const [name = '', email = '', publicUsername = ''] = ['name', 'email', 'publicUsername'].map((field) =>
      String(entries.get(field) ?? ''),
    );
    // Consent is asked for before the username, so when both are missing only the consent notice
    // shows.
    if (!gdprConsentDate) return setNotice(consentNotice);
    if (hasUsername && !publicUsername)
      return setNotice({ content: 'sign_up_form.public_username.required' });
    const account = { name, email, password, publicUsername, gdprConsentDate, authToken };
    const { error } = await AccountActions.signUp(account, target);
    // Nothing more to do on success: the change of the account calls `onSuccess` above.
    if (error === undefined) return;
    setNotice({ content: error });
    // An error in the form of an object brings the provider logins back, even beside a token; a
    // plain text error hides them again if there is one.
    setRefused(typeof error === 'object');
  };

  // While a username is being checked the button gets `loading`; otherwise the prop is left out
  // altogether, and the two sign-up events of `Account` are what it has to go by.
  return (
    <div className="stack">
      <h1 className={title ? 'title' : 'unseen'}>{title ?? <Text id="sign_up_form.submit_button" />}</h1>
      {description && <p>{description}</p>}
      {(!authToken || isRefused) && <ProviderLogins redirectTo={target} signup />}
      <GuidedForm notice={notice} onNotice={setNotice} onSubmit={(entries) => void signUp(entries)}>
        <TextField
          label={<Text id="sign_up_form.name.placeholder" />}
          id="name"
          name="name"
          autoComplete="name"
          defaultValue={query.get('name') ?? ''}
          required
          autoFocus={autoFocus}
        />
        <TextField
          label={<Text id="sign_up_form.email.placeholder" />}
          id="email"
          name="email"
          type="email"
          autoComplete="email"
          defaultValue={query.get('email') ?? ''}
          readOnly={Boolean(authToken)}
          required
        />
        {!authToken && (
          <NewPasswordInput
            placeholder={<Text id="sign_up_form.password.placeholder" />}
            id="password"
            name="password"
            required
            value={password}
            onChange={({ target: input }) => setPassword(input.value)}
          />
        )}
        {hasUsername && (
          <TextField
            label={<Text id="sign_up_form.public_username.placeholder" />}
            note={<Text id="sign_up_form.public_username.note" />}
            id="public_username"
            name="publicUsername"
            autoComplete="username"
            required
            onChange={({ target: input }) => checkUsername(input.value)}
          />
        )}
        <ConsentBox texts="sign_up_form" date={gdprConsentDate} onChange={setConsentDate} />
        <LoadingButton
          className={buttonClasses({ size: 'large', block: true })}
          text={<Text id="sign_up_form.submit_button" />}
          loadingText={<Text id="buttons.loading" />}
          storeToWatch={Account}
          loadingEvent="ACCOUNT_API_SIGN_UP_STARTING"
          loadingDoneEvent="ACCOUNT_SIGN_UP_DONE"
          {...(isChecking && { loading: true })}
        />
        <p>
          <Text id="sign_up_form.have_an_account" />{' '}
          <Link to={entryPath(Paths.LOGIN_FORM, search, target)}>
            <Text id="sign_up_form.login" />
          </Link>
        </p>
      </GuidedForm>
    </div>
  );
}

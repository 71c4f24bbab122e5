/*
 * Sends an email address to the account service and shows the answer as a notice in the same form.
 * The form stays in place after a success, so the request can be made again. The button follows
 * Account's events for its loading state, not the call awaited here.
 */
import { useState } from 'react';
import { useLocation } from 'react-router';
import { Paths } from '@/core/constants';
import { Platform } from '@/core/platform';
import { Account, AccountActions } from '@/session/account';
import { buttonClasses } from '@/ui/button/Button';
import { LoadingButton } from '@/ui/button/LoadingButton';
import { type FormNotice, GuidedForm } from '@/ui/form/GuidedForm';
import { TextField } from '@/ui/form/TextField';
import { Link } from '@/ui/link/Link';
import { Text } from '@/ui/text';
import { entryPath } from '../entry/entryPath';

/** Asks for a mail with a link to choose a new password. */
export function ResetPasswordRequestForm() {
  const { search } = useLocation();
  const [notice, setNotice] = useState<FormNotice>();
  const ask = async (entries: FormData) => {
    // The field keeps its own value, and it is read by its name only on submit.
    const email = String(entries.get('email'));
    // An empty entry ends here, before any request goes out.
    if (!email) return setNotice({ content: 'validations.users.email_blank' });
    // A refusal comes back as a value in error rather than being caught here, and data is read
    // only when error is undefined. The success message is ready text from the service, hence the
    // text wrapper; an error is passed on as it is.
    const { data, error } = await AccountActions.resetPassword(email);
    // The service's answer is the same whether or not it knows the address.
    setNotice(
      error === undefined ? { content: { text: data.message }, type: 'success' } : { content: error },
    );
  };
  return (
    <GuidedForm notice={notice} onNotice={setNotice} onSubmit={(entries) => void ask(entries)}>
      <h1 className="unseen">
        <Text id="reset_password_form.submit_button" />
      </h1>
      <TextField
        label={<Text id="reset_password_form.email.placeholder_with_username" />}
        id="email"
        name="email"
        type="email"
        autoComplete="email"
        required
        autoFocus={Platform.isAutoFocusAllowed()}
      />
      <LoadingButton
        className={buttonClasses({ size: 'large', block: true })}
        text={<Text id="reset_password_form.submit_button" />}
        loadingText={<Text id="buttons.loading" />}
        storeToWatch={Account}
        loadingEvent="ACCOUNT_API_RESET_PASSWORD_STARTING"
        loadingDoneEvent="ACCOUNT_API_RESET_PASSWORD_DONE"
      />
      <p>
        <Link to={entryPath(Paths.LOGIN_FORM, search)}>
          <Text id="reset_password_form.back_to_login" />
        </Link>
      </p>
    </GuidedForm>
  );
}

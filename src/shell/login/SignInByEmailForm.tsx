/*
 * Looks up which companies know an e-mail address and sends the visitor on to sign in. Submitting
 * only starts the request; the result comes back as an event of the Account store, whose handler
 * goes by the number of domains: none gives a notice at the field, several lead to the /url page,
 * and a single one goes to continueAt. That function picks the way by sign-in provider, platform
 * and current company. Errors from either store end in the same notice state.
 */
import { useState } from 'react';
import { LocalKeys, Paths } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { QueryString, RequestHelper } from '@/core/requests';
import { Account, AccountActions, type AccountDomain } from '@/session/account';
import { Organization, OrganizationsActions, OrganizationsStore } from '@/session/organization';
import { hostUrl } from '@/session/site';
import { buttonClasses } from '@/ui/button/Button';
import { LoadingButton } from '@/ui/button/LoadingButton';
import { type FormNotice, GuidedForm } from '@/ui/form/GuidedForm';
import { TextField } from '@/ui/form/TextField';
import { Text } from '@/ui/text';

/** The current query with more in it. */
function withQuery(values: object): string {
  const search = RequestHelper.getQueryString();
  // Keeps what the address already asks for and picks the joining sign: with ?redirectTo=/x,
  // adding signin 1 gives ?redirectTo=/x&signin=1, and with no query it gives ?signin=1.
  return `${search}${search ? '&' : '?'}${QueryString.stringify(values)}`;
}

/** On to where the only company that knows this address signs its people in. */
function continueAt({ openid_provider, subdomain, host_url }: AccountDomain, email: string): void {
  const form = Paths.LOGIN_FORM + withQuery({ email });
  // The provider is tested before the platform, so it decides in the phone shell too. It gets the
  // current path and query, not the form address.
  if (openid_provider) {
    const here = RequestHelper.history.location;
    RequestHelper.goToUrl(Platform.openIdStartUrl(here.pathname + here.search));
  } else if (!Platform.isPhoneShell()) RequestHelper.goToUrl(hostUrl(host_url) + form);
  else if (subdomain && subdomain !== Organization.get('subdomain'))
    void OrganizationsActions.show(subdomain, { subdomain_key: true });
  else RequestHelper.goToUrl(form);
}

/** Finds the company of an e-mail address. */
export function SignInByEmailForm() {
  const [email, setEmail] = useState('');
  const [notice, setNotice] = useState<FormNotice>();

  useStore(Account, null, {
    event: 'RECEIVE_ACCOUNT_DOMAINS',
    // The address is the one the event carries, as the field may have been edited since the
    // request went out. It is stored even when no domain was found.
    onEvent: (known, domains) => {
      Platform.setLocalValue(LocalKeys.LOGIN_EMAIL, known);
      const [first, ...others] = domains;
      if (!first) setNotice({ content: 'sign_in_by_email.no_account', at: 'email' });
      else if (others.length) RequestHelper.navigate(`/url${withQuery({ email: known, signin: 1 })}`);
      else continueAt(first, known);
    },
  });
  useStore(Account, null, {
    event: 'ERROR',
    onEvent: (error = 'errors.sign_in.request_failure') => setNotice({ content: error }),
  });
  useStore(OrganizationsStore, null, {
    event: 'ERROR',
    onEvent: () => setNotice({ content: 'errors.sign_in.request_failure' }),
  });

  return (
    <GuidedForm
      notice={notice}
      onNotice={setNotice}
      onSubmit={() => void AccountActions.findAccountDomainsByEmail(email)}
    >
      <h1 className="title">
        <Text id="sign_in_by_email.title" />
      </h1>
      <TextField
        label={<Text id="sign_in_by_email.email_placeholder" />}
        id="email"
        name="email"
        type="email"
        autoComplete="email"
        required
        autoFocus={Platform.isAutoFocusAllowed()}
        value={email}
        onChange={({ target }) => setEmail(target.value)}
      />
      <LoadingButton
        className={buttonClasses({ size: 'large', block: true })}
        text={<Text id="buttons.next" />}
        loadingText={<Text id="buttons.loading" />}
        storeToWatch={Account}
        loadingEvent="ACCOUNT_API_FIND_ACCOUNT_DOMAINS_STARTING"
        loadingDoneEvent="ACCOUNT_API_FIND_ACCOUNT_DOMAINS_DONE"
        disabled={!email}
      />
    </GuidedForm>
  );
}

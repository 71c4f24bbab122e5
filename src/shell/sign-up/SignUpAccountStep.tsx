/*
 * Asks who opens the account and, where the site has organizations, for which company. On submit
 * the values go through `SignUpActions.storeAccount`, which either keeps them in the store or
 * answers with a refusal. A refusal becomes the form's notice; otherwise the person moves on to
 * the next step.
 */
import { useState } from 'react';
import { type Location, useLocation } from 'react-router';
import { Platform } from '@/core/platform';
import { RequestHelper } from '@/core/requests';
import { Button } from '@/ui/button/Button';
import { useSite } from '@/ui/contexts';
import { type FormNotice, GuidedForm } from '@/ui/form/GuidedForm';
import { TextField } from '@/ui/form/TextField';
import { Text } from '@/ui/text';
import { ProviderLogins } from '../entry/ProviderLogins';
import { readCookie } from '../entry/readCookie';
import { SignUpActions } from './SignUpActions';
import { SignUpStore } from './SignUpStore';

/** Who opens the account, and for which company. */
export function SignUpAccountStep() {
  // The state is null when no page passed any along, hence the optional read of its notice below.
  const { search, state } = useLocation() as Location<{ notice?: FormNotice } | null>;
  const query = new URLSearchParams(search);
  const { has_organizations } = useSite();
  // With a token in the query the provider logins are left out, the email can't be edited, and the
  // password step is skipped.
  const auth_token = query.get('auth_token') ?? '';
  const [notice, setNotice] = useState(state?.notice);
  const autoFocus = Platform.isAutoFocusAllowed();
  // What was entered earlier wins over the query, and the query over the cookie. `||` lets an
  // empty value fall through as well: a stored name of "Ana" beats `?name=Bob`, but an empty one
  // gives way to it.
  const known = (key: 'company' | 'name' | 'email') =>
    SignUpStore.get(key) || query.get(key) || readCookie(key);

  const store = (entries: FormData) => {
    // The company's field is called `organization` in the form, though its key is `company`
    // elsewhere. A field that isn't rendered yields null, which becomes an empty string here.
    const [name = '', email = '', company = ''] = ['name', 'email', 'organization'].map((field) =>
      String(entries.get(field) ?? ''),
    );
    // Without organizations there is no company field, so the person's name stands in and has to
    // pass the company's rules too.
    const account = { name, email, auth_token, company: has_organizations ? company : name };
    const refusal = SignUpActions.storeAccount(account);
    if (refusal) setNotice({ content: refusal });
    else RequestHelper.navigate(auth_token ? '/sign-up/url' : '/sign-up/password');
  };
  return (
    <div className="stack">
      <header className="stack stack--tight">
        <h1 className="title">
          <Text id="sign_up.account.header" />
        </h1>
        <p>
          <Text id="sign_up.account.description" />
        </p>
      </header>
      {!auth_token && <ProviderLogins redirectTo="/sign-up" signup />}
      <GuidedForm notice={notice} onNotice={setNotice} onSubmit={store}>
        {has_organizations && (
          <TextField
            label={<Text id="sign_up.account.placeholder.company" />}
            id="company"
            name="organization"
            autoComplete="organization"
            defaultValue={known('company')}
            required
            autoFocus={autoFocus}
          />
        )}
        <TextField
          label={<Text id="sign_up.account.placeholder.name" />}
          id="name"
          name="name"
          autoComplete="name"
          defaultValue={known('name')}
          required
          autoFocus={autoFocus && !has_organizations}
        />
        <TextField
          label={<Text id="sign_up.account.placeholder.email" />}
          id="email"
          name="email"
          type="email"
          autoComplete="email"
          defaultValue={known('email')}
          readOnly={auth_token !== ''}
          required
        />
        <Button type="submit" size="large" block>
          <Text id="sign_up.button.next" />
        </Button>
      </GuidedForm>
    </div>
  );
}

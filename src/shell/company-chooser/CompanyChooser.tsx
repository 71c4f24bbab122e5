/*
 * Asks for a company's subdomain, has OrganizationsActions.show look it up and moves the browser
 * to that company's host. The submit handler only starts the request: its outcome arrives through
 * the two store subscriptions, SHOW for success and ERROR for failure. A failure, like an empty
 * field, ends up in the notice that is handed to GuidedForm. The query of the present address
 * decides where on the other host the visitor lands.
 */
import { useState } from 'react';
import { useLocation } from 'react-router';
import { Paths } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { isRequestError, RequestHelper } from '@/core/requests';
import { pathInside } from '@/core/validation/pathInside';
import { Organization, OrganizationsActions, OrganizationsStore } from '@/session/organization';
import { hostUrl } from '@/session/site';
import { Button, buttonClasses } from '@/ui/button/Button';
import { LoadingButton } from '@/ui/button/LoadingButton';
import { useSite } from '@/ui/contexts';
import { Field } from '@/ui/form/Field';
import { type FormNotice, GuidedForm } from '@/ui/form/GuidedForm';
import { InputGroup } from '@/ui/form/InputGroup';
import { Text, useMessage } from '@/ui/text';
import { EntryPage } from '../entry/EntryPage';

/**
 * The value of at is the id of the Field below, so the two must change together. The generic error
 * has no at, since it isn't about what was typed.
 */
const NOT_THERE = { content: 'landing_page.have_an_account.error_not_exists', at: 'subdomain' } as const;

/** Where to go on at the company's address. */
function continuation(search: string): string {
  const query = new URLSearchParams(search);
  // A redirectTo that pathInside accepts comes first. Otherwise any non-empty signin leads to the
  // login form with the whole query kept: ?signin=1 gives Paths.LOGIN_FORM followed by ?signin=1.
  // With neither, nothing is added to the host's address.
  return pathInside(query.get('redirectTo')) ?? (query.get('signin') ? Paths.LOGIN_FORM + search : '');
}

/** Leads to the address of a company by its name there. */
export function CompanyChooser() {
  const say = useMessage();
  const { domain } = useSite();
  const { pathname, search } = useLocation();
  const [subdomain, setSubdomain] = useState('');
  const [notice, setNotice] = useState<FormNotice>();

  useStore(OrganizationsStore, null, {
    event: 'SHOW',
    onEvent: () => {
      // The subdomain in the store's first record goes before the typed one, which serves only
      // where the record or its subdomain is missing.
      const name = OrganizationsStore.first()?.subdomain ?? subdomain;
      if (Platform.isPhoneShell()) {
        // The app asks another company's service from now on, and moves by itself.
        if (name === Organization.get('subdomain')) RequestHelper.navigate(Paths.LOGIN_FORM);
        // Without this return the phone shell would go on to open the company's web address as
        // well.
        return;
      }
      RequestHelper.goToUrl(hostUrl(`${name}.${domain}`) + continuation(search));
    },
  });
  useStore(OrganizationsStore, null, {
    event: 'ERROR',
    onEvent: (error) => {
      // A status below 500 counts as the service's answer that there is no such company, so a 404
      // is reported at the field. A 503, or an error that isn't a request error, gives the generic
      // text.
      const isAnswer = isRequestError(error) && error.status < 500;
      setNotice(isAnswer ? NOT_THERE : { content: 'errors.generic_error' });
    },
  });

  const find = () => {
    // Spaces alone count as an empty name: no request is sent, and the notice is the one for an
    // unknown company.
    const name = subdomain.trim();
    if (name) void OrganizationsActions.show(name, { subdomain_key: true });
    else setNotice(NOT_THERE);
  };
  return (
    <EntryPage title="landing_page.have_an_account.login" brand="site" route={pathname}>
      <GuidedForm notice={notice} onNotice={setNotice} onSubmit={find}>
        <h1 id="company-chooser-description">
          <Text id="landing_page.have_an_account.enter" />
        </h1>
        <Field
          label={<span className="unseen">{say('landing_page.have_an_account.my_company_name')}</span>}
          id="subdomain"
        >
          {(control) => (
            <InputGroup>
              <input
                className="field__input"
                name="subdomain"
                placeholder={say('landing_page.have_an_account.my_company_name')}
                autoCapitalize="none"
                autoCorrect="off"
                spellCheck={false}
                // biome-ignore lint/a11y/noAutofocus: the page is for this field
                autoFocus={Platform.isAutoFocusAllowed()}
                value={subdomain}
                onChange={({ target }) => setSubdomain(target.value)}
                {...control}
              />
              <span className="input-group__addon">.{domain}</span>
            </InputGroup>
          )}
        </Field>
        <LoadingButton
          className={buttonClasses({ size: 'large', block: true })}
          text={<Text id="landing_page.have_an_account.login" />}
          loadingText={<Text id="buttons.loading" />}
          storeToWatch={OrganizationsStore}
          loadingEvent="CHANGE_STARTING"
          loadingDoneEvent="CHANGE_DONE"
        />
        <Button id="homeLink" look="tertiary" size="large" block onClick={() => RequestHelper.go(-1)}>
          <Text id="landing_page.have_an_account.go_back" />
        </Button>
      </GuidedForm>
    </EntryPage>
  );
}

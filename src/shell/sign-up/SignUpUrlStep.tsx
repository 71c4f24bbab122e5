import { useEffect, useRef, useState } from 'react';
import { Navigate } from 'react-router';
import { useStore } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import { AccountActions } from '@/session/account';
import { Analytics } from '@/session/analytics';
import { OrganizationsActions, OrganizationsStore } from '@/session/organization';
import { useLegalLinks } from '@/ui/brand/useLegalLinks';
import { buttonClasses } from '@/ui/button/Button';
import { LoadingButton } from '@/ui/button/LoadingButton';
import { useSite } from '@/ui/contexts';
import { type FormNotice, GuidedForm } from '@/ui/form/GuidedForm';
import { Text } from '@/ui/text';
import { ConsentBox, useConsentNotice } from '../entry/ConsentBox';
import { useTypingPause } from '../entry/useTypingPause';
import { SignUpActions } from './SignUpActions';
import { SignUpStore } from './SignUpStore';
import { SubdomainField, type SubdomainState } from './SubdomainField';

/** The company's address and the consent; then the company is there. */
export function SignUpUrlStep() {
  const isReady =
    SignUpStore.contains('company', 'name', 'email') &&
    (SignUpStore.contains('auth_token') || SignUpStore.contains('password'));
  return isReady ? <AddressForm /> : <Navigate to="/sign-up" replace />;
}

/** The session is the new administrator's now; the service shows them around. */
async function enterCompany(): Promise<void> {
  await AccountActions.get();
  Analytics.pageview('/sign-up/complete');
  setTimeout(() => RequestHelper.goToUrl('/landing/redirect'), 100);
}

function AddressForm() {
  const { has_organizations } = useSite();
  const links = useLegalLinks('sign_up.password');
  const consentNotice = useConsentNotice('sign_up.password');
  const [notice, setNotice] = useState<FormNotice>();
  const [gdpr_consent_date, setConsentDate] = useState<Date | null>(null);
  const [address, setAddress] = useState<SubdomainState>('checking');
  /** An address is being proposed, or the company is being made. */
  const [isWorking, setWorking] = useState(false);

  const check = (subdomain: string) => {
    setAddress('checking');
    void OrganizationsActions.checkSubdomainValidity({ subdomain });
  };
  // Once the company is being made, its address is taken: by itself.
  const checkLater = useTypingPause((subdomain) => isWorking || check(subdomain));

  const propose = () => {
    setWorking(true);
    void OrganizationsActions.generateSubdomain({ organization: SignUpStore.get('company') });
  };
  /** "Next" was pressed while there was no address yet: the company is made as soon as there is one. */
  const isAwaited = useRef(false);

  // biome-ignore lint/correctness/useExhaustiveDependencies: once, as the step opens
  useEffect(() => {
    const { subdomain } = SignUpStore.getAll();
    if (subdomain) check(subdomain);
    else propose();
  }, []);

  useStore(SignUpStore, null, {
    event: 'GENERATE_SUBDOMAIN',
    onEvent: () => {
      setAddress('free');
      setWorking(false);
      if (isAwaited.current) create();
      isAwaited.current = false;
    },
  });
  useStore(SignUpStore, null, {
    event: 'SUBDOMAIN_VALIDITY',
    onEvent: ({ subdomain_available, invalid_reason }) => {
      setAddress(subdomain_available ? 'free' : 'taken');
      if (subdomain_available) return;
      if (!has_organizations) {
        // Nobody can type another one here. Whoever has read that it failed reads what to do.
        setNotice((before) => before && { content: 'sign_up.url.taken' });
        SignUpActions.storeSubdomain('');
        propose();
      } else
        setNotice({ content: invalid_reason ? { text: invalid_reason } : 'sign_up.url.error', at: 'url' });
    },
  });
  const fail = (content: FormNotice['content']) => {
    isAwaited.current = false;
    setNotice({ content });
    setWorking(false);
    setAddress('taken');
  };
  useStore(SignUpStore, null, { event: 'ERROR', onEvent: () => fail('sign_up.url.error') });
  useStore(OrganizationsStore, null, {
    event: 'ERROR',
    onEvent: (error) => {
      const isRule = typeof error === 'string' && /^(validations|errors\.validation)\./.test(error);
      fail(isRule ? error : 'sign_up.url.error');
      // Somebody may have been faster: then the check says so.
      if (!isRule) check(SignUpStore.get('subdomain'));
    },
  });
  useStore(OrganizationsStore, null, { event: 'CREATE', onEvent: () => void enterCompany() });

  const create = () => {
    if (!gdpr_consent_date) return setNotice(consentNotice);
    const { company, name, email, password, auth_token, subdomain } = SignUpStore.getAll();
    if (!subdomain && !has_organizations) {
      isAwaited.current = true;
      return propose();
    }
    setWorking(true);
    void OrganizationsActions.create({
      name: company,
      subdomain,
      email,
      admin_name: name,
      password,
      gdpr_consent_date,
      auth_token,
      create_user: true,
    });
  };
  return (
    <GuidedForm notice={notice} onNotice={setNotice} onSubmit={create}>
      {has_organizations ? (
        <header className="stack stack--tight">
          <h1 className="title">
            <Text id="sign_up.url.header" />
          </h1>
          <p>
            <Text id="sign_up.url.description" />
          </p>
        </header>
      ) : (
        <h1 className="title">
          <Text
            id="sign_up.terms.header"
            values={{ terms_title: links.terms.title, privacy_title: links.privacy.title }}
          />
        </h1>
      )}
      {has_organizations && (
        <SubdomainField
          state={address}
          readOnly={isWorking}
          onChange={(subdomain) => {
            SignUpActions.storeSubdomain(subdomain);
            setAddress('typing');
            checkLater(subdomain);
          }}
        />
      )}
      <ConsentBox texts="sign_up.password" date={gdpr_consent_date} onChange={setConsentDate} />
      <LoadingButton
        className={buttonClasses({ size: 'large', block: true })}
        text={<Text id="sign_up.button.next" />}
        loading={isWorking}
        disabled={address === 'checking' && !isWorking}
      />
    </GuidedForm>
  );
}

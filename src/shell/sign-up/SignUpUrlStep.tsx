import { useEffect, useRef, useState } from 'react';
import { Navigate, useNavigate } from 'react-router';
import { RequestHelper } from '@/core/requests';
import { AccountActions } from '@/session/account';
import { Analytics } from '@/session/analytics';
import { OrganizationsActions } from '@/session/organization';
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
  const navigate = useNavigate();
  const [notice, setNotice] = useState<FormNotice>();
  const [gdpr_consent_date, setConsentDate] = useState<Date | null>(null);
  const [address, setAddress] = useState<SubdomainState>('checking');
  /** An address is being proposed, or the company is being made. */
  const [isWorking, setWorking] = useState(false);

  /** Whoever has gone back to an earlier step gets no company from this one. */
  const isOpen = useRef(true);

  const fail = (content: FormNotice['content']) => {
    setNotice({ content });
    setWorking(false);
    setAddress('taken');
  };
  const check = async (subdomain: string) => {
    setAddress('checking');
    const { data, error } = await OrganizationsActions.checkSubdomainValidity({ subdomain });
    // What has been typed meanwhile is asked about by itself.
    if (subdomain !== SignUpStore.get('subdomain')) return;
    if (error !== undefined) return fail('sign_up.url.error');
    setAddress(data.subdomain_available ? 'free' : 'taken');
    if (data.subdomain_available) return;
    if (!has_organizations) {
      // The address can't be typed here. People who have read that it failed read what to do.
      setNotice((before) => before && { content: 'sign_up.url.taken' });
      SignUpActions.storeSubdomain('');
      await propose();
    } else
      setNotice({
        content: data.invalid_reason ? { text: data.invalid_reason } : 'sign_up.url.error',
        at: 'url',
      });
  };
  // Once the company is being made, its address is taken: by itself.
  const checkLater = useTypingPause((subdomain) => isWorking || check(subdomain));

  /** Asks the service for a free address, and tells whether it found one. */
  const propose = async () => {
    setWorking(true);
    const { error } = await OrganizationsActions.generateSubdomain({
      organization: SignUpStore.get('company'),
    });
    if (error !== undefined) fail('sign_up.url.error');
    else {
      setAddress('free');
      setWorking(false);
    }
    return error === undefined;
  };

  // biome-ignore lint/correctness/useExhaustiveDependencies: once, as the step opens
  useEffect(() => {
    isOpen.current = true;
    const { subdomain } = SignUpStore.getAll();
    void (subdomain ? check(subdomain) : propose());
    return () => {
      isOpen.current = false;
    };
  }, []);

  const create = async () => {
    if (!gdpr_consent_date) return setNotice(consentNotice);
    const hasAddress = has_organizations || SignUpStore.contains('subdomain') || (await propose());
    if (!hasAddress || !isOpen.current) return;
    const { company, name, email, password, auth_token, subdomain } = SignUpStore.getAll();
    setWorking(true);
    const { error } = await OrganizationsActions.create({
      name: company,
      subdomain,
      email,
      admin_name: name,
      password,
      gdpr_consent_date,
      auth_token,
      create_user: true,
    });
    if (error === undefined) return enterCompany();
    // The address is good: something else isn't.
    if (typeof error === 'object' && 'field' in error && error.field && error.field !== 'subdomain') {
      // The word of an outside provider has run out, and is given on the first step.
      if (error.field === 'auth_token')
        return navigate('/sign-up', { state: { notice: { content: error } } });
      setWorking(false);
      return setNotice({ content: error });
    }
    const isRule = typeof error === 'string' && /^(validations|errors\.validation)\./.test(error);
    fail(isRule ? error : 'sign_up.url.error');
    // Another company may have been faster: then the check says so.
    if (!isRule) await check(SignUpStore.get('subdomain'));
  };
  return (
    <GuidedForm notice={notice} onNotice={setNotice} onSubmit={() => void create()}>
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

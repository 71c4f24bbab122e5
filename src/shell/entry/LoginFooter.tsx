import { Paths } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { useSite } from '@/ui/contexts';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Link } from '@/ui/link/Link';
import { Text } from '@/ui/text';
import { LanguageChoice } from './LanguageChoice';
import { useChosenCompany } from './useChosenCompany';

/** What else one may look for before signing in. */
export function LoginFooter({ route }: { route?: string | undefined }) {
  const offersOthers = useStore(Features, () => Features.enabled('FEATURE_FLAG_LOGIN_ORGANIZATION'));
  const name = useChosenCompany()?.name;
  const { info = {} } = useSite();
  return (
    <ul className="links">
      <li>
        <ExternalLink href={Paths.CONNECTION_TEST} target={Platform.isPhoneShell() ? '_system' : '_blank'}>
          <Text id="login_signup.footer.connection_test" />
        </ExternalLink>
      </li>
      {offersOthers && name && route !== '/url' && (
        <li>
          <Text id="login_page.not_company" values={{ name }} />{' '}
          <Link id="notCompanyLink" to={Paths.SITE_ADDRESS}>
            <Text id="login_page.login_to_another_company" />
          </Link>
        </li>
      )}
      <li>
        <ExternalLink href={Paths.SUPPORT} target="_blank">
          <Text id="login_page.support_link" />
        </ExternalLink>
      </li>
      <li>
        <ExternalLink id="termsLink" href={info.terms_url || Paths.TERMS} target="_blank">
          {info.terms_link_title || <Text id="login_page.terms_link" />}
        </ExternalLink>
      </li>
      <li>
        <ExternalLink id="privacyLink" href={info.privacy_url || Paths.PRIVACY_POLICY} target="_blank">
          {info.privacy_link_title || <Text id="login_page.privacy_link" />}
        </ExternalLink>
      </li>
      <LanguageChoice />
    </ul>
  );
}

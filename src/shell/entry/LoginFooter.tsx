/*
 * Lists the links below an entry page: the connection test, a way to another company, the brand's
 * pages and the language select.
 */
import { Paths } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { BrandPages } from '@/ui/brand/BrandPages';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Link } from '@/ui/link/Link';
import { Text } from '@/ui/text';
import { LanguageChoice } from './LanguageChoice';
import { useChosenCompany } from './useChosenCompany';

/** What else one may look for before signing in. */
export function LoginFooter({ route }: { route?: string | undefined }) {
  // Read through useStore, so the footer follows when Features changes after the first render.
  const offersOthers = useStore(Features, () => Features.enabled('FEATURE_FLAG_LOGIN_ORGANIZATION'));
  // Undefined while no company is chosen. The link to another company then stays out, as it does
  // when the feature is off or the route is /url.
  const name = useChosenCompany()?.name;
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
      <BrandPages />
      <LanguageChoice />
    </ul>
  );
}

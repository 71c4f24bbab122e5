import { Paths } from '@/core/constants';
import { useSite } from '../contexts';
import { ExternalLink } from '../link/ExternalLink';
import { Text } from '../text';

/** The brand's help, terms and privacy policy, as items of the list at the foot of pages that everybody may open. */
export function BrandPages() {
  const { info = {} } = useSite();
  return (
    <>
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
    </>
  );
}

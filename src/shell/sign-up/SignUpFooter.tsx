/*
 * Lists the links below the sign-up: connection test, support and privacy. The site's own privacy
 * address and title take precedence over the defaults.
 */
import { Paths } from '@/core/constants';
import { Platform } from '@/core/platform';
import { useSite } from '@/ui/contexts';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Text, useMessage } from '@/ui/text';

/**
 * Raises the first letter only: "privacy policy" becomes "Privacy policy". Empty text stays empty.
 */
const capitalized = (text: string) => text.charAt(0).toLocaleUpperCase() + text.slice(1);

export function SignUpFooter() {
  const say = useMessage();
  // `info` may be absent, and with `||` an empty address or title falls back to the default as
  // well.
  const { info } = useSite();
  return (
    <ul className="links">
      <li>
        <ExternalLink href={Paths.CONNECTION_TEST} target={Platform.isPhoneShell() ? '_system' : '_blank'}>
          <Text id="login_signup.footer.connection_test" />
        </ExternalLink>
      </li>
      <li>
        <ExternalLink href={Paths.SUPPORT} target="_blank">
          <Text id="sign_up.help_and_support" />
        </ExternalLink>
      </li>
      <li>
        <ExternalLink href={info?.privacy_url || Paths.PRIVACY_POLICY} target="_blank">
          {capitalized(info?.privacy_link_title || say('sign_up.privacy_policy'))}
        </ExternalLink>
      </li>
    </ul>
  );
}

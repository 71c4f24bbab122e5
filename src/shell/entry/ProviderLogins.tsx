import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { QueryString, RequestHelper } from '@/core/requests';
import { buttonClasses } from '@/ui/button/Button';
import { useSite } from '@/ui/contexts';
import { Icon } from '@/ui/icon/Icon';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Text } from '@/ui/text';

interface Props {
  /** The place to open afterwards. */
  redirectTo?: string | undefined;
  /** Whether an account may be opened on the way. */
  signup: boolean;
}

/** Leads to an outside identity provider, from which the service brings people back. */
function ProviderButton({ provider, redirectTo = '/', signup }: Props & { provider: 'google' | 'facebook' }) {
  const query = QueryString.stringify({ landing_url: redirectTo, ...(signup && { signup: 1 }) });
  return (
    <ExternalLink
      href={RequestHelper.prefixApiUrl(`/auth/${provider}?${query}`)}
      className={buttonClasses({ look: 'tertiary', size: 'large', block: true })}
    >
      <Icon name={provider} />
      <Text id={signup ? `${provider}_signup.button` : `${provider}_login.button`} />
    </ExternalLink>
  );
}

const GoogleLoginButton = (props: Props) => <ProviderButton provider="google" {...props} />;
const FacebookLoginButton = (props: Props) => <ProviderButton provider="facebook" {...props} />;

/** The outside identity providers that the brand works with; nothing where there are none. */
export function ProviderLogins(props: Props) {
  const site = useSite();
  const [google, facebook] = useStore(Features, () => [
    Features.enabled('FEATURE_FLAG_GOOGLE_LOGIN'),
    Features.enabled('FEATURE_FLAG_FACEBOOK_LOGIN'),
  ]);
  const hasGoogle = site.auth_google && google;
  const hasFacebook = site.auth_facebook && facebook;
  if (Platform.isPhoneShell() || !(hasGoogle || hasFacebook)) return null;
  return (
    <div className="stack stack--tight">
      {hasGoogle && <GoogleLoginButton {...props} />}
      {hasFacebook && <FacebookLoginButton {...props} />}
      <p className="entry-divider">
        <Text id="login.divider" />
      </p>
    </div>
  );
}

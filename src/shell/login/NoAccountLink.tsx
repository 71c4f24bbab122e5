import { useSite } from '@/ui/contexts';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Text } from '@/ui/text';

/** Where people without an account see what one costs. */
export function NoAccountLink() {
  const { info } = useSite();
  if (!info?.pricing_url) return null;
  return (
    <p>
      <ExternalLink href={info.pricing_url} target="_blank">
        <Text id="login_page.no_account" />
      </ExternalLink>
    </p>
  );
}

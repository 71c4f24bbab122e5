import { Platform } from '@/core/platform';
import { RequestHelper } from '@/core/requests';
import { IconButton } from '@/ui/button/IconButton';
import { Icon } from '@/ui/icon/Icon';
import { Link } from '@/ui/link/Link';
import { Text, useMessage } from '@/ui/text';

/** Back to the page that the person came from. Only web addresses are ever kept for it. */
export function RedirectBackButton({ url, compact = false }: { url: string; compact?: boolean }) {
  const say = useMessage();
  // A frame would show the page that it stands in.
  const open = () => void RequestHelper.openWindow(url, Platform.isIframe() ? '_top' : '_self');
  if (compact)
    return <IconButton id="redirect_back" icon="arrow-left" label={say('buttons.back')} onClick={open} />;
  return (
    <Link id="redirect_back" className="strong" onClick={open}>
      <Icon name="arrow-left" size="small" />
      <Text id="buttons.back" />
    </Link>
  );
}

import { Paths } from '@/core/constants';
import { Platform } from '@/core/platform';
import type { MessageId } from '@/locales';
import { Site } from '@/session/site';
import { buttonClasses } from '@/ui/button/Button';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Text } from '@/ui/text';

interface Props {
  hasApp: boolean;
  downloadsPageEnabled?: boolean;
  isOnIos?: boolean;
  isSafari?: boolean;
  /** The meeting that people may call in to. */
  conferenceId?: number | string | null | undefined;
}

/** What can be done at once. The first way is the best one. */
export function UnsupportedBrowserButtons({
  hasApp,
  downloadsPageEnabled,
  isOnIos,
  isSafari,
  conferenceId,
}: Props) {
  const needsChrome = !hasApp && !isOnIos && !isSafari;
  const ways: [MessageId, string | false | undefined][] = [
    ['unsupported_browser.footer.download_app', hasApp && Site.getAppUrlForOs()],
    ['unsupported_browser.footer.download_apps', hasApp && downloadsPageEnabled && Paths.DOWNLOADS],
    ['unsupported_browser.footer.download_chrome', needsChrome && Platform.deployment.browserDownloadUrl],
    ['unsupported_browser.footer.join', Paths.DIAL_IN_NUMBERS + (conferenceId ? `?id=${conferenceId}` : '')],
  ];
  return ways
    .filter(([, href]) => href)
    .map(([text, href], index) => (
      <ExternalLink
        key={text}
        className={buttonClasses({ look: index === 0 ? 'primary' : 'tertiary' })}
        href={String(href)}
        target="_blank"
      >
        <Text id={text} />
      </ExternalLink>
    ));
}

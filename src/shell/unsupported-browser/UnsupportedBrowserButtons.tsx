/*
 * Offers the ways into a meeting that remain when the browser itself won't do: links for an app or
 * another browser, then the phone. Candidate links are listed in order of preference, those
 * without an address drop out, and the survivors' positions decide which one looks primary. The
 * phone entry follows them and is told that it comes first when no link is left.
 */
import { Paths } from '@/core/constants';
import { Platform } from '@/core/platform';
import type { MessageId } from '@/locales';
import { Site } from '@/session/site';
import { buttonClasses } from '@/ui/button/Button';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Text } from '@/ui/text';
import { CallByPhone } from './CallByPhone';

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
  // With no app, on iOS or in Safari, this is false as well, so no link remains and the phone
  // entry leads.
  const needsChrome = !hasApp && !isOnIos && !isSafari;
  // A condition that fails leaves a falsy value in the place of the address, so the order written
  // here is also the order on the page.
  const ways: [MessageId, string | false | undefined][] = [
    ['unsupported_browser.footer.download_app', hasApp && Site.getAppUrlForOs()],
    ['unsupported_browser.footer.download_apps', hasApp && downloadsPageEnabled && Paths.DOWNLOADS],
    ['unsupported_browser.footer.download_chrome', needsChrome && Platform.deployment.browserDownloadUrl],
  ];
  // Filtering comes before the looks are given: if the app has no address but the downloads page
  // is enabled, that page moves to index 0 and becomes primary.
  const open = ways.filter(([, href]) => href);
  return (
    <>
      {open.map(([text, href], index) => (
        <ExternalLink
          key={text}
          className={buttonClasses({ look: index === 0 ? 'primary' : 'tertiary' })}
          href={String(href)}
          target="_blank"
        >
          <Text id={text} />
        </ExternalLink>
      ))}
      <CallByPhone conferenceId={conferenceId} isFirst={open.length === 0} />
    </>
  );
}

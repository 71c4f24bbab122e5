/*
 * Tells people that their browser is too old, names its version, and offers up to two ways on: the
 * update, if the deployment has an address for it, and the call by telephone.
 */
import type { ReactNode } from 'react';
import { Platform } from '@/core/platform';
import { buttonClasses } from '@/ui/button/Button';
import { ErrorPage } from '@/ui/error/ErrorPage';
import { Icon } from '@/ui/icon/Icon';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Text } from '@/ui/text';
import { CallByPhone } from './CallByPhone';

interface Props {
  /** The meeting that people may call in to meanwhile. */
  conferenceId?: number | string | null | undefined;
  /**
   * Drawn inside the error page, for whatever the caller wants to add.
   */
  children?: ReactNode;
}

/** For a Chrome that is too old, which a press can mend. */
export function OutdatedBrowserPage({ conferenceId, children }: Props) {
  // Without this address there is no update button, and `isFirst` becomes true below: the
  // telephone link then gets the primary look. With it, the update leads and the telephone link is
  // drawn as tertiary.
  const { browserUpdateUrl } = Platform.deployment;
  return (
    <ErrorPage
      className="error-page--screen"
      heading="outdated_browser.body.heading"
      description={{
        id: 'outdated_browser.body.description',
        values: { version: String(Platform.browserVersion()) },
      }}
      buttons={
        <>
          {browserUpdateUrl && (
            <ExternalLink
              id="upgrade_chrome_link"
              className={buttonClasses({})}
              href={browserUpdateUrl}
              target="_blank"
            >
              <Icon name="download" size="small" />
              <Text id="outdated_browser.footer.update_google_chrome" />
            </ExternalLink>
          )}
          <CallByPhone conferenceId={conferenceId} isFirst={!browserUpdateUrl} />
        </>
      }
    >
      {children}
    </ErrorPage>
  );
}

import { type ComponentType, use } from 'react';
import { Paths } from '@/core/constants';
import { Platform } from '@/core/platform';
import { RequestHelper } from '@/core/requests';
import { ConferenceLibraryLoader } from '@/media/container';
import { ErrorPage } from '@/ui/error/ErrorPage';
import { UnsupportedBrowserContext } from '@/ui/error/UnsupportedBrowserContext';
import { ConnectionTestView, type SupportChatProps } from './ConnectionTestView';

interface Props {
  /** The brand's support chat, which draws itself. */
  readonly SupportChat?: ComponentType<SupportChatProps>;
}

/** Lets everybody try microphone, speakers, connection and camera before a meeting. */
export function ConnectionTestPage(props: Props) {
  const UnsupportedBrowserPage = use(UnsupportedBrowserContext);
  // There the devices are the app's own.
  if (Platform.isIOSApp()) return <OnlyInBrowsers />;
  if (!Platform.isSupportedBrowser()) return <UnsupportedBrowserPage />;
  return (
    <ConferenceLibraryLoader>
      <ConnectionTestView {...props} />
    </ConferenceLibraryLoader>
  );
}

const OnlyInBrowsers = () => (
  <ErrorPage
    className="error-page--screen"
    heading="connection_test.not_in_app.heading"
    description={{
      id: 'connection_test.not_in_app.description',
      values: { address: RequestHelper.getFullUrl(Paths.CONNECTION_TEST) },
    }}
  />
);

import { type ReactNode, use, useEffect } from 'react';
import { Platform } from '@/core/platform';
import { MediaActions } from '@/media';
import { LoadingOrAway } from '@/ui/error/LoadingOrAway';
import { UnsupportedBrowserContext } from '@/ui/error/UnsupportedBrowserContext';
import { late } from '@/ui/loading/late';
import { BrowserPermissionsOverlay } from './BrowserPermissionsOverlay';
import { DeviceInUseToasts } from './DeviceInUseToasts';

const CallMediaContainer = late(async () => (await import('@/media/container')).CallMediaContainer, {
  meanwhile: <LoadingOrAway />,
});

type Props = {
  /** Takes the step that must have ended before the call is taken off the page. */
  onBeforeUnmount?: (hook: () => Promise<void>) => void;
  /** Whether this is a recorder's page, whose notices nobody looks at. */
  isRecorder: boolean;
  children: ReactNode;
};

/** Brings the media to the meeting, where the browser can carry them. */
export function MediaContainerGate({ onBeforeUnmount, isRecorder, children }: Props) {
  const UnsupportedBrowserPage = use(UnsupportedBrowserContext);
  useEffect(() => () => MediaActions.reset(), []);
  if (!Platform.isSupportedBrowser()) return <UnsupportedBrowserPage />;
  return (
    <>
      <CallMediaContainer onBeforeUnmount={onBeforeUnmount}>{children}</CallMediaContainer>
      {!isRecorder && (
        <>
          <DeviceInUseToasts />
          <BrowserPermissionsOverlay />
        </>
      )}
    </>
  );
}

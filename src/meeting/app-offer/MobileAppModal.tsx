/*
 * Shows phone users a link to install the app, a button to open it when the site has a usable
 * scheme, and a way on in the browser. Unlike the desktop page it launches nothing by itself and
 * doesn't watch whether the app opened.
 */
import { useStore } from '@/core/dispatcher';
import { Platform, page } from '@/core/platform';
import { Site } from '@/session/site';
import { Button, buttonClasses } from '@/ui/button/Button';
import { DoorPage } from '@/ui/frames/DoorPage';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Text } from '@/ui/text';
import { addressInApp } from './openInApp';

/** On a phone: the app, and the way on without it. */
export function MobileAppModal({ onClose }: { onClose: () => void }) {
  const { info, display_name: brand = '' } = useStore(Site, () => Site.get());
  // Whatever isn't iOS is treated as Android here; appOffer answers 'phone' for untested visitors
  // and testers alike only on these two.
  const isApple = Platform.isOnIos();
  // Undefined for a missing or refused scheme. Testers can get here without one, so the launch
  // button has to be conditional.
  const inApp = addressInApp(info?.uri_scheme);
  return (
    <DoorPage
      id="mobile-app-offer"
      title={<Text id="app_download_modal.new_user" values={{ brand: info?.mobile_app_name || brand }} />}
    >
      <div className="stack">
        <ExternalLink
          className={buttonClasses({ size: 'large', block: true })}
          href={isApple ? info?.ios_app_url : info?.android_app_url}
          target="_blank"
        >
          <Text id={isApple ? 'app_download_modal.download.ios' : 'app_download_modal.download.android'} />
        </ExternalLink>
        {inApp && (
          <>
            <p className="quiet">
              <Text id="app_download_modal.installed" values={{ brand }} />
            </p>
            <Button
              look="tertiary"
              size="large"
              block
              onClick={() => {
                // Leaves the page as it is: no timer runs and no phase changes, so the other
                // buttons remain if nothing opens.
                page.location.href = inApp;
              }}
            >
              <Text id="app_download_modal.launch" />
            </Button>
          </>
        )}
        <Button look="clear" size="large" block onClick={onClose}>
          <Text id="app_download_modal.browser_meeting.continue" />
        </Button>
      </div>
    </DoorPage>
  );
}

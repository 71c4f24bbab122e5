/*
 * Tries to open the meeting in the desktop app once it is mounted, then shows a page that depends
 * on how the try went. useLaunch owns that phase, and the callbacks it gives to openInApp move it
 * on. The button and the link in the error message start the same launch again, now with failures
 * shown. When the site has no usable scheme nothing is launched, and the page explains how to
 * carry the address over by hand.
 */
import { type ReactNode, useCallback, useEffect, useRef, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { Logger } from '@/core/errors';
import { page } from '@/core/platform';
import type { MessageId } from '@/locales';
import { CopyDetailsButton } from '@/meeting/access';
import { Site } from '@/session/site';
import { Alert } from '@/ui/alert/Alert';
import { Button, buttonClasses } from '@/ui/button/Button';
import { DoorPage } from '@/ui/frames/DoorPage';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Link } from '@/ui/link/Link';
import { Loading } from '@/ui/loading/Loading';
import { Text } from '@/ui/text';
import { addressInApp, openInApp } from './openInApp';

/**
 * 'offer' stands both for a missing address and for a first try that got no answer; 'failed' is
 * reached only after a press.
 */
type Phase = 'loading' | 'offer' | 'opened' | 'failed';

/** Hands the meeting to the app; a first try that fails is no error, only a reason to offer the app. */
function useLaunch(address: string | undefined) {
  // Without an address no launch will ever end the loading phase, so the page starts at the offer.
  // The initial value counts for the first render only.
  const [phase, setPhase] = useState<Phase>(address ? 'loading' : 'offer');
  // A ref, because replacing the cleanup needs no render, and the effect below must find the
  // newest one when it ends.
  const cancel = useRef<() => void>(undefined);
  const launch = useCallback(
    (showError: boolean) => {
      if (!address) return;
      // Ends the try before. Otherwise, with presses at 0 s and 1.5 s, the first timer would
      // report a failure at 2 s, though the second try has until 3.5 s.
      cancel.current?.();
      Logger.debug('Opening the meeting in the desktop app');
      // When the browser refuses the new tab, the failure callback runs before openInApp returns.
      // The cleanup stored afterwards then finds its timer already cleared, which does no harm.
      cancel.current = openInApp(
        address,
        () => setPhase(showError ? 'failed' : 'offer'),
        () => setPhase('opened'),
      );
    },
    [address],
  );
  // launch changes only with the address, so a change of phase doesn't start another launch from
  // here.
  useEffect(() => {
    if (address) launch(false);
    else Logger.warn('This site has no scheme for its desktop app.');
    // Drops the timer and the blur listener without calling either callback, so an abandoned try
    // can't change the phase later.
    return () => cancel.current?.();
  }, [address, launch]);
  // The wrapper keeps the click event from arriving as showError, and makes every try by hand
  // report its failure.
  return { phase, launch: () => launch(true) };
}

/** Texts that say something else where people come to the app's first page: these end in ".app". */
type SaidOfApp<Id = MessageId> = Id extends `${infer Usual}.app` ? Usual : never;

const bold = { b: (words: ReactNode) => <b>{words}</b> };

/** Without a scheme the app can't be opened from here: people carry the address over. */
function Instructions({ brand }: { brand: string }) {
  return (
    <div className="prose">
      <p>
        <Text id="app_download_modal.desktop.to_join.title" values={{ brand }} />
      </p>
      <ol>
        <li>
          <CopyDetailsButton
            clipboardText={page.location.href}
            buttonMessage="app_download_modal.desktop.copy_link"
          />
        </li>
        <li>
          <Text id="app_download_modal.desktop.to_join.open_app" />
        </li>
        <li>
          <Text id="app_download_modal.desktop.to_join.paste" />
        </li>
        <li>
          <Text id="app_download_modal.desktop.to_join.join" />
        </li>
      </ol>
    </div>
  );
}

/** On a desk: the app, opened by itself where it is there, and the way on without it. */
export function DesktopAppLauncher({ onClose }: { onClose: () => void }) {
  const { info, display_name: brand = '' } = useStore(Site, () => Site.get());
  const appUrl = useStore(Site, Site.getAppUrlForOs);
  // Computed anew in each render, but an equal string leaves the dependencies in useLaunch
  // unchanged and so doesn't launch again.
  const address = addressInApp(info?.desktop_app_uri_scheme);
  const { phase, launch } = useLaunch(address);
  // Covers the silent first try, which takes up to two seconds, so that the offer doesn't flash up
  // just before the app opens.
  if (phase === 'loading') return <Loading centered />;

  // whoever signs in within the app comes to its first page, not to the meeting
  const isAppOnly = Boolean(info?.desktop_app_login_redirect_url);
  // For an app-only site 'app_download_modal.desktop.to_join.launch_success' becomes the same id
  // with '.app' at its end. SaidOfApp admits only ids that have such a twin.
  const of = (id: SaidOfApp) => (isAppOnly ? (`${id}.app` as const) : id);
  const download = (words: ReactNode) => (
    <ExternalLink className="link" href={appUrl} target="_blank">
      {words}
    </ExternalLink>
  );
  return (
    <DoorPage
      id="desktop-app-offer"
      title={<Text id="app_download_modal.desktop.to_join.use_app_for_best_experience" />}
    >
      <div className="stack">
        {phase === 'failed' && (
          <Alert open type="error">
            <Text id="app_download_modal.desktop.to_join.launch_error" />{' '}
            <Text
              id={of('app_download_modal.desktop.to_join.download_and_launch')}
              values={{ download, launch: (words: ReactNode) => <Link onClick={launch}>{words}</Link> }}
            />
          </Alert>
        )}
        {phase === 'opened' && (
          <p>
            <Text id={of('app_download_modal.desktop.to_join.launch_success')} values={bold} />
          </p>
        )}
        {address && (
          <Button id="launch_meeting" size="large" block onClick={launch}>
            <Text
              id={
                isAppOnly
                  ? 'app_download_modal.desktop.to_join.launch_app'
                  : 'app_download_modal.desktop.to_join.launch_meeting'
              }
            />
          </Button>
        )}
        {!address && <Instructions brand={brand} />}
        {phase !== 'opened' && appUrl && (
          <>
            <ExternalLink
              className={buttonClasses({ look: 'tertiary', size: 'large', block: true })}
              href={appUrl}
              target="_blank"
            >
              <Text id="app_download_modal.desktop.download" values={{ brand }} />
            </ExternalLink>
            {address && (
              <p className="quiet">
                <Text
                  id={of('app_download_modal.desktop.to_join.launch_instructions')}
                  values={{ brand, ...bold }}
                />
              </p>
            )}
          </>
        )}
        {phase === 'opened' && appUrl && (
          <p className="quiet">
            <Text id="app_download_modal.desktop.to_join.dont_have_installed" values={{ brand, download }} />
          </p>
        )}
        <p>
          <Text
            id="app_download_modal.desktop.to_join.continue"
            values={{ continue: (words: ReactNode) => <Link onClick={onClose}>{words}</Link> }}
          />
        </p>
      </div>
    </DoorPage>
  );
}

/*
 * Holds its children back until the browser lets the framed page use its cookies. One state
 * decides what is drawn: it starts as granted where nothing need be asked, otherwise as checking,
 * which the effect turns into granted or ask. From ask, a click leads to granted or refused.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { Logger } from '@/core/errors';
import { Platform } from '@/core/platform';
import { ErrorScreen } from '../error/ErrorScreen';
import { LoadingScreen } from '../loading/LoadingScreen';
import { Text } from '../text';
import './storage-access-gate.css';

type Access = 'checking' | 'ask' | 'refused' | 'granted';

/**
 * The function is tested first, so a browser without this API goes straight to the children.
 */
const mustAsk = () =>
  typeof document.hasStorageAccess === 'function' && Platform.isIframe() && Platform.isSafari();

/**
 * Inside another site's frame, Safari keeps the client's cookies back until somebody grants them with a click.
 * Everywhere else the children are drawn at once.
 */
export function SafariStorageAccessGate({ children }: { children: ReactNode }) {
  const [access, setAccess] = useState<Access>(() => (mustAsk() ? 'checking' : 'granted'));

  useEffect(() => {
    if (!mustAsk()) return;
    // Cleared on unmount, so that a late answer sets no state.
    let isShown = true;
    const check = async () => {
      Logger.debug('Checking Storage Access API access...');
      try {
        // Throwing sends a plain "no" down the same path as a failed check: both end in the
        // button.
        if (!(await document.hasStorageAccess())) throw new Error('no access to Storage Access API');
        Logger.debug('Storage Access API access confirmed');
        if (isShown) setAccess('granted');
      } catch (error) {
        Logger.debug('SAA Error', error);
        if (isShown) setAccess('ask');
      }
    };
    void check();
    return () => {
      isShown = false;
    };
  }, []);

  const request = async () => {
    try {
      // Browsers want a user's gesture for this call, hence the click.
      await document.requestStorageAccess();
      Logger.debug('Request Storage Access API success');
      setAccess('granted');
    } catch (error) {
      Logger.error('Request Storage Access API failed', error);
      setAccess('refused');
    }
  };

  if (access === 'granted') return children;
  if (access === 'refused') return <ErrorScreen />;
  if (access === 'checking') return <LoadingScreen />;
  return (
    <button type="button" className="storage-access-gate" onClick={() => void request()}>
      <Text id="safari_iframe_cookie_workaround.button" />
    </button>
  );
}

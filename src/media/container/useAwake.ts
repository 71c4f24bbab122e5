import { useEffect } from 'react';
import { NativeShellHelpers, page } from '@/core/platform';

export function stayAwake(): void {
  NativeShellHelpers.keepAwake();
  NativeShellHelpers.enableProximitySensor();
}

interface Policed {
  readonly featurePolicy?: { allowsFeature(name: string): boolean };
}

/** In another site's frame the browser refuses, and writes an error into that site's console. */
const mayKeepAwake = (): boolean =>
  (document as Policed).featurePolicy?.allowsFeature('screen-wake-lock') ?? true;

/** Keeps the device awake while a call is on the page. */
export function useAwake(): void {
  useEffect(() => {
    stayAwake();
    let lock: Promise<WakeLockSentinel | undefined> | undefined;
    // a browser takes the lock away from a page that nobody sees, and doesn't give it back by itself
    const takeLock = () => {
      if (document.visibilityState === 'visible' && mayKeepAwake())
        lock = page.navigator.wakeLock?.request('screen').catch(() => undefined);
    };
    takeLock();
    document.addEventListener('visibilitychange', takeLock);
    return () => {
      document.removeEventListener('visibilitychange', takeLock);
      NativeShellHelpers.allowSleep();
      NativeShellHelpers.disableProximitySensor();
      void lock?.then((held) => held?.release()).catch(() => undefined);
    };
  }, []);
}

import { useEffect } from 'react';
import { NativeShellHelpers, page } from '@/core/platform';

export function stayAwake(): void {
  NativeShellHelpers.keepAwake();
  NativeShellHelpers.enableProximitySensor();
}

/** Keeps the device awake while a call is on the page. */
export function useAwake(): void {
  useEffect(() => {
    stayAwake();
    const lock = page.navigator.wakeLock?.request('screen').catch(() => undefined);
    return () => {
      NativeShellHelpers.allowSleep();
      NativeShellHelpers.disableProximitySensor();
      void lock?.then((held) => held?.release()).catch(() => undefined);
    };
  }, []);
}

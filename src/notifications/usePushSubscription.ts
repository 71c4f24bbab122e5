import { useEffect } from 'react';
import { Platform } from '@/core/platform';
import { NotificationPermissionStore } from './NotificationPermissionStore';
import { Webpush } from './Webpush';

/** Keeps the service's way to this browser open, and looks again when what the browser allows has changed. */
export function usePushSubscription(): void {
  useEffect(() => {
    if (Platform.isNativeApp() || !Platform.isPushNotificationsSupported()) return undefined;
    let isOver = false;
    let last: Promise<unknown> = Promise.resolve();
    const check = () => {
      last = last.then(() => (isOver ? undefined : Webpush.checkSubscription())).catch(() => undefined);
    };
    check();
    const stop = NotificationPermissionStore.listen('NOTIFICATION_PERMISSION_CHANGE', check);
    return () => {
      isOver = true;
      stop();
    };
  }, []);
}

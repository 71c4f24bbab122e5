import { dispatch } from '@/core/dispatcher';
import { Logger } from '@/core/errors';
import { Platform } from '@/core/platform';
import { NotificationPermissionStore } from './NotificationPermissionStore';

/** Whether the browser may show notifications of ours. */
export const NotificationPermission = {
  toggleWantedPreference: (wanted = true): void => dispatch({ type: 'TOGGLE_NOTIFICATION_WANTED', wanted }),

  /** Asks the browser, which asks the person, once. */
  async requestPermission(): Promise<void> {
    const before = NotificationPermissionStore.getPermission();
    if (Platform.isNotificationSupported() && before === 'default')
      await Notification.requestPermission().catch((error) => Logger.warn('NotificationPermission', error));
    const now = NotificationPermissionStore.getPermission();
    if (now !== before) dispatch({ type: 'NOTIFICATION_PERMISSION_CHANGED' });
    dispatch({ type: 'REQUEST_NOTIFICATION_PERMISSION', granted: now === 'granted' });
  },
};

import { delay } from 'es-toolkit';
import { dispatch } from '@/core/dispatcher';
import { Logger } from '@/core/errors';
import { Platform } from '@/core/platform';
import { RequestHelper } from '@/core/requests';
import { NotificationPermissionStore } from './NotificationPermissionStore';

const LOOK_MS = 500;
const isGranted = () => NotificationPermissionStore.getPermission() === 'granted';

/** Browsers ask nobody inside another site's page: a window of our own does, and is waited for. */
async function askInWindow(): Promise<void> {
  const opened = RequestHelper.openWindow(
    '/landing/notification_permission',
    '_notification_prompt',
    'width=600,height=400',
  );
  while (opened && !opened.closed) await delay(LOOK_MS);
}

async function ask(): Promise<void> {
  if (Platform.isIframe()) return askInWindow();
  if (NotificationPermissionStore.getPermission() === 'default')
    await Notification.requestPermission().catch((error) => Logger.warn('NotificationPermission', error));
}

/** Whether the browser may show notifications of ours. */
export const NotificationPermission = {
  toggleWantedPreference: (wanted = true): void => dispatch({ type: 'TOGGLE_NOTIFICATION_WANTED', wanted }),

  /** Asks the browser, which asks the person, once. */
  async requestPermission(): Promise<void> {
    const before = isGranted();
    if (Platform.isNotificationSupported() && !before) await ask();
    if (isGranted() !== before) dispatch({ type: 'NOTIFICATION_PERMISSION_CHANGED' });
    dispatch({ type: 'REQUEST_NOTIFICATION_PERMISSION', granted: isGranted() });
  },
};

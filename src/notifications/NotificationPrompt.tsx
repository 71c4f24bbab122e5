import { useEffect } from 'react';
import { useStore } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { Button } from '@/ui/button/Button';
import { Text } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { NotificationPermission } from './NotificationPermission';
import { NotificationPermissionStore } from './NotificationPermissionStore';
import { usePushSubscription } from './usePushSubscription';
import './notification-prompt.css';

export const PROMPT_ID = 'notification-prompt';

const decline = () => {
  NotificationPermission.toggleWantedPreference(false);
  Toasts.dismiss(PROMPT_ID);
};
const accept = () => {
  void NotificationPermission.requestPermission();
  Toasts.dismiss(PROMPT_ID);
};

const Offer = () => (
  <div className="notification-prompt">
    <p className="strong">
      <Text id="notification.prompt.title" />
    </p>
    <div className="notification-prompt__more">
      <p>
        <Text id="notification.prompt.content" />
      </p>
      <p className="line">
        <Button look="clear" size="small" onClick={decline}>
          <Text id="notification.prompt.dismiss" />
        </Button>
        <Button look="tertiary" size="small" onClick={accept}>
          <Text id="notification.prompt.continue" />
        </Button>
      </p>
    </div>
  </div>
);

/** Offers the system's notifications to whoever hasn't decided yet. */
export function NotificationPrompt() {
  usePushSubscription();
  useEffect(() => {
    const isOpen =
      Platform.isNotificationSupported() &&
      !Platform.isMobileOrTablet() &&
      NotificationPermissionStore.isNotificationWanted() &&
      NotificationPermissionStore.getPermission() === 'default';
    if (!isOpen) return undefined;
    Toasts.info(<Offer />, {
      toastId: PROMPT_ID,
      // In the middle it would lie on what people write, and on the controls of a meeting.
      position: 'bottom-left',
      autoClose: false,
      closeOnClick: false,
      draggable: false,
      pauseOnFocusLoss: false,
    });
    return () => Toasts.dismiss(PROMPT_ID);
  }, []);
  useStore(NotificationPermissionStore, null, {
    event: 'NOTIFICATION_PERMISSION_CHANGE',
    onEvent: () => Toasts.dismiss(PROMPT_ID),
  });
  return null;
}

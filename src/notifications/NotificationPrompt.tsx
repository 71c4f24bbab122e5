import { useEffect } from 'react';
import { useStore } from '@/core/dispatcher';
import { NotificationPermissionStore } from './NotificationPermissionStore';
import { withdrawOffer } from './offerNotifications';
import { usePushSubscription } from './usePushSubscription';

/** Keeps what the browser may show in step, and takes the question along when its page goes. */
export function NotificationPrompt() {
  usePushSubscription();
  useEffect(() => withdrawOffer, []);
  useEffect(() => NotificationPermissionStore.watch(), []);
  useStore(NotificationPermissionStore, null, {
    event: 'NOTIFICATION_PERMISSION_CHANGE',
    onEvent: withdrawOffer,
  });
  return null;
}

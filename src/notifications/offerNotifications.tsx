/*
 * Shows a toast that asks whether the browser may notify, except on phones and tablets. Both
 * answers go to NotificationPermission and then take the toast away; other modules withdraw it
 * through the same function.
 */
import { Platform } from '@/core/platform';
import { Button } from '@/ui/button/Button';
import { Text } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { NotificationPermission } from './NotificationPermission';
import './notification-offer.css';

/**
 * Showing and dismissing must use the same id, or the toast couldn't be withdrawn from elsewhere.
 */
const OFFER = 'notification-prompt';

export const withdrawOffer = (): void => Toasts.dismiss(OFFER);

const decline = () => {
  NotificationPermission.toggleWantedPreference(false);
  withdrawOffer();
};
/**
 * Runs straight from the click, as browsers may ignore a permission request without one. The toast
 * goes without waiting for the answer.
 */
const accept = () => {
  void NotificationPermission.requestPermission();
  withdrawOffer();
};

/** Asks people who have missed a message whether the browser may tell them of the next. */
export function offerNotifications(): void {
  if (Platform.isMobileOrTablet()) return;
  Toasts.default(
    <div className="notification-offer">
      <p>
        <Text id="notification.prompt.missed" />
      </p>
      <p className="line">
        <Button look="clear" size="small" onClick={decline}>
          <Text id="notification.prompt.dismiss" />
        </Button>
        <Button look="tertiary" size="small" onClick={accept}>
          <Text id="notification.prompt.accept" />
        </Button>
      </p>
    </div>,
    {
      toastId: OFFER,
      theme: 'dark',
      autoClose: false,
      closeOnClick: false,
      closeButton: false,
      draggable: false,
    },
  );
}

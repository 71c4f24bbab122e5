/*
 * Keeps one push subscription of this browser in step with the server. A check waits for the
 * service worker, posts a subscription made for the present key, and otherwise replaces it if
 * notifications are granted. The check also registers the unsubscribing as a step of signing out.
 */
import { Logger } from '@/core/errors';
import { page } from '@/core/platform';
import { RequestHelper } from '@/core/requests';
import { signOutSteps } from '@/session/account';
import { NotificationPermissionStore } from './NotificationPermissionStore';

const ready = () => navigator.serviceWorker.ready;

/**
 * Turns bytes into base64url without padding, to compare with the page's key: the bytes FB FF give
 * "+/8=" and then "-_8".
 */
const encode = (bytes: ArrayBuffer) =>
  btoa(String.fromCharCode(...new Uint8Array(bytes)))
    .replaceAll('+', '-')
    .replaceAll('/', '_')
    .replaceAll('=', '');

/** A service that was set up anew has another key, and can't use what was made for the old one. */
const isForUs = ({ options: { applicationServerKey: key } }: PushSubscription) =>
  key !== null && encode(key) === page.vapidPublicKey;

/**
 * A failure is logged and not thrown; the next check posts the held subscription again.
 */
async function save(subscription: PushSubscription): Promise<void> {
  try {
    await RequestHelper.postJSON('/webpush_subscriptions', subscription.toJSON());
    Logger.debug('Webpush: Successfully saved your webpush subscription');
  } catch {
    Logger.debug('Webpush: An error occurred while saving your webpush subscription');
  }
}

/** Lets the service reach this browser while no page of ours is open. */
export const Webpush = {
  async checkSubscription(): Promise<void> {
    Logger.debug('Webpush: checking pushManager subscription...');
    const { pushManager } = await ready();
    const held = await pushManager.getSubscription();
    // Whoever signs out takes the subscription along.
    signOutSteps.add(Webpush.unsubscribeFromPush);
    if (held && isForUs(held)) return save(held);
    if (NotificationPermissionStore.getPermission() !== 'granted') return;
    try {
      // The old one must go first: browsers refuse to subscribe with another key while it exists.
      await held?.unsubscribe();
      const made = await pushManager.subscribe({
        userVisibleOnly: true,
        applicationServerKey: page.vapidPublicKey ?? null,
      });
      Logger.debug('Webpush: successfully subscribed to push service');
      await save(made);
    } catch (error) {
      Logger.error('Webpush: error subscribing to push service: ', error);
    }
  },

  // Doesn't use "this", so it can be handed over as a bare function.
  async unsubscribeFromPush(): Promise<void> {
    const subscription = await (await ready()).pushManager.getSubscription();
    if (await subscription?.unsubscribe()) Logger.debug('Webpush: successfully unsubscribed from push');
  },
};

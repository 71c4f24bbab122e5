import { createECDH } from 'node:crypto';
import { sendNotification, WebPushError } from 'web-push';
import { pageGlobals } from '../../../ground/pageGlobals';
import type { Service } from '../../../ground/service';
import { linkTo } from '../../people/site/addresses';
import type { PushSubscriptionRecord } from './serveDevices';

/** The way out to the browsers' push services. */
export const pushService = { send: sendNotification };
/** How long push services keep a notice for a device that is away: later it is no news any more. */
const KEPT_SECONDS = 12 * 3600;
const GONE = [404, 410];

/** Sends notices to browsers, and forgets those that are gone. */
export function pushSender(service: Service) {
  const { tokens } = service;
  const { pushSubscriptions } = service.tables;

  // The pair is the service's own: it follows from the secret that was made at its first start.
  const privateKey = tokens.mac('push', 'key pair');
  const pair = createECDH('prime256v1');
  pair.setPrivateKey(Buffer.from(privateKey, 'base64url'));
  const publicKey = pair.getPublicKey('base64url');
  pageGlobals.of(service).add(() => ({ vapidPublicKey: publicKey }));

  /** Push services want to know whom to write to when something is wrong. */
  const subject = () => {
    const address = linkTo(service, '/');
    return address.startsWith('https:') ? address : 'mailto:support@velmora.example';
  };
  async function send(
    { id, endpoint, p256dh, auth }: PushSubscriptionRecord,
    notice: object,
    TTL = KEPT_SECONDS,
  ) {
    const vapidDetails = { subject: subject(), publicKey, privateKey };
    try {
      await pushService.send({ endpoint, keys: { p256dh, auth } }, JSON.stringify(notice), {
        vapidDetails,
        TTL,
      });
    } catch (error) {
      if (error instanceof WebPushError && GONE.includes(error.statusCode)) pushSubscriptions.remove({ id });
      else console.warn('A push message could not be sent:', error instanceof Error ? error.name : 'unknown');
    }
  }
  return send;
}

import { z } from 'zod';
import type { Service } from '../../../ground/service';
import { signedIn } from '../../people/accounts/rights';

declare module '../../../ground/area' {
  interface Tables {
    pushSubscriptions: PushSubscriptionRecord;
    phoneTokens: PhoneToken;
  }
}

/** A browser that can be reached while no page of ours is open. */
export interface PushSubscriptionRecord {
  id: number;
  /** The account that signed in there last: nobody reads what comes for the one before. */
  account_id: number;
  session_key: string;
  endpoint: string;
  p256dh: string;
  auth: string;
}
interface PhoneToken {
  id: number;
  account_id: number;
  session_key: string;
  token: string;
}

/** Browsers name the push service of their maker. Any other address would be a way into our own network. */
const SERVICES =
  /^https:\/\/([\w-]+\.)*(googleapis\.com|push\.services\.mozilla\.com|push\.apple\.com|notify\.windows\.com)\//;
const Key = z
  .string()
  .regex(/^[\w-]+=*$/)
  .max(200);
const Subscription = z.object({
  endpoint: z.string().max(2000).regex(SERVICES, 'This is no push service.'),
  keys: z.object({ p256dh: Key, auth: Key }),
});
const Token = z.object({ token: z.string().min(1).max(4096) });
const MOST_DEVICES = 20;

/** The browsers and phones that people want to be reached on, for as long as they are signed in there. */
export function serveDevices(service: Service): void {
  const { http, data, tables, sessions, newId, transaction } = service;
  const { pushSubscriptions, phoneTokens } = tables;

  /** The devices that somebody has named first make room for another one. */
  function makeRoom(devices: typeof pushSubscriptions | typeof phoneTokens, account_id: number) {
    for (const { id } of devices.find({ account_id }, { order: '-id', offset: MOST_DEVICES - 1 }))
      devices.remove({ id });
  }

  http.post('/webpush_subscriptions', ({ session, body }) => {
    const { id: account_id } = signedIn(data, session);
    const { endpoint, keys } = Subscription.parse(body);
    transaction(() => {
      pushSubscriptions.remove({ endpoint });
      // Who looks through the account may close the page and stay: they would read on what is meant for its owner.
      if (session.administrator) return;
      makeRoom(pushSubscriptions, account_id);
      pushSubscriptions.put({ id: newId(), account_id, session_key: session.key, endpoint, ...keys });
    });
    return {};
  });
  http.post('/fcm_tokens', ({ session, body }) => {
    const { id: account_id } = signedIn(data, session);
    const { token } = Token.parse(body);
    transaction(() => {
      phoneTokens.remove({ token });
      makeRoom(phoneTokens, account_id);
      phoneTokens.put({ id: newId(), account_id, session_key: session.key, token });
    });
    return {};
  });
  // Whoever has signed out, or was signed out, hears no more there; also when that was while the service stood still.
  const open = new Set(Object.values(data.sessions).map(({ key }) => key));
  for (const table of [pushSubscriptions, phoneTokens])
    for (const { id, session_key } of table.find()) if (!open.has(session_key)) table.remove({ id });
  sessions.onEnd(({ key: session_key }) => {
    pushSubscriptions.remove({ session_key });
    phoneTokens.remove({ session_key });
  });
}

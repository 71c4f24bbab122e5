import { createECDH } from 'node:crypto';
import { sendNotification, WebPushError } from 'web-push';
import { z } from 'zod';
import { defineArea } from '../../../ground/area';
import { pageGlobals } from '../../../ground/pageGlobals';
import { comings, meetingEnds } from '../../calls/meetings/attendance';
import { meetingById } from '../../calls/meetings/findMeeting';
import type { Meeting } from '../../calls/meetings/Meeting';
import type { Participant } from '../../calls/meetings/Participant';
import type { Account } from '../../people/accounts/Account';
import { findAccount, signedIn } from '../../people/accounts/rights';
import { linkTo } from '../../people/site/addresses';
import { directCalls } from '../addressBook/meetContact';
import { teamMessages } from '../chat/messages';
import { endOfCall, noticeOf, noticeOfCall } from './noticeOf';

declare module '../../../ground/area' {
  interface Tables {
    pushSubscriptions: PushSubscriptionRecord;
    phoneTokens: PhoneToken;
  }
}

/** A browser that can be reached while no page of ours is open. */
interface PushSubscriptionRecord {
  id: number;
  /** Whoever signed in there last: nobody reads what comes for somebody before them. */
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
/** Later it is no news any more. Nobody waits longer for somebody to answer. */
const KEPT_SECONDS = 12 * 3600;
const RINGING_SECONDS = 60;
const GONE = [404, 410];

/** Sends what happens to browsers and phones that show no page of ours. */
export default defineArea({
  tables: {
    pushSubscriptions: { by: ['account_id', 'endpoint', 'session_key'] },
    phoneTokens: { by: ['account_id', 'token', 'session_key'] },
  },
  start(service) {
    const { http, data, tables, tokens, sessions, newId, transaction } = service;
    const { pushSubscriptions, phoneTokens } = tables;

    // The pair is the service's own: it follows from the secret that was made at its first start.
    const privateKey = tokens.mac('push', 'key pair');
    const pair = createECDH('prime256v1');
    pair.setPrivateKey(Buffer.from(privateKey, 'base64url'));
    const publicKey = pair.getPublicKey('base64url');
    pageGlobals.of(service).add(() => ({ vapidPublicKey: publicKey }));

    http.post('/webpush_subscriptions', ({ session, body }) => {
      const { id: account_id } = signedIn(data, session);
      const { endpoint, keys } = Subscription.parse(body);
      transaction(() => {
        pushSubscriptions.remove({ endpoint });
        // Who looks through the account may close the page and stay: they would read on what is meant for its owner.
        if (session.administrator) return;
        for (const old of pushSubscriptions.find({ account_id }, { order: '-id', offset: MOST_DEVICES - 1 }))
          pushSubscriptions.remove({ id: old.id });
        pushSubscriptions.put({ id: newId(), account_id, session_key: session.key, endpoint, ...keys });
      });
      return {};
    });
    http.post('/fcm_tokens', ({ session, body }) => {
      const { id: account_id } = signedIn(data, session);
      const { token } = Token.parse(body);
      transaction(() => {
        phoneTokens.remove({ token });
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
        if (error instanceof WebPushError && GONE.includes(error.statusCode))
          pushSubscriptions.remove({ id });
        else
          console.warn('A push message could not be sent:', error instanceof Error ? error.name : 'unknown');
      }
    }

    const wantsQuiet = ({ notification_paused_until: end }: Account) =>
      end !== null && Date.parse(end) > Date.now();
    teamMessages.of(service).add((room, message) => {
      const { message_type, conference_call_id } = message;
      const members = room.team.account_ids ?? [];
      const isOver = message_type === 'conference_ended';
      // That a call is over is news only for the one who was called, and never came.
      if (isOver && members.length !== 2) return;
      const people = isOver ? meetingById(service, conference_call_id)?.participants : undefined;
      const hasAnswered = ({ last_viewed_call, rsvp }: Participant) =>
        last_viewed_call > 0 || rsvp === 'not_attending';
      for (const account_id of members) {
        const account = findAccount(data, account_id);
        if (!account || account_id === message.account_id || wantsQuiet(account)) continue;
        if (people?.some((one) => one.account_id === account_id && hasAnswered(one))) continue;
        const notice = noticeOf(service, room, message, account);
        const seconds = message_type === 'conference_started' ? RINGING_SECONDS : undefined;
        for (const one of pushSubscriptions.find({ account_id })) void send(one, notice, seconds);
      }
    });
    const ringing = new Map<Meeting, { caller: Account; called: Participant; account: Account }>();
    const tellOfCall = ({ id: account_id }: Account, notice: object, seconds?: number) => {
      for (const one of pushSubscriptions.find({ account_id })) void send(one, notice, seconds);
    };
    directCalls.of(service).add((caller, meeting, called) => {
      const account = findAccount(data, called.account_id);
      if (!account || wantsQuiet(account)) return;
      tellOfCall(account, noticeOfCall(service, caller, meeting, account, 'incomingCall'), RINGING_SECONDS);
      ringing.set(meeting, { caller, called, account });
    });
    // Whoever has answered or declined needs no notice any more; the others read that they missed it.
    comings.of(service).add((meeting, participant) => {
      const call = ringing.get(meeting);
      if (call?.called !== participant) return;
      ringing.delete(meeting);
      tellOfCall(call.account, endOfCall(meeting));
    });
    meetingEnds.of(service).add((meeting) => {
      const { caller, called, account } = ringing.get(meeting) ?? {};
      if (!caller || !account) return;
      ringing.delete(meeting);
      const isDeclined = called?.rsvp === 'not_attending';
      tellOfCall(
        account,
        isDeclined ? endOfCall(meeting) : noticeOfCall(service, caller, meeting, account, 'missedCall'),
      );
    });
  },
});

/** The way out to the browsers' push services. */
export const pushService = { send: sendNotification };

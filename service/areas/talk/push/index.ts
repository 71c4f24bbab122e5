/*
 * Listens for messages in team rooms, for direct calls, and for people coming to meetings and
 * meetings ending, and turns these into notices for the push subscriptions of the accounts
 * concerned. Messages are handled on the spot. A direct call is remembered while it rings, so that
 * the later event can take its notice away or replace it.
 */
import { defineArea } from '../../../ground/area';
import { comings, meetingEnds } from '../../calls/meetings/attendance';
import { meetingById } from '../../calls/meetings/findMeeting';
import type { Meeting } from '../../calls/meetings/Meeting';
import type { Participant } from '../../calls/meetings/Participant';
import type { Account } from '../../people/accounts/Account';
import { findAccount } from '../../people/accounts/rights';
import { directCalls } from '../addressBook/meetContact';
import { teamMessages } from '../chat/messages';
import { endOfCall, noticeOf, noticeOfCall } from './noticeOf';
import { pushSender } from './pushSender';
import { serveDevices } from './serveDevices';

/**
 * Goes along with notices that announce a call; the others are sent without a number of seconds.
 */
const RINGING_SECONDS = 60;

/** Sends what happens to browsers and phones that show no page of ours. */
export default defineArea({
  tables: {
    pushSubscriptions: { by: ['account_id', 'endpoint', 'session_key'] },
    phoneTokens: { by: ['account_id', 'token', 'session_key'] },
  },
  start(service) {
    const { data } = service;
    const { pushSubscriptions } = service.tables;
    serveDevices(service);
    const send = pushSender(service);

    // Null means no pause. An end that has passed counts as none, so nobody has to clear it.
    const wantsQuiet = ({ notification_paused_until: end }: Account) =>
      end !== null && Date.parse(end) > Date.now();
    teamMessages.of(service).add((room, message) => {
      const { message_type, conference_call_id } = message;
      const members = room.team.account_ids ?? [];
      const isOver = message_type === 'conference_ended';
      // That a call is over is news only for the one who was called, and never came.
      if (isOver && members.length !== 2) return;
      // Looked up only when a call is over; for other messages it stays undefined and nobody is
      // passed over as having answered.
      const people = isOver ? meetingById(service, conference_call_id)?.participants : undefined;
      const hasAnswered = ({ last_viewed_call, rsvp }: Participant) =>
        last_viewed_call > 0 || rsvp === 'not_attending';
      for (const account_id of members) {
        const account = findAccount(data, account_id);
        // Writers get no notice of their own message, and an account that is gone or wants quiet
        // is skipped without stopping the rest.
        if (!account || account_id === message.account_id || wantsQuiet(account)) continue;
        if (people?.some((one) => one.account_id === account_id && hasAnswered(one))) continue;
        const notice = noticeOf(service, room, message, account);
        const seconds = message_type === 'conference_started' ? RINGING_SECONDS : undefined;
        // One notice for each subscription of the account. The sending isn't awaited, so a slow
        // push service doesn't hold up the others.
        for (const one of pushSubscriptions.find({ account_id })) void send(one, notice, seconds);
      }
    });
    // Direct calls that nobody has answered yet. The key is the meeting object itself, not its id,
    // so the events must hand over the same object.
    const ringing = new Map<Meeting, { caller: Account; called: Participant; account: Account }>();
    const tellOfCall = ({ id: account_id }: Account, notice: object, seconds?: number) => {
      for (const one of pushSubscriptions.find({ account_id })) void send(one, notice, seconds);
    };
    directCalls.of(service).add((caller, meeting, called) => {
      const account = findAccount(data, called.account_id);
      // Somebody who wants quiet never enters the map, so they aren't told of the missed call
      // either.
      if (!account || wantsQuiet(account)) return;
      tellOfCall(account, noticeOfCall(service, caller, meeting, account, 'incomingCall'), RINGING_SECONDS);
      ringing.set(meeting, { caller, called, account });
    });
    // Whoever has answered or declined needs no notice any more; the others read that they missed it.
    comings.of(service).add((meeting, participant) => {
      const call = ringing.get(meeting);
      // Only the coming of the person called ends the ringing; the caller's own leaves the notice
      // where it is. A meeting that isn't ringing stops here too.
      if (call?.called !== participant) return;
      ringing.delete(meeting);
      tellOfCall(call.account, endOfCall(meeting));
    });
    meetingEnds.of(service).add((meeting) => {
      // A meeting that never rang, or whose call was answered, has no entry, and its end tells
      // nobody.
      const { caller, called, account } = ringing.get(meeting) ?? {};
      if (!caller || !account) return;
      ringing.delete(meeting);
      // Both notices carry the tag of the ringing one: the first takes it away, the second puts
      // the missed call in its place.
      const isDeclined = called?.rsvp === 'not_attending';
      tellOfCall(
        account,
        isDeclined ? endOfCall(meeting) : noticeOfCall(service, caller, meeting, account, 'missedCall'),
      );
    });
  },
});

/*
 * Ties a meeting to the company chat room in which it was started. At the start the other members
 * are invited and a message with the meeting's id is written to the room; at the end that message
 * leads back to the room, where a closing one is added. The hook for the start is registered once,
 * when the module loads, while the one for the end is added for each service.
 */
import { randomUUID } from 'node:crypto';
import { WaitingRoomStatus } from '../../../../src/core/constants/meetings';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { meetingEnds } from '../../calls/meetings/attendance';
import { invite } from '../../calls/meetings/invite';
import type { Meeting } from '../../calls/meetings/Meeting';
import type { Account } from '../../people/accounts/Account';
import { findAccount } from '../../people/accounts/rights';
import { startedMeetings } from '../../planning/scheduling/startNow';
import { addMessage } from './messages';
import { findRoom, isMember, isOfMeeting } from './rooms';

/** Brings the members of a room into a meeting that one of them starts there. They are called in: no door holds them. */
function meetInRoom(service: Service, account: Account, meeting: Meeting, roomId: number): void {
  const room = findRoom(service, roomId);
  // findRoom returns meeting rooms too, and those have no team to call in, so they are refused
  // along with unknown rooms and strangers.
  if (!room || isOfMeeting(room) || !isMember(room, account))
    throw new Refusal(403, 'You are not in this room.');
  // The list includes the starter, so 2 means one other person. With three members the field stays
  // as it was.
  if (room.team.account_ids!.length === 2) meeting.unplanned = 'call';
  for (const id of room.team.account_ids!) {
    // Passes over the starter, and also members whose account isn't found, so one missing account
    // doesn't keep the rest from being invited.
    const member = id === account.id ? undefined : findAccount(service.data, id);
    if (!member) continue;
    const { name, email, id: person_id } = member.person;
    const invited = invite(service, meeting, { name, email, person_id, account_id: id });
    Object.assign(invited, { passed: true, waiting_room_status: WaitingRoomStatus.ADMITTED });
  }
  const message = { uuid: randomUUID(), content: '', conference_call_id: meeting.id };
  addMessage(service, room, account, { ...message, message_type: 'conference_started' });
}

startedMeetings.add((service, account, meeting, { chat_room_id }) => {
  // A meeting started without a room id is left alone: nobody is called in and nothing is written.
  if (chat_room_id) meetInRoom(service, account, meeting, chat_room_id);
});

/** A room hears when the meeting that began in it is over. */
export function followRoomMeetings(service: Service): void {
  meetingEnds.of(service).add(({ id }) => {
    // Only a meeting begun in a room has such a message. For others this is undefined, and the
    // function returns below without writing.
    const begun = service.tables.messages.last({
      conference_call_id: id,
      message_type: 'conference_started',
    });
    const room = begun && findRoom(service, begun.chat_room_id);
    // The closing message is written in the name of whoever started the meeting, whoever ended it.
    // If that account is no longer found, the room gets none.
    const starter = findAccount(service.data, begun?.account_id);
    if (!room || !starter) return;
    const message = { uuid: randomUUID(), content: '', conference_call_id: id };
    addMessage(service, room, starter, { ...message, message_type: 'conference_ended' });
  });
}

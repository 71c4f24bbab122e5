/*
 * Declares the chat area: the rooms it stores, its tables for messages and read marks, and what is
 * connected when the service starts. Starting opens the handlers for rooms and colleagues, then
 * fills the shared object in which the message functions look up their channel. One channel serves
 * visitors of meetings and the other accounts of companies; both take posting, typing and reading
 * from the same set of actions and add their own way of joining and leaving.
 */
import { randomUUID } from 'node:crypto';
import { z } from 'zod';
import { defineArea } from '../../../ground/area';
import { announcements } from '../../calls/breakout/serveRooms';
import { readsAlong } from '../../calls/meetings/attendance';
import { moreMeetingFields } from '../../calls/meetings/meetingDocument';
import { type Visit, visitByToken } from '../../calls/meetings/visits';
import type { Account } from '../../people/accounts/Account';
import { admitAccount } from '../../people/accounts/accountToken';
import { findAccount } from '../../people/accounts/rights';
import type { ChatRoomRecord } from './ChatRoom';
import { openColleagues } from './colleagues';
import { follow, hearsChat } from './followers';
import { openPrivateRooms } from './meetingChat';
import { addMessage, channelsOf } from './messages';
import { chatPerforms } from './performs';
import { followRoomMeetings } from './roomMeetings';
import { serveMessages } from './serveMessages';
import { oldMarks, oldMessages } from './takeOver';
import { openTeamRooms } from './teamRooms';
import { unreadInMeeting, unreadInTeam } from './unread';

/**
 * The id may come as text, so "12" becomes 12. The flag is true or left out: false fails the
 * parsing.
 */
const Membership = z.object({ id: z.coerce.number(), channel: z.literal(true).optional() });

// The room of all carries the meeting's own number.
moreMeetingFields.add((_, { id }) => ({ main_chat_room_id: id }));

/** Rooms, messages and what everybody has read of them, in meetings and in companies. */
export default defineArea({
  name: 'chat',
  seed: () => ({ rooms: [] }),
  // Carries over the rooms alone. Messages and read marks have tables of their own, which take
  // over old data separately.
  upgrade: (old) => ({ rooms: (old as { rooms: ChatRoomRecord[] }).rooms }),
  tables: {
    messages: {
      by: ['chat_room_id', 'uuid', 'conference_call_id'],
      search: ['content'],
      takeOver: ({ chat }) => chat && oldMessages(chat),
    },
    readMarks: {
      by: ['chat_room_id'],
      takeOver: ({ chat }) => chat && oldMarks(chat),
    },
  },
  start(service) {
    const { data, cable } = service;
    const enrol = openTeamRooms(service);
    openPrivateRooms(service);
    openColleagues(service);
    followRoomMeetings(service);

    // The first push of each channel says what is unread by then: whatever is written later is pushed after it.
    Object.assign(channelsOf(service), {
      // Everybody is in all their rooms for as long as they are connected: there is nothing to join.
      meeting: cable.channel<Visit>('ConferenceChatChannel', {
        admit: ({ participant_token }) => visitByToken(service, participant_token),
        joined: ({ who, push }) => {
          // Counted up here and down in `left`, so both must stay paired. With two pages open the
          // count is 2; closing one leaves 1, and the participant still hears the chat.
          follow(who.participant, 1);
          const { account_id } = who.participant;
          push({ event: 'message_read', account_id, message: unreadInMeeting(service, who) });
        },
        left: ({ who }) => follow(who.participant, -1),
        performs: { ...chatPerforms<Visit>(service), join_room() {} },
      }),
      team: cable.channel<Account>('TeamChatChannel', {
        admit: (params, session) => findAccount(data, admitAccount(service)(params, session)),
        joined: ({ who, push }) =>
          push({ event: 'message_read', account_id: who.id, message: unreadInTeam(service, who) }),
        performs: {
          ...chatPerforms<Account>(service),
          join_room: ({ who }, sent) => {
            const { id, channel } = Membership.parse(sent);
            // Without the flag the request passes with neither effect nor error. Leaving doesn't
            // look at the flag.
            if (channel) enrol(who, id, true);
          },
          leave_room: ({ who }, sent) => enrol(who, Membership.parse(sent).id, false),
        },
      }),
    });

    serveMessages(service);
    // This asks only for the count of chat connections, unlike isFollowing, which is also content
    // with somebody being inside the call.
    readsAlong.of(service).add(hearsChat);
    announcements.of(service).add((visit, content) => {
      const { meeting } = visit;
      // `moderators_only` is given although it is false: addMessage spreads these words last, so
      // they override the true that it sets itself where the meeting's chat is 'moderator'.
      // Without it an announcement there would be hidden from ordinary participants.
      const words = {
        uuid: randomUUID(),
        content,
        message_type: 'user_message',
        moderators_only: false,
      } as const;
      // The room is put together here instead of being looked up. It has the meeting's id, and
      // without members it counts as the room of the whole meeting, so the message isn't marked
      // private.
      addMessage(service, { id: meeting.id, meeting, members: undefined }, visit, words);
    });
  },
});

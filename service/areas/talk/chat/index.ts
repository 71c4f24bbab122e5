import { randomUUID } from 'node:crypto';
import { z } from 'zod';
import { seedMarks, seedMessages, seedRooms } from '../../../demo/seedChat';
import { defineArea } from '../../../ground/area';
import { Refusal } from '../../../ground/Refusal';
import { announcements } from '../../calls/breakout';
import { readsAlong } from '../../calls/meetings/attendance';
import { meetingById } from '../../calls/meetings/findMeeting';
import { isOver } from '../../calls/meetings/Meeting';
import { moreMeetingFields } from '../../calls/meetings/meetingDocument';
import { participantOf, type Visit, visitByToken } from '../../calls/meetings/visits';
import type { Account } from '../../people/accounts/Account';
import { admitAccount } from '../../people/accounts/accountToken';
import { findAccount, signedIn } from '../../people/accounts/rights';
import type { ChatRoomRecord } from './ChatRoom';
import { openColleagues } from './colleagues';
import { follow, hearsChat, untilFollowing } from './followers';
import { openPrivateRooms } from './meetingChat';
import { addMessage, countUnread, keepChannels, messageDocument, seenBy } from './messages';
import { chatPerforms } from './performs';
import { followRoomMeetings } from './roomMeetings';
import { findRoom, isMember, isVisit, mayRead, readerOf } from './rooms';
import { oldMarks, oldMessages } from './takeOver';
import { openTeamRooms } from './teamRooms';

const PAGE = 25;
const Page = z.object({
  chat_room_id: z.coerce.number(),
  fetch_messages_before_id: z.coerce.number().optional(),
  fetch_messages_after_id: z.coerce.number().optional(),
});
const Search = z.object({
  query: z.string().trim().min(1).max(200),
  page: z.coerce.number().min(1).default(1),
  fetch_messages_before_id: z.coerce.number().optional(),
});
const Ids = z.object({ id: z.coerce.number() });
const Membership = z.object({ id: z.coerce.number(), channel: z.literal(true).optional() });

// The room of all carries the meeting's own number.
moreMeetingFields.add((_, { id }) => ({ main_chat_room_id: id }));

/** Rooms, messages and what everybody has read of them, in meetings and in companies. */
export default defineArea({
  name: 'chat',
  seed: seedRooms,
  upgrade: (old) => ({ rooms: (old as { rooms: ChatRoomRecord[] }).rooms }),
  tables: {
    messages: {
      by: ['chat_room_id', 'uuid', 'conference_call_id'],
      search: ['content'],
      seed: (data, _, { chat }) => (chat ? oldMessages(chat) : seedMessages(data)),
    },
    readMarks: {
      by: ['chat_room_id'],
      seed: (data, _, { chat }) => (chat ? oldMarks(chat) : seedMarks(data)),
    },
  },
  start(service) {
    const { http, data, tables, cable } = service;
    const enrol = openTeamRooms(service);
    openPrivateRooms(service);
    openColleagues(service);
    followRoomMeetings(service);

    /** The rooms of a company whose messages come to this account. */
    const teamRooms = (account: Account) =>
      data.chat.rooms.flatMap((team) => {
        const room = team.organization_id !== undefined && { id: team.id, team };
        return room && isMember(room, account) ? room : [];
      });
    const unreadInTeam = (account: Account) =>
      Object.fromEntries(teamRooms(account).map((room) => [room.id, countUnread(service, room, account)]));
    const unreadInMeeting = (reader: Visit) => {
      const { meeting } = reader;
      const own = data.chat.rooms.filter((room) => room.conference_call_id === meeting.id);
      return Object.fromEntries(
        [meeting, ...own].flatMap(({ id }) => {
          const room = findRoom(service, id);
          return room && isMember(room, reader) ? [[id, countUnread(service, room, reader)]] : [];
        }),
      );
    };

    // The first push of each channel says what is unread by then: whatever is written later is pushed after it.
    keepChannels(service, {
      // Everybody is in all their rooms for as long as they are connected: there is nothing to join.
      meeting: cable.channel<Visit>('ConferenceChatChannel', {
        admit: ({ participant_token }) => visitByToken(service, participant_token),
        joined: ({ who, push }) => {
          follow(who.participant, 1);
          const { account_id } = who.participant;
          push({ event: 'message_read', account_id, message: unreadInMeeting(who) });
        },
        left: ({ who }) => follow(who.participant, -1),
        performs: { ...chatPerforms<Visit>(service), join_room() {} },
      }),
      team: cable.channel<Account>('TeamChatChannel', {
        admit: (params, session) => findAccount(data, admitAccount(service)(params, session)),
        joined: ({ who, push }) =>
          push({ event: 'message_read', account_id: who.id, message: unreadInTeam(who) }),
        performs: {
          ...chatPerforms<Account>(service),
          join_room: ({ who }, sent) => {
            const { id, channel } = Membership.parse(sent);
            if (channel) enrol(who, id, true);
          },
          leave_room: ({ who }, sent) => enrol(who, Membership.parse(sent).id, false),
        },
      }),
    });

    readsAlong.of(service).add(hearsChat);
    announcements.of(service).add((visit, content) => {
      const { meeting } = visit;
      const words = {
        uuid: randomUUID(),
        content,
        message_type: 'user_message',
        moderators_only: false,
      } as const;
      addMessage(service, { id: meeting.id, meeting, members: undefined }, visit, words);
    });

    http.get('/chat_messages', async ({ session, query }) => {
      const {
        chat_room_id,
        fetch_messages_before_id: before,
        fetch_messages_after_id: after,
      } = Page.parse(query);
      const room = findRoom(service, chat_room_id);
      const reader = room && readerOf(service, room, session);
      if (room && reader && isVisit(reader) && isMember(room, reader))
        await untilFollowing(reader.participant);
      if (!room || !reader || !mayRead(room, reader)) throw new Refusal(403, 'You are not in this room.');
      const [id, order] =
        after === undefined
          ? ([{ below: before ?? Number.MAX_SAFE_INTEGER }, '-id'] as const)
          : ([{ above: after }, 'id'] as const);
      return tables.messages
        .find({ chat_room_id: room.id, id }, { ...seenBy(room, reader), order, limit: PAGE })
        .sort((a, b) => a.id - b.id)
        .map((message) => messageDocument(service, message));
    });

    http.get('/chat_messages/search', ({ session, query }) => {
      const account = signedIn(data, session);
      const { query: words, page, fetch_messages_before_id: before } = Search.parse(query);
      const where = { chat_room_id: teamRooms(account).map(({ id }) => id) };
      // numbered pages shift with every message that comes or goes meanwhile
      const [from, offset] = before ? [{ ...where, id: { below: before } }, 0] : [where, (page - 1) * PAGE];
      const results = tables.messages
        .find(from, { search: words, order: '-id', limit: PAGE, offset })
        .map((message) => ({ ...messageDocument(service, message), search_result: true }));
      return { results, total_count: tables.messages.count(where, { search: words }) };
    });

    http.get('/chat_messages/fetch_unread_message_counts', ({ session, query }) => {
      const account = findAccount(data, session.accountId);
      const meeting = meetingById(service, (query as { conference_call_id?: string }).conference_call_id);
      const participant = meeting && participantOf(meeting, session);
      return {
        ...(account && unreadInTeam(account)),
        ...(participant && unreadInMeeting({ meeting, participant, number: participant.visit })),
      };
    });

    // Whoever can read of a meeting in one of their rooms may know how to get there.
    http.get('/conference_calls', ({ session, query }) => {
      const account = signedIn(data, session);
      const meeting = meetingById(service, Ids.parse(query).id);
      const isToldOf =
        meeting &&
        tables.messages.count({
          conference_call_id: meeting.id,
          chat_room_id: teamRooms(account).map((room) => room.id),
        }) > 0;
      if (!isToldOf) throw new Refusal(404, 'There is no such meeting.');
      const { id, subject, access_code } = meeting;
      return { id, subject, access_code, is_past: isOver(meeting) };
    });
  },
});

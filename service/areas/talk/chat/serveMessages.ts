/*
 * Answers the GET routes through which clients read the chat. Who asks is worked out from the
 * session first: as account or visitor for one room, as signed-in account for search and meetings,
 * as either for the unread counts. The query on the messages table is then narrowed to rooms which
 * that reader belongs to or may read, so a room or meeting id from the client decides nothing by
 * itself. Stored messages leave through messageDocument, and nothing is written here.
 */
import { z } from 'zod';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { meetingById } from '../../calls/meetings/findMeeting';
import { isOver } from '../../calls/meetings/Meeting';
import { participantOf } from '../../calls/meetings/visits';
import { findAccount, signedIn } from '../../people/accounts/rights';
import { untilFollowing } from './followers';
import { messageDocument, seenBy } from './messages';
import { findRoom, isMember, isVisit, mayRead, readerOf } from './rooms';
import { teamRooms, unreadInMeeting, unreadInTeam } from './unread';

/**
 * Search multiplies by this too: page 3 skips (3 - 1) * 25 = 50 results.
 */
const PAGE = 25;
/**
 * Values in a query string are text, so they are coerced: "7" becomes 7. A boundary that is left
 * out stays undefined, which the route relies on to choose its direction.
 */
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

/** What was written: page by page, found by its words, or still to be read. */
export function serveMessages(service: Service): void {
  const { http, data, tables } = service;

  http.get('/chat_messages', async ({ session, query }) => {
    const {
      chat_room_id,
      fetch_messages_before_id: before,
      fetch_messages_after_id: after,
    } = Page.parse(query);
    const room = findRoom(service, chat_room_id);
    const reader = room && readerOf(service, room, session);
    if (room && reader && isVisit(reader) && isMember(room, reader)) await untilFollowing(reader.participant);
    if (!room || !reader || !mayRead(room, reader)) throw new Refusal(403, 'You are not in this room.');
    // The order makes the limit keep what lies nearest to the boundary. With ids 1 to 200, before
    // 100 takes 99 down to 75, and after 100 takes 101 up to 125. Without a boundary the newest 25
    // come. If both are given, after wins.
    const [id, order] =
      after === undefined
        ? ([{ below: before ?? Number.MAX_SAFE_INTEGER }, '-id'] as const)
        : ([{ above: after }, 'id'] as const);
    // Whichever way the page was cut, it is answered oldest first.
    return tables.messages
      .find({ chat_room_id: room.id, id }, { ...seenBy(room, reader), order, limit: PAGE })
      .sort((a, b) => a.id - b.id)
      .map((message) => messageDocument(service, message));
  });

  http.get('/chat_messages/search', ({ session, query }) => {
    const account = signedIn(data, session);
    const { query: words, page, fetch_messages_before_id: before } = Search.parse(query);
    const where = { chat_room_id: teamRooms(service, account).map(({ id }) => id) };
    // numbered pages shift with every message that comes or goes meanwhile
    const [from, offset] = before ? [{ ...where, id: { below: before } }, 0] : [where, (page - 1) * PAGE];
    // With a boundary the offset is 0 and the page number is ignored. The count below uses the
    // filter without the boundary, so the total doesn't shrink as somebody reads on.
    const results = tables.messages
      .find(from, { search: words, order: '-id', limit: PAGE, offset })
      .map((message) => ({ ...messageDocument(service, message), search_result: true }));
    return { results, total_count: tables.messages.count(where, { search: words }) };
  });

  // Somebody can be a colleague and a participant at once, and then gets both sets of counts,
  // keyed by room id. A part that doesn't apply spreads nothing, so a stranger gets an empty
  // object instead of a refusal.
  http.get('/chat_messages/fetch_unread_message_counts', ({ session, query }) => {
    const account = findAccount(data, session.accountId);
    const meeting = meetingById(service, (query as { conference_call_id?: string }).conference_call_id);
    const participant = meeting && participantOf(meeting, session);
    return {
      ...(account && unreadInTeam(service, account)),
      ...(participant && unreadInMeeting(service, { meeting, participant, number: participant.visit })),
    };
  });

  // Whoever can read of a meeting in one of their rooms may know how to get there.
  http.get('/conference_calls', ({ session, query }) => {
    const account = signedIn(data, session);
    // An unknown meeting and one that no message in the account's rooms mentions end in the same
    // 404.
    const meeting = meetingById(service, Ids.parse(query).id);
    const isToldOf =
      meeting &&
      tables.messages.count({
        conference_call_id: meeting.id,
        chat_room_id: teamRooms(service, account).map((room) => room.id),
      }) > 0;
    if (!isToldOf) throw new Refusal(404, 'There is no such meeting.');
    const { id, subject, access_code } = meeting;
    return { id, subject, access_code, is_past: isOver(meeting) };
  });
}

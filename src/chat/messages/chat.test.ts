/*
 * Drives the shared chat store from outside and checks what its getters then give. Input comes as
 * dispatched actions, as calls of ChatActions, as pushes through a fake cable and as answers of a
 * stubbed RequestHelper.getJSON. The clock is faked, so the spans for writing, reactions and
 * answers are stepped through by hand. The tests work on one store, which is put back before each
 * of them.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { fakeCable } from '@/core/channels/fakeCable';
import { dispatch } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import { sliceStore } from '@/core/slices';
import { Account } from '@/session/account';
import { ChatActions, ChatRoomActions, ChatRoomStore, conferenceCalls, UnreadMessages } from '../index';
import type { ReceivedChatMessage } from './ChatMessage';

/**
 * People go by person_id. The participant ids 10 and 20 used below are other numbers for ME and
 * ANA within the meeting.
 */
const [ME, ANA, BEN] = [1, 2, 3];
const [MAIN, TEAM, PRIVATE] = [7, 70, 71];
/**
 * The clock stands here when a test begins, and message n is written n seconds later, so by
 * default the order of time is the order of ids.
 */
const NOON = Date.parse('2027-01-01T12:00:00Z');

/**
 * By default a message of Ana in the main room. Its participant_id makes the store take the room
 * for one of the meeting, so tests where team chat has to outlast the meeting pass null.
 */
const message = (id: number, more: Partial<ReceivedChatMessage> = {}): ReceivedChatMessage => ({
  id,
  uuid: `uuid-${id}`,
  content: `message ${id}`,
  message_type: 'user_message',
  chat_room_id: MAIN,
  person_id: ANA,
  participant_id: 20,
  name: 'Ana Lima',
  timestamp: new Date(NOON + id * 1000).toISOString(),
  ...more,
});
const receive = (id: number, more?: Partial<ReceivedChatMessage>) =>
  dispatch({ type: 'RECEIVE_CHAT_MESSAGE', message: message(id, more) });
const held = (room = MAIN) => UnreadMessages.getMessages(room).map(({ id }) => id);
/**
 * Makes ME the reader by way of the participant, so a message with that person_id counts as one's
 * own without any account being loaded.
 */
const enterMeeting = () =>
  dispatch({
    type: 'RECEIVE_CONFERENCE_CALL',
    conferenceCall: { id: 5, main_chat_room_id: MAIN, participant: { participant_id: 10, person_id: ME } },
  });

// Signing out cancels the timers of the test before and resets the state. The meeting has to be
// entered after that, or it would be wiped again.
beforeEach(() => {
  vi.useFakeTimers({ now: NOON });
  vi.restoreAllMocks();
  dispatch({ type: 'ACCOUNT_SIGN_OUT' });
  dispatch({ type: 'CLEAR_VIEWING_ROOM_ID' });
  enterMeeting();
});

describe('the messages of a room', () => {
  it('stand by time and number, however they come, and each once', () => {
    // Messages 1, 2 and 3 share one time, so their numbers decide between them.
    const same = { timestamp: new Date(NOON).toISOString() };
    receive(3, same);
    receive(2, same);
    receive(9);
    // Message 9 comes a second time here, by a page after a push, and must still stand there once.
    dispatch({
      type: 'RECEIVE_CHAT_MESSAGES',
      roomID: MAIN,
      messages: [message(4), message(9), message(1, same)],
    });
    expect(held()).toEqual([1, 2, 3, 4, 9]);
    dispatch({ type: 'RECEIVE_CHAT_DELETE', id: 4 });
    expect(held()).toEqual([1, 2, 3, 9]);
  });

  it('know whether there are older ones', () => {
    const page = (length: number, newMessages = false) =>
      dispatch({
        type: 'RECEIVE_CHAT_MESSAGES',
        roomID: MAIN,
        newMessages,
        messages: Array.from({ length }, (_, id) => message(100 + id)),
      });
    // A full page of 25 leaves older ones open, and 24 newer ones don't change that. A short page
    // of 24 closes it, and 25 newer ones don't open it again.
    const seen = [[25], [24, true], [24], [25, true]].map(([length, isNew]) => {
      page(length as number, isNew as boolean);
      return UnreadMessages.hasOlderMessages(MAIN);
    });
    expect(seen).toEqual([true, true, false, false]);
  });

  it('are asked for again after an outage, also in a room that was empty or could not be read', () => {
    // An empty page says that there is nothing older. After a new connection that no longer holds,
    // since the room may have got its first messages meanwhile.
    dispatch({ type: 'RECEIVE_CHAT_MESSAGES', roomID: MAIN, messages: [], newMessages: false });
    expect(UnreadMessages.hasOlderMessages(MAIN)).toBe(false);
    dispatch({ type: 'CHAT_CONNECTED' });
    expect(UnreadMessages.hasOlderMessages(MAIN)).toBe(true);
    dispatch({ type: 'RECEIVE_CHAT_MESSAGES_ERROR', roomID: MAIN, error: new Error('away') });
    dispatch({ type: 'CHAT_CONNECTED' });
    expect(UnreadMessages.getLoadingError(MAIN)).toBeUndefined();
  });

  it('lose the mark for moderators, and carry reactions to the people', () => {
    receive(1, { content: 'a question__MODERATOR_ONLY__' });
    receive(2, { content: '+🎉' });
    expect(UnreadMessages.getMessages(MAIN).map(({ content, isReaction }) => [content, isReaction])).toEqual([
      ['a question', undefined],
      ['🎉', true],
    ]);
    // The question counts, the reaction doesn't, though both stand in the list.
    expect(UnreadMessages.getUnreadMessageCountForRoom(MAIN)).toBe(1);
    // The second reaction comes at 4 s and starts the span anew: at 8 s it is still there, though
    // the first would have ended at 5 s, and at 9 s it goes.
    vi.advanceTimersByTime(4_000);
    receive(3, { content: '+👍' });
    vi.advanceTimersByTime(4_000);
    expect(UnreadMessages.getReaction(20)).toEqual({ emoji: '👍', uuid: 'uuid-3' });
    vi.advanceTimersByTime(1_000);
    expect(UnreadMessages.getReaction(20)).toBeUndefined();
  });
});

describe('a message on its way', () => {
  const options = { roomID: MAIN, currentPersonId: ME, currentPersonName: 'Me' };
  // Connects, sends one text and reads the uuid out of what went over the cable first. The store
  // uses that uuid as the id of the copy.
  const send = (text: string) => {
    const cable = fakeCable();
    ChatActions.subscribeToConferenceChat({ participant_token: 't' });
    cable.confirm('ConferenceChatChannel');
    ChatActions.sendMessage(text, options);
    const [, , { uuid } = {}] = (cable.performs[0] ?? []) as [string, string, { uuid: string }?];
    return { cable, uuid: uuid! };
  };
  const states = () =>
    UnreadMessages.getMessages(MAIN).map(({ content, isSending, isFailed }) => [
      content,
      isSending,
      isFailed,
    ]);

  it('is seen at once, at the end, until the service brings it back', () => {
    // The blanks around the text are gone both in what is sent and in what is shown.
    const { cable, uuid } = send('  hello \n');
    expect(cable.performs).toEqual([
      ['ConferenceChatChannel', 'post_message', { content: 'hello', uuid, room_id: MAIN }],
    ]);
    // Written five seconds after the copy by its time, yet it stands before it: what is on its way
    // comes last whatever the clock says.
    receive(5);
    expect(states()).toEqual([
      ['message 5', undefined, undefined],
      ['hello', true, undefined],
    ]);
    // The copy is passed over, as the service has no number for it yet.
    expect(UnreadMessages.getNewestMessage(MAIN)?.id).toBe(5);
    // The message comes by a page of the list, since the push was missed.
    dispatch({
      type: 'RECEIVE_CHAT_MESSAGES',
      roomID: MAIN,
      newMessages: true,
      messages: [message(4, { uuid, content: 'hello', person_id: ME })],
    });
    // Message 4 replaced the copy because it has the same uuid, and went to its place by time,
    // before 5.
    expect(held()).toEqual([4, 5]);
    expect(UnreadMessages.getMessage(MAIN, 4)?.sentByMe).toBe(true);
  });

  it('keeps its words when it was refused or never answered, and can be sent again', () => {
    const { cable, uuid } = send('again and again');
    cable.push('ConferenceChatChannel', { event: 'chat_error', message: { uuid, error: 'chat.error.x' } });
    expect(states()).toEqual([['again and again', false, true]]);
    const [failed] = UnreadMessages.getMessages(MAIN);
    ChatActions.sendAgain(failed!);
    // The second try carries the same content and uuid, which lets the new copy replace the failed
    // one instead of standing beside it.
    expect(cable.performs[1]?.[2]).toEqual(cable.performs[0]?.[2]);
    expect(states()).toEqual([['again and again', true, undefined]]);
    // Exactly ANSWER_MS. Nothing answered the second try, so it fails by the timer this time and
    // not by a refusal.
    vi.advanceTimersByTime(15_000);
    expect(states()).toEqual([['again and again', false, true]]);
    // The object is from before the second try, but its id is still that of the copy, and the id
    // is what counts.
    ChatActions.discard(failed!);
    expect(states()).toEqual([]);
    // Nothing is left of this text without its blanks, so no copy may appear.
    ChatActions.sendMessage(' \n ', options);
    expect(states()).toEqual([]);
  });

  it('goes out when the connection is back, but not once it was given up, or its writer read that it was not sent', () => {
    const { cable } = send('before');
    cable.drop('ConferenceChatChannel');
    ChatActions.sendMessage('not sent', options);
    // Long enough for the message to be shown as failed. From then on its writer decides, so it
    // must not go out by itself when the connection returns.
    vi.advanceTimersByTime(15_000);
    expect(states().at(-1)).toEqual(['not sent', false, true]);
    for (const text of ['given up', '+👍', 'meanwhile']) ChatActions.sendMessage(text, options);
    // A reaction sent without a connection isn't shown as a message on its way, and the list of
    // what went out below shows that it isn't sent later either.
    expect(states().map(([content]) => content)).not.toContain('+👍');
    ChatActions.discard(UnreadMessages.getMessages(MAIN).find(({ content }) => content === 'given up')!);
    // Less than the 15 seconds, so "meanwhile" is still waiting when the channel is confirmed and
    // goes out then.
    vi.advanceTimersByTime(5_000);
    cable.confirm('ConferenceChatChannel');
    expect(cable.performs.map(([, , data]) => (data as { content?: string }).content)).toEqual([
      'before',
      'meanwhile',
    ]);
  });
});

describe('what is new', () => {
  it('is counted for each room but the one on the screen, and never for what one wrote', () => {
    const notified: unknown[] = [];
    const stop = UnreadMessages.listen('RECEIVE_CHAT_MESSAGE', ({ id }) => notified.push(id));
    dispatch({ type: 'RECEIVE_CHAT_UNREAD_MESSAGE_COUNTS', data: { [TEAM]: 4 } });
    ChatActions.setViewingRoomID(MAIN);
    // In the room on the screen: no count and no notice.
    receive(1);
    receive(2, { chat_room_id: PRIVATE });
    // One's own message, perhaps from another device, leaves the count of the private room at 1.
    receive(3, { chat_room_id: PRIVATE, person_id: ME });
    // counted before the room was opened
    dispatch({ type: 'RECEIVE_CHAT_UNREAD_MESSAGE_COUNTS', data: { [MAIN]: 3 } });
    stop();
    expect(notified).toEqual([2]);
    expect(UnreadMessages.getUnreadMessageMap()).toEqual({ [TEAM]: 4, [PRIVATE]: 1, [MAIN]: 0 });
    // 4 of team chat and 1 of the private room make 5; team chat is not among the private ones.
    expect([UnreadMessages.getUnreadMessageCount(), UnreadMessages.getUnreadPrivateMessageCount()]).toEqual([
      5, 1,
    ]);
  });

  it('is right in whichever order counts and messages come', async () => {
    vi.spyOn(Account, 'isLoaded').mockReturnValue(true);
    vi.spyOn(Account, 'isGuest').mockReturnValue(false);
    vi.spyOn(Account, 'get').mockReturnValue(5 as never);
    const cable = fakeCable();
    const ask = vi.spyOn(RequestHelper, 'getJSON');
    const push = (more: object) => cable.push('TeamChatChannel', { account_id: 5, ...more });
    // Without a participant, as it belongs to team chat.
    const first = message(1, { chat_room_id: TEAM, participant_id: null });
    /** One message; what the channel and the answer say depends on whether they knew it. */
    const orders: (['channel' | 'answer', count: number] | ['message'])[][] = [
      [['channel', 0], ['message'], ['answer', 0]],
      [['channel', 0], ['answer', 1], ['message']],
      [['answer', 1], ['channel', 0], ['message']],
      [
        ['answer', 0],
        ['channel', 1],
      ],
    ];
    for (const order of orders) {
      dispatch({ type: 'ACCOUNT_SIGN_OUT' });
      // Holds the way to settle the request, so that the answer can come at any step of the order.
      let answer = (_: object) => {};
      ask.mockReturnValue(
        new Promise((resolve) => {
          answer = resolve;
        }),
      );
      ChatActions.subscribeToTeamChat({ account_token: 't' });
      const asked = ChatActions.fetchUnreadMessageCounts();
      cable.confirm('TeamChatChannel');
      for (const [what, count] of order) {
        if (what === 'channel') push({ event: 'message_read', message: { [TEAM]: count } });
        else if (what === 'message') push({ event: 'update_chat', message: first });
        else answer({ [TEAM]: count });
        // The answer has to be taken in before the next step, or the order under test would be
        // another.
        if (what === 'answer') await asked;
      }
      // The order is put on both sides so that a failure shows which one it was.
      expect([order, UnreadMessages.getUnreadMessageCountForRoom(TEAM)]).toEqual([order, 1]);
      // taken out of the channel during an outage
      cable.drop('TeamChatChannel');
      cable.confirm('TeamChatChannel');
      // The new count names another room alone. A total of 2 shows that the 1 of TEAM went,
      // although the channel didn't mention that room.
      push({ event: 'message_read', message: { [TEAM + 1]: 2 } });
      expect([order, UnreadMessages.getUnreadMessageCount()]).toEqual([order, 2]);
      ChatActions.unsubscribeFromTeamChat();
    }
  });

  it('ends with the meeting, and team chat goes on', () => {
    receive(1);
    receive(2, { chat_room_id: TEAM, participant_id: null });
    const told: number[] = [];
    const stop = UnreadMessages.listen('UNREAD_MESSAGES_CHANGE', () =>
      told.push(UnreadMessages.getUnreadMessageCount()),
    );
    dispatch({ type: 'RESET_CONFERENCE_CALL_STORES' });
    stop();
    expect([held(), held(TEAM), UnreadMessages.getUnreadMessageMap()]).toEqual([[], [2], { [TEAM]: 1 }]);
    // Told once, and the listener already reads the new total: the 1 of team chat without that of
    // the meeting.
    expect(told).toEqual([1]);
  });
});

it('shows who writes for five seconds, or until they have written', () => {
  const write = (person_id: number, room_id = MAIN) =>
    dispatch({ type: 'PERSON_WRITING', room_id, person_id });
  write(ANA);
  write(BEN);
  write(BEN, TEAM);
  vi.advanceTimersByTime(4_000);
  // Renews Ben in the main room alone. His sign in TEAM still ends at 5 s, together with Ana's.
  write(BEN);
  expect(UnreadMessages.getCurrentlyTyping(MAIN)).toEqual([ANA, BEN]);
  // Ben's message ends his sign at once, though his timer had five seconds left.
  receive(1, { person_id: BEN });
  expect(UnreadMessages.getCurrentlyTyping(MAIN)).toEqual([ANA]);
  vi.advanceTimersByTime(1_000);
  expect([UnreadMessages.getCurrentlyTyping(MAIN), UnreadMessages.getCurrentlyTyping(TEAM)]).toEqual([
    [],
    [],
  ]);
});

describe('a connection', () => {
  const connect = () => {
    const cable = fakeCable();
    ChatActions.subscribeToConferenceChat({ participant_token: 't' });
    cable.confirm('ConferenceChatChannel');
    return cable;
  };

  it('that was lost is made up for, page by page, from what was held before', async () => {
    const cable = connect();
    receive(1);
    const asked: unknown[] = [];
    vi.spyOn(RequestHelper, 'getJSON').mockImplementation(async (path, query) => {
      // Other requests that go out along the way get an empty answer, so that just the pages of
      // messages are noted.
      if (path !== '/chat_messages') return {} as never;
      const after = (query as { fetch_messages_after_id: number }).fetch_messages_after_id;
      asked.push(after);
      // Pages of two, so catching up from 1 to 5 takes more than one request.
      return [2, 3, 4, 5]
        .filter((id) => id > after)
        .slice(0, 2)
        .map((id) => message(id)) as never;
    });
    cable.drop('ConferenceChatChannel');
    cable.confirm('ConferenceChatChannel');
    // Comes by push before the gap is filled. The asking must still begin at 1, not at 5.
    receive(5);
    await ChatActions.fetchNewMessages({ chat_room_id: MAIN });
    // After 1 come 2 and 3, after 3 come 4 and 5, and after 5 an empty page, which ends it and
    // clears the mark.
    expect([asked, held()]).toEqual([
      [1, 3, 5],
      [1, 2, 3, 4, 5],
    ]);
    expect(UnreadMessages.getKnownUntil(MAIN)).toBeUndefined();
  });

  it('to a channel that somebody only looked into goes on from there', async () => {
    const ofTeam = (id: number) => message(id, { chat_room_id: TEAM });
    dispatch({ type: 'RECEIVE_CHAT_MESSAGES', roomID: TEAM, messages: [ofTeam(1)] });
    ChatActions.stopLookingInto(TEAM);
    // somebody has taken them in
    receive(3, ofTeam(3));
    vi.spyOn(RequestHelper, 'getJSON').mockImplementation(async (_, query) => {
      const after = (query as { fetch_messages_after_id: number }).fetch_messages_after_id;
      return [2, 3].filter((id) => id > after).map(ofTeam) as never;
    });
    await ChatActions.fetchNewMessages({ chat_room_id: TEAM });
    expect(held(TEAM)).toEqual([1, 2, 3]);
  });

  it('tells now and then that somebody writes, and nothing more after it was sent', () => {
    const cable = connect();
    // Forty-five strokes, one each 100 ms, make 4.5 seconds of writing but just two notices.
    for (let typed = 0; typed < 45; typed++) {
      ChatActions.writingMessage({ roomID: MAIN });
      vi.advanceTimersByTime(100);
    }
    expect(cable.performs).toEqual(
      Array(2).fill(['ConferenceChatChannel', 'write_message', { room_id: MAIN }]),
    );
    // Sending ends the writing, so no notice that is still due may follow.
    ChatActions.writingMessage.cancel();
    vi.advanceTimersByTime(5_000);
    expect(cable.performs).toHaveLength(2);
  });

  it('says when a meeting is over that a message told of', () => {
    const cable = connect();
    // The meeting has to be in the slice first, as the push brings its id and not its record.
    sliceStore.dispatch(
      conferenceCalls.addRecords([{ id: 4, subject: 'Review', access_code: '1', is_past: false }]),
    );
    const ended = message(1, { message_type: 'conference_ended', conference_call_id: 4 });
    cable.push('ConferenceChatChannel', { event: 'update_chat', message: ended });
    expect(conferenceCalls.getAll()(sliceStore.getState())).toMatchObject([{ id: 4, is_past: true }]);
  });
});

it('searches on from the last message that it holds, and shows each once', async () => {
  const all = [9, 8, 7, 6, 5].map((id) => message(id));
  const ask = vi.spyOn(RequestHelper, 'getJSON');
  // Queues one answer, asks for one page and gives the ids and the total that the store then
  // holds.
  const fetch = async (page: number, results: ReceivedChatMessage[], total_count: number) => {
    ask.mockResolvedValueOnce({ results, total_count } as never);
    await ChatActions.fetchSearchResults({ query: 'message', page });
    const [found, total] = UnreadMessages.getSearchResults();
    return [found.map(({ id }) => id), total];
  };
  expect(await fetch(1, all.slice(0, 3), 5)).toEqual([[9, 8, 7], 5]);
  // a new one came, and moved a page that goes by its number
  expect(await fetch(2, all.slice(2), 6)).toEqual([[9, 8, 7, 6, 5], 6]);
  // The request names 7, the last message held, besides the page number.
  expect(ask.mock.lastCall?.[1]).toMatchObject({ page: 2, fetch_messages_before_id: 7 });
  // An empty page means that nothing more can be reached, so the total falls from 6 to the 5 that
  // are held.
  expect(await fetch(3, [], 6)).toEqual([[9, 8, 7, 6, 5], 5]);
  ChatActions.resetSearchResults();
});

it('opens a room for two once, and turns to it', () => {
  const cable = fakeCable();
  const channel = 'ConferenceChatRoomsChannel';
  ChatRoomActions.subscribe({ participant_token: 't' });
  cable.confirm(channel);
  const ana = { id: 20, name: 'Ana Lima' };
  ChatActions.onPrivateChatParticipantSelected(ana);
  // The answer to the request. Participant 10 is the reader, so the room belongs to the two of
  // them.
  cable.push(channel, {
    event: 'CREATE',
    record: { id: PRIVATE, room_type: 'private_chat', participant_ids: [10, 20] },
  });
  // The room is known by now, so choosing Ana again must open it without asking for another: one
  // create_room stands in the list.
  ChatActions.onPrivateChatParticipantSelected(ana);
  expect(cable.performs).toEqual([
    [channel, 'create_room', { room_type: 'private_chat', participant_ids: [20] }],
  ]);
  expect([ChatRoomStore.findByParticipantID(20)?.id, UnreadMessages.getRoomId(PRIVATE)]).toEqual([
    PRIVATE,
    PRIVATE,
  ]);
  expect(UnreadMessages.getPrivateChatParticipant()).toEqual(ana);
});

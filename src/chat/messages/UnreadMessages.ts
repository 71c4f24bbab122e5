/*
 * Keeps the state of chat and changes it as actions are dispatched. Each handler gets a draft to
 * write to, while what was held is read through this.state and the getters of ChatReader; an emit
 * tells listeners what happened. Messages from pushes, pages and sending all go through
 * putMessages, and #set writes the room back. What must end by itself, such as waiting for an
 * answer, runs on named timers that come back later through this.change. Rooms noted in
 * meetingRoomIds are dropped with the meeting, the others stay until sign-out.
 */
import { castDraft, type Draft } from 'immer';
import { Dispatcher, type Emit, type StoreEvents } from '@/core/dispatcher';
import { Logger } from '@/core/errors';
import { recordsOf } from '@/core/records';
import { keepPageWhile } from '@/core/requests';
import { Account } from '@/session/account';
import type { MeetingChatRoom } from '../rooms/ChatRoomStore';
import { CHAT_MESSAGES_PAGE_SIZE, type ChatMessage, type ReceivedChatMessage } from './ChatMessage';
import { ChatReader } from './ChatReader';
import { type ChatState, INITIAL, NO_MEETING, NO_SEARCH } from './ChatState';
import type { ChatEvents } from './chatPayloads';
import { newestSent, putMessages, type RoomMessages } from './RoomMessages';
import { Timers } from './Timers';
import { toChatMessage } from './toChatMessage';

/**
 * Counted from the latest sign of writing: someone who gives one at 0 s and another at 4 s is
 * shown until 9 s.
 */
const TYPING_MS = 5_000;
const REACTION_MS = 5_000;
/** How long a message waits for the service's answer before it can be sent again. */
export const ANSWER_MS = 15_000;

type Tell = Emit<ChatEvents & StoreEvents>;

/**
 * Everything that chat shows but its lists of rooms: the messages, who writes, what is new. Team chat and the chat of
 * a meeting share it; each room is held apart, so that a push touches one room alone.
 */
class ChatMessages extends ChatReader {
  /**
   * Three kinds of names run here: `answer to` with a uuid, `writing` with room and person,
   * `reaction of` with a participant. Starting and cancelling must spell a name alike, or the old
   * timer goes on.
   */
  readonly #timers = new Timers();

  constructor(dispatcher = Dispatcher) {
    super(INITIAL, dispatcher);
  }

  protected override handlers = this.handle({
    FETCH_CHAT_MESSAGES_STARTING: (state, { roomID }) =>
      this.#set(state, roomID, { isLoading: true, error: undefined }),
    // A page of newer messages moves knownUntil and says nothing about older ones, so hasOlder is
    // left alone. Any other page settles hasOlder: a full one means there may be more, a shorter
    // one that the beginning was reached.
    RECEIVE_CHAT_MESSAGES: (state, { messages, roomID, newMessages }) => {
      const held = this.room(roomID);
      this.#set(state, roomID, {
        messages: putMessages(held.messages, messages.map(this.#read)),
        isLoading: false,
        error: undefined,
        ...(newMessages
          ? { knownUntil: this.#furthest(roomID, messages) }
          : { hasOlder: messages.length === CHAT_MESSAGES_PAGE_SIZE }),
      });
    },
    RECEIVE_CHAT_MESSAGES_ERROR: (state, { error, roomID }, emit) => {
      this.#set(state, roomID, { isLoading: false, error });
      emit('ERROR');
    },
    RECEIVE_CHAT_MESSAGE: (state, { message }, emit) => this.#receive(state, message, emit),
    // The action brings no room, so it is looked up by the message. An id that no room holds
    // changes nothing.
    RECEIVE_CHAT_DELETE: (state, { id }) => {
      const roomId = this.#roomOf(id);
      if (roomId !== undefined) this.#remove(state, roomId, id);
    },
    CHAT_CONNECTED: (state) => {
      for (const roomId of Object.keys(this.state.rooms)) this.#fallBehind(state, Number(roomId));
    },
    CHAT_ROOM_UNTOLD: (state, { roomID }) => this.#fallBehind(state, roomID),

    BEFORE_SEND_CHAT_MESSAGE: (state, { message, options }, emit) => {
      const { id, content, chat_room_id, sendAgain, takeBack } = message;
      // The id stands in for the uuid until the service gives a number; the refusal and the answer
      // find the copy by it. No reader is passed to toChatMessage here, so sentByMe is set by
      // hand.
      const copy: ChatMessage = {
        ...toChatMessage(
          {
            id,
            content,
            chat_room_id,
            timestamp: new Date().toISOString(),
            person_id: options.currentPersonId ?? this.#me(),
            name: options.currentPersonName,
          },
          undefined,
        ),
        sentByMe: true,
        isSending: true,
        ...(sendAgain && { sendAgain }),
        ...(takeBack && { takeBack }),
      };
      // A second try has the same id, so the new copy takes the place of the failed one and
      // isFailed goes with it.
      this.#set(state, chat_room_id, { messages: putMessages(this.getMessages(chat_room_id), [copy]) });
      // Whoever sends files tells what became of them: until then they may still go out.
      if (!sendAgain)
        this.#timers.start(`answer to ${id}`, ANSWER_MS, () =>
          this.change((later) => void this.#fail(later, id)),
        );
      emit('BEFORE_SEND_CHAT_MESSAGE', copy);
    },
    RECEIVE_CHAT_ERROR: (state, { message: { uuid, error } }, emit) => {
      // Without this the timer would mark the message as failed again later, even while a second
      // try that runs without a timer is on its way.
      this.#timers.cancel(`answer to ${uuid}`);
      if (this.#fail(state, uuid)) emit('ERROR', error);
    },
    DISCARD_CHAT_MESSAGE: (state, { id, roomID }) => this.#remove(state, roomID, id),

    FETCH_SEARCH_RESULTS_STARTING: (state, { searchParams: { query, page } }) => {
      // The next page of the same query adds to what was found; another query begins with nothing.
      const search = query === this.state.search.query ? this.state.search : NO_SEARCH;
      state.search = castDraft({ ...search, query, page, status: 'pending' as const });
    },
    RECEIVE_SEARCH_RESULTS: ({ search }, { searchResults: { results, total_count } }) => {
      // Pages can overlap when new messages shift them: with 9, 8, 7 held, a page of 7, 6, 5 adds
      // just 6 and 5. An empty page is the end, so the total becomes the number held.
      const held = new Set(search.results.map(({ id }) => id));
      search.results.push(...castDraft(results.filter(({ id }) => !held.has(id)).map(this.#read)));
      // what was written since the search began is counted, but lies before the first page
      search.total = results.length > 0 ? total_count : search.results.length;
      search.status = 'fulfilled';
    },
    RECEIVE_SEARCH_RESULTS_ERROR: ({ search }) => {
      search.status = 'rejected';
    },
    RESET_SEARCH_RESULTS: (state) => {
      state.search = castDraft(NO_SEARCH);
    },

    RECEIVE_CHAT_UNREAD_MESSAGE_COUNTS: (state, { data }, emit) => {
      for (const [id, count] of Object.entries(data)) {
        const roomId = Number(id);
        const isViewed = roomId === this.state.viewedRoomId;
        // what is on the screen was read meanwhile, whatever was counted before
        state.unreadCounts[roomId] = isViewed ? 0 : count;
        // Fills in the count when the room was opened before it was known. A number that is
        // already there stays, also 0.
        if (isViewed) state.newWhenOpened ??= count;
      }
      emit('UNREAD_MESSAGES_CHANGE');
    },
    SET_VIEWING_ROOM_ID: (state, { roomID }, emit) => {
      state.viewedRoomId = roomID;
      // Must be read before the count is set to 0 below, since it tells how many messages were new
      // on opening. If no count is known yet it stays undefined, and the counts that come later
      // fill it in.
      state.newWhenOpened = state.unreadCounts[roomID];
      Logger.debug('UnreadMessages: viewed room:', roomID);
      if (state.unreadCounts[roomID] === undefined) return;
      state.unreadCounts[roomID] = 0;
      emit('UNREAD_MESSAGES_CHANGE');
    },
    CLEAR_VIEWING_ROOM_ID: (state) => {
      state.viewedRoomId = undefined;
      Logger.debug('UnreadMessages: cleared viewing room id');
    },

    PERSON_WRITING: (state, { room_id, person_id }, emit) => {
      const writing = this.getCurrentlyTyping(room_id);
      if (!writing.includes(person_id)) state.typing[room_id] = [...writing, person_id];
      // The name holds room and person, so somebody who writes in two rooms has a timer for each.
      // The callback works on a draft of its own, as an immer draft can't be used once its change
      // is over.
      this.#timers.start(`writing ${room_id} ${person_id}`, TYPING_MS, () =>
        this.change((later, say) => this.#stopWriting(later, room_id, person_id, say)),
      );
      emit('PERSON_WRITING');
    },
    ENABLE_CHAT_NOTIFICATIONS: (state, { enable }) => {
      state.notificationsEnabled = enable;
    },
    ENTER_PRIVATE_CHAT_ROOM: (state, { options }, emit) => {
      state.privateChatParticipant = castDraft(options.participant);
      state.isChoosingPartner = false;
      emit('ENTER_PRIVATE_CHAT_ROOM');
    },
    CHOOSE_CHAT_PARTNER: (state, { isChoosing }) => {
      state.isChoosingPartner = isChoosing;
    },
    SCROLL_TO_CHAT_MESSAGE: (_, { chat_message_id }, emit) => emit('SCROLL_TO_CHAT_MESSAGE', chat_message_id),

    // These leave the state as it is and just pass the news on to listeners.
    CHAT_CONFERENCE_CREATED: (_state, _action, emit) => emit('CHAT_CONFERENCE_CREATED'),
    CHAT_CONFERENCE_CREATION_ERROR: (_state, _action, emit) => emit('CHAT_CONFERENCE_CREATION_ERROR'),
    CLIENT_BOT_MESSAGE: (_, { message }, emit) => emit('CLIENT_BOT_MESSAGE', message),
    CLIENT_BOT_MESSAGE_REJECTED: (_, { id, reason }, emit) =>
      emit('CLIENT_BOT_MESSAGE_REJECTED', { id, reason }),

    RECEIVE_CONFERENCE_CALL: (state, { conferenceCall }, emit) => {
      const { participant, main_chat_room_id } = conferenceCall;
      if (participant) {
        state.meetingPersonId = participant.person_id;
        state.mainChatRoomId = main_chat_room_id ?? undefined;
        if (main_chat_room_id) this.#belongsToMeeting(state, [main_chat_room_id]);
      }
      emit('UNREAD_MESSAGES_CHANGE');
    },
    MEETING_CHAT_ROOMS_INDEX_SUCCESS: (state, { result }) =>
      this.#belongsToMeeting(
        state,
        recordsOf<MeetingChatRoom>(result).map(({ id }) => id),
      ),
    MEETING_CHAT_ROOMS_CREATE_SUCCESS: (state, { result }) => this.#belongsToMeeting(state, [result.id]),
    // Team chat goes on: only the meeting's rooms end with it.
    RESET_CONFERENCE_CALL_STORES: (state, _, emit) => {
      // Membership in meetingRoomIds alone decides what goes. A room that didn't pass through
      // #belongsToMeeting keeps its messages, counts and writers.
      for (const roomId of this.state.meetingRoomIds) {
        delete state.rooms[roomId];
        delete state.unreadCounts[roomId];
        delete state.typing[roomId];
      }
      Object.assign(state, castDraft(NO_MEETING));
      emit('UNREAD_MESSAGES_CHANGE');
    },
    ACCOUNT_SIGN_OUT: (state) => {
      // A timer left running would change the state of whoever signs in next.
      this.#timers.cancelAll();
      // The last argument is built before anything is assigned, so it still carries the old
      // setting over INITIAL.
      Object.assign(state, INITIAL, { notificationsEnabled: state.notificationsEnabled });
    },
  });

  /** Who reads: in a meeting its participant, who can be a guest. */
  #me = (): number | undefined =>
    this.state.meetingPersonId ??
    (Account.isLoaded() && !Account.isGuest() ? Account.getPersonId() : undefined);
  /**
   * An arrow function in a field, so that it can be handed to map as it is and still finds this.
   */
  #read = (message: ReceivedChatMessage): ChatMessage => toChatMessage(message, this.#me());

  /**
   * Takes in one pushed message. It answers a copy that was on its way, ends the writer's sign of
   * writing and takes its place in the list; a reaction is shown at its participant as well. A
   * participant_id marks the room as one of the meeting. The unread count rises just for somebody
   * else's message in a room that isn't viewed, while CREATE is told for each.
   */
  #receive(state: Draft<ChatState>, received: ReceivedChatMessage, emit: Tell): void {
    const message = this.#read(received);
    const { chat_room_id: roomId, person_id, participant_id, uuid } = message;
    if (uuid) this.#timers.cancel(`answer to ${uuid}`);
    if (person_id !== undefined) {
      this.#timers.cancel(`writing ${roomId} ${person_id}`);
      this.#stopWriting(state, roomId, person_id, emit);
    }
    if (message.isReaction && participant_id) this.#react(state, participant_id, message, emit);
    this.#set(state, roomId, { messages: putMessages(this.getMessages(roomId), [message]) });
    if (participant_id) this.#belongsToMeeting(state, [roomId]);
    // a sign was seen on the picture of whoever gave it, and waits for nobody
    if (!message.sentByMe && !message.isReaction && roomId !== this.state.viewedRoomId) {
      state.unreadCounts[roomId] = this.getUnreadMessageCountForRoom(roomId) + 1;
      Logger.debug('UnreadMessages: updated unread message counters:', state.unreadCounts);
      emit('UNREAD_MESSAGES_CHANGE');
      emit('RECEIVE_CHAT_MESSAGE', message);
    }
    emit('CREATE', message);
  }

  #react(state: Draft<ChatState>, participantId: number, message: ChatMessage, emit: Tell): void {
    state.reactions[participantId] = { uuid: message.uuid, emoji: message.content };
    emit('PARTICIPANT_REACTION_EVENT');
    // The name has no message in it, so a newer reaction of the same participant starts the five
    // seconds afresh and isn't removed by the timer of the one before.
    this.#timers.start(`reaction of ${participantId}`, REACTION_MS, () =>
      this.change((later, say) => {
        delete later.reactions[participantId];
        say('PARTICIPANT_REACTION_EVENT');
      }),
    );
  }

  #stopWriting(state: Draft<ChatState>, roomId: number, personId: number, emit: Tell): void {
    const writing = this.getCurrentlyTyping(roomId);
    // Called for each message with a person, so it stays silent when that person wasn't shown as
    // writing.
    if (!writing.includes(personId)) return;
    state.typing[roomId] = writing.filter((id) => id !== personId);
    emit('PERSON_WRITING');
  }

  /** Keeps the words of a message that wasn't taken, for another try. False for one that was never shown. */
  #fail(state: Draft<ChatState>, uuid: string): boolean {
    // Once the service's message has replaced the copy, no message has the uuid as its id. A late
    // timer or refusal then finds no room and does nothing.
    const roomId = this.#roomOf(uuid);
    if (roomId === undefined) return false;
    const messages = this.getMessages(roomId).map((message) =>
      message.id === uuid ? { ...message, isSending: false, isFailed: true } : message,
    );
    this.#set(state, roomId, { messages });
    return true;
  }

  /**
   * Ids are compared strictly: numbers for messages of the service, uuid strings for those on
   * their way. The keys of rooms are strings, hence the conversion back.
   */
  #roomOf(messageId: number | string): number | undefined {
    const found = Object.entries(this.state.rooms).find(([, { messages }]) =>
      messages.some(({ id }) => id === messageId),
    );
    return found && Number(found[0]);
  }

  #remove(state: Draft<ChatState>, roomId: number, messageId: number | string): void {
    this.#set(state, roomId, { messages: this.getMessages(roomId).filter(({ id }) => id !== messageId) });
  }

  /** How far a page of newer messages has brought us; nothing when it brought none, and all is known. */
  #furthest(roomId: number, messages: readonly ReceivedChatMessage[]): number | undefined {
    // Of an empty page the maximum is -Infinity, so the result is undefined and the catching up is
    // over. Known until 1 with 5 already pushed, a page of 2 and 3 gives 3: the mark counts before
    // the newest message held, or the gap up to 5 would be skipped.
    const last = Math.max(...messages.map(({ id }) => id));
    return last > Number(this.getKnownUntil(roomId) ?? this.getNewestMessage(roomId)?.id ?? 0)
      ? last
      : undefined;
  }

  /** More may have been written than was pushed: it is asked for when somebody reads there. */
  #fallBehind(state: Draft<ChatState>, roomId: number): void {
    // A mark that is already set must stay. If the connection is lost again at mark 1 after 5 was
    // pushed, moving it to 5 would leave 2 to 4 unasked for.
    const { messages, knownUntil, hasOlder } = this.room(roomId);
    const newest = newestSent(messages)?.id;
    this.#set(state, roomId, {
      // what failed for want of a connection is asked for again
      error: undefined,
      // a room that was empty may have its first messages now
      hasOlder: hasOlder || newest === undefined,
      ...(knownUntil === undefined && newest !== undefined && { knownUntil: Number(newest) }),
    });
  }

  #belongsToMeeting(state: Draft<ChatState>, roomIds: readonly number[]): void {
    const { meetingRoomIds } = this.state;
    // With nothing to add the array stays the same one, so not every message of the meeting makes
    // a new list.
    if (!roomIds.every((id) => meetingRoomIds.includes(id)))
      state.meetingRoomIds = [...new Set([...meetingRoomIds, ...roomIds])];
  }

  #set(state: Draft<ChatState>, roomId: number, change: Partial<RoomMessages>): void {
    // A key that is given as undefined overwrites, and one that is left out keeps its value: that
    // is how knownUntil is cleared by one page and untouched by another.
    state.rooms[roomId] = castDraft({ ...this.room(roomId), ...change });
  }
}

/**
 * The class itself isn't exported, so whoever imports this shares one state.
 */
export const UnreadMessages = new ChatMessages();
// Handed over uncalled, so that it can be asked at the moment when it matters.
keepPageWhile(UnreadMessages.hasPending);

import { throttle } from 'es-toolkit';
import type { ChannelParameters } from '@/core/channels';
import { sendError } from '@/core/errors';
import { RequestHelper } from '@/core/requests';
import { sliceStore } from '@/core/slices';
import { Account } from '@/session/account';
import { type ChatChannel, ConferenceChatChannel, TeamChatChannel } from '../channels/chatChannels';
import { fetchChatFiles } from '../files/fetchChatFiles';
import { ChatMessageType, type ReceivedChatMessage } from '../messages/ChatMessage';
import type { SendOptions } from '../messages/chatPayloads';
import { ANSWER_MS, UnreadMessages } from '../messages/UnreadMessages';
import { conferenceCalls } from '../rooms/conferenceCalls';
import { ChatServerActions } from './ChatServerActions';
import { NotificationSetting } from './NotificationSetting';

const WRITING_MS = 2_000;
/** How long a message may wait for a connection: it must not go out after its writer read that it wasn't sent. */
const SENDING_MS = ANSWER_MS - 5_000;
/** How long a reaction still answers what was just said. */
const REACTION_MS = 2_000;

export interface MeetingScope {
  readonly conference_call_id?: number | undefined;
}
type RoomScope = Pick<SendOptions, 'roomID' | 'isTeamChat'>;

const channelOf = (isTeamChat: unknown) => (isTeamChat ? TeamChatChannel : ConferenceChatChannel);

/** Goes along with every question for the unread counts, also with those after a lost connection. */
let countsOf: Readonly<Record<string, unknown>> = {};

/** Each notice tells of the latest room; while somebody writes on, one goes out every two seconds. */
const writingMessage = throttle(
  ({ roomID, isTeamChat }: RoomScope) =>
    channelOf(isTeamChat).perform('write_message', { room_id: roomID }, { within: WRITING_MS }),
  WRITING_MS,
  { edges: ['trailing'] },
);

/**
 * The channels that have said what is unread. From then on each message counts as it is pushed, and whatever was asked
 * for beside them could be older, or hold messages that are still on their way.
 */
const counting = new Set<ChatChannel>();

/** The rooms of which each channel has said what is unread. */
const named = new Map<ChatChannel, readonly string[]>();

const ownId = () => (Account.isLoaded() ? (Account.isGuest() ? null : Account.get('id')) : undefined);

const handlersOf = (channel: ChatChannel) => ({
  update_chat: ({ message }: { message: ReceivedChatMessage }) => {
    ChatServerActions.receiveChatMessage(message);
    const { message_type, conference_call_id, chat_room_id } = message;
    // The files are read even while the room is closed, since the notice names them.
    if (message_type === ChatMessageType.DRIVE_FILES_SHARED) void fetchChatFiles(chat_room_id);
    if (message_type === ChatMessageType.CONFERENCE_ENDED && conference_call_id)
      sliceStore.dispatch(conferenceCalls.callEnded({ conference_call_id }));
  },
  writing: ({ data }: { data: { room_id: number; person_id: number } }) => {
    if (Account.isLoaded() && data.person_id !== Account.getPersonId())
      ChatServerActions.receivePersonWriting(data);
  },
  message_read: (push: { account_id: number | null; message: Readonly<Record<string, number>> }) => {
    if (push.account_id !== ownId()) return;
    // The first word names every room: in those that were left during an outage nothing is new any more.
    const before = named.get(channel) ?? [];
    const held = UnreadMessages.getUnreadMessageMap();
    const left = counting.has(channel) ? [] : before.filter((id) => held[Number(id)]);
    const now = Object.keys(push.message);
    named.set(channel, counting.has(channel) ? [...new Set([...before, ...now])] : now);
    counting.add(channel);
    ChatServerActions.receiveUnreadMessageCounts({
      ...Object.fromEntries(left.map((id) => [id, 0])),
      ...push.message,
    });
  },
  chat_error: ({ message }: { message: { uuid: string; error: string } }) =>
    ChatServerActions.receiveChatError(message),
  DELETE: ({ message }: { message: { id: number } }) => ChatServerActions.receiveChatDelete(message.id),
  CHANNEL_CONNECTED: () => ChatServerActions.chatConnected(),
  CHANNEL_DISCONNECTED: () => void counting.delete(channel),
  CHANNEL_RECONNECTED: () => {
    ChatServerActions.chatConnected();
    void ChatAPI.fetchUnreadMessageCounts();
  },
});
type Handlers = ReturnType<typeof handlersOf>;
const handlers = new Map(
  [ConferenceChatChannel, TeamChatChannel].map((channel) => [
    channel,
    Object.entries(handlersOf(channel)) as [keyof Handlers, never][],
  ]),
);

function listen(channel: ChatChannel, parameters: ChannelParameters): void {
  for (const [event, handler] of handlers.get(channel)!) channel.on(event, handler);
  channel.subscribe(parameters);
}
function leave(channel: ChatChannel): void {
  writingMessage.cancel();
  for (const [event, handler] of handlers.get(channel)!) channel.off(event, handler);
  channel.unsubscribe();
  counting.delete(channel);
}

/** Takes in one page of a room. An answer for a room that was let go meanwhile brings it back to nobody. */
async function readPage(roomID: number, query: object, isWanted: () => boolean): Promise<boolean> {
  try {
    const messages = await RequestHelper.getJSON<readonly ReceivedChatMessage[]>('/chat_messages', {
      chat_room_id: roomID,
      ...query,
    });
    if (!isWanted()) return false;
    const newMessages = 'fetch_messages_after_id' in query;
    ChatServerActions.receiveChatMessages(messages, { roomID, newMessages });
    if (
      newMessages &&
      messages.some(({ message_type }) => message_type === ChatMessageType.DRIVE_FILES_SHARED)
    )
      void fetchChatFiles(roomID);
    return true;
  } catch (error) {
    if (isWanted()) ChatServerActions.receiveChatMessagesError({ error, roomID });
    return false;
  }
}

/** Everything that chat asks of the service. The answers become actions. */
export const ChatAPI = {
  subscribeToConferenceChat: (parameters: ChannelParameters) => listen(ConferenceChatChannel, parameters),
  unsubscribeFromConferenceChat: () => leave(ConferenceChatChannel),
  subscribeToTeamChat: (parameters: ChannelParameters) => listen(TeamChatChannel, parameters),
  unsubscribeFromTeamChat: () => leave(TeamChatChannel),

  joinRoom: ({ id, organization_id }: { readonly id: number; readonly organization_id?: number }) =>
    channelOf(organization_id).perform('join_room', { id }),
  joinChannel: (id: number) => TeamChatChannel.perform('join_room', { id, channel: true }),
  leaveChannel(id: number): void {
    TeamChatChannel.perform('leave_room', { id, channel: true });
    ChatServerActions.roomUntold(id);
  },
  sendMessage: (content: string, uuid: string, { roomID, isTeamChat }: RoomScope) =>
    channelOf(isTeamChat).perform('post_message', { content, uuid, room_id: roomID }, { within: SENDING_MS }),
  sendReaction: (content: string, uuid: string, { roomID }: RoomScope) =>
    ConferenceChatChannel.perform(
      'post_message',
      { content, uuid, room_id: roomID },
      { within: REACTION_MS },
    ),
  /** A message that was given up must not go out when the connection is back. */
  takeBack(uuid: string): void {
    for (const channel of [ConferenceChatChannel, TeamChatChannel])
      channel.clear((data) => 'uuid' in data && data.uuid === uuid);
  },
  writingMessage,
  updateLastChatMessageRead: ({
    chat_message_id: message_id,
    chat_room_id: room_id,
    conference_call_id,
  }: MeetingScope & { chat_message_id: number | string; chat_room_id: number }) =>
    channelOf(!conference_call_id).perform('update_last_chat_message_read', {
      room_id,
      message_id,
      ...(conference_call_id && { conference_call_id }),
    }),

  async fetchMoreOlderMessages({
    room_id: roomID,
    conference_call_id,
  }: MeetingScope & { room_id: number }): Promise<void> {
    ChatServerActions.fetchStarting(roomID);
    await readPage(
      roomID,
      { conference_call_id, fetch_messages_before_id: UnreadMessages.getOldestMessage(roomID)?.id },
      () => UnreadMessages.isLoading(roomID),
    );
  },

  /** Reads on, page by page, from where pushes may have been missed, else from the newest message. */
  async fetchNewMessages({
    chat_room_id: roomID,
    conference_call_id,
  }: MeetingScope & { chat_room_id: number }): Promise<void> {
    let from = UnreadMessages.getKnownUntil(roomID) ?? UnreadMessages.getNewestMessage(roomID)?.id;
    if (from === undefined) return ChatAPI.fetchMoreOlderMessages({ room_id: roomID, conference_call_id });
    while (from !== undefined) {
      const hasCome = await readPage(
        roomID,
        { conference_call_id, fetch_messages_after_id: from },
        () => UnreadMessages.getNewestMessage(roomID) !== undefined,
      );
      from = hasCome ? UnreadMessages.getKnownUntil(roomID) : undefined;
    }
  },

  async fetchSearchResults(searchParams: { query: string; page: number }): Promise<void> {
    const [held, , heldQuery] = UnreadMessages.getSearchResults();
    const last = heldQuery === searchParams.query ? held.at(-1)?.id : undefined;
    ChatServerActions.searchStarting(searchParams);
    const answer = await RequestHelper.getJSON<{
      results: readonly ReceivedChatMessage[];
      total_count: number;
    }>('/chat_messages/search', { ...searchParams, fetch_messages_before_id: last }).catch(() => undefined);
    const [, , query, page, status] = UnreadMessages.getSearchResults();
    // Something else is looked for by now, or nothing.
    if (status !== 'pending' || query !== searchParams.query || page !== searchParams.page) return;
    if (answer) ChatServerActions.receiveSearchResults(answer);
    else ChatServerActions.searchFailed();
  },
  resetSearchResults: () => ChatServerActions.resetSearch(),

  async fetchUnreadMessageCounts(parameters: MeetingScope = {}): Promise<void> {
    countsOf = { ...countsOf, ...parameters };
    const counts = await RequestHelper.getJSON<Readonly<Record<string, number>>>(
      '/chat_messages/fetch_unread_message_counts',
      countsOf,
    ).catch(() => undefined);
    if (!counts) return;
    const isUntold = ([id]: [string, number]) =>
      !counting.has(channelOf(!UnreadMessages.isOfMeeting(Number(id))));
    ChatServerActions.receiveUnreadMessageCounts(Object.fromEntries(Object.entries(counts).filter(isUntold)));
  },

  async startAConference({ room_id, subject }: { room_id: number; subject: string }): Promise<void> {
    try {
      const { access_code } = await RequestHelper.postJSON<{ access_code: string }>(
        '/conf/conference_info/',
        {
          chat_room_id: room_id,
          conference: {
            subject,
            conference_call_settings: { pin_level: 'shared_pin', reservationless: 'true' },
          },
        },
      );
      ChatServerActions.conferenceCreated();
      RequestHelper.goToCall(access_code, { skipJoin: true });
    } catch (error) {
      sendError('ChatAPI#startAConference', error);
      ChatServerActions.conferenceCreationError();
    }
  },

  initializeNotificationSetting: NotificationSetting.initialize,
  setNotificationSetting: NotificationSetting.set,
};

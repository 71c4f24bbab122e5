import { Store } from '@/core/dispatcher';
import { isSameValue } from '@/core/records';
import { ChatRoomStore } from '../rooms/ChatRoomStore';
import { type ChatMessage, isPending } from './ChatMessage';
import type { ChatState } from './ChatState';
import type { ChatEvents } from './chatPayloads';
import { EMPTY_ROOM, newestSent } from './RoomMessages';

const NONE: readonly never[] = [];

/** Every question that screens ask about messages. */
export abstract class ChatReader extends Store<ChatState, ChatEvents> {
  protected room = (roomId: number) => this.state.rooms[roomId] ?? EMPTY_ROOM;

  getMessages = (roomId: number): readonly ChatMessage[] => this.room(roomId).messages;
  hasOlderMessages = (roomId: number): boolean => this.room(roomId).hasOlder;
  isLoading = (roomId: number): boolean => this.room(roomId).isLoading;
  getLoadingError = (roomId: number): unknown => this.room(roomId).error;
  /** The oldest and the newest that the service knows of. */
  getOldestMessage = (roomId: number) => this.getMessages(roomId).find(({ id }) => typeof id === 'number');
  getNewestMessage = (roomId: number) => newestSent(this.getMessages(roomId));
  getMessage = (roomId: number, messageId: number | string) =>
    this.getMessages(roomId).find(({ id }) => isSameValue(id, messageId));
  /** Whether a message in any room hasn't reached the service. */
  hasPending = (): boolean =>
    Object.values(this.state.rooms).some(({ messages }) => messages.some(isPending));
  /** Where to go on reading when pushes may have been missed; nothing when none were. */
  getKnownUntil = (roomId: number): number | undefined => this.room(roomId).knownUntil;

  /** What was found, how much there is, and what was asked for. */
  getSearchResults = () => {
    const { results, total, query, page, status } = this.state.search;
    return [results, total, query, page, status] as const;
  };

  getCurrentlyTyping = (roomId: number): readonly number[] => this.state.typing[roomId] ?? NONE;
  getReactions = () => this.state.reactions;
  getReaction = (participantId: number) => this.state.reactions[participantId];

  isOfMeeting = (roomId: number): boolean => this.state.meetingRoomIds.includes(roomId);
  getUnreadMessageMap = () => this.state.unreadCounts;
  getUnreadMessageCount = (): number =>
    Object.values(this.state.unreadCounts).reduce((sum, count) => sum + count, 0);
  getUnreadMessageCountForRoom = (roomId: number): number => this.state.unreadCounts[roomId] ?? 0;
  /** In the meeting's room of all. */
  getUnreadPublicMessageCount = (): number | undefined => {
    const { mainChatRoomId, unreadCounts } = this.state;
    return mainChatRoomId === undefined ? undefined : unreadCounts[mainChatRoomId];
  };
  /** In its rooms for two. Team chat is read elsewhere, and doesn't count in a meeting. */
  getUnreadPrivateMessageCount = (): number => {
    const { mainChatRoomId, meetingRoomIds, unreadCounts } = this.state;
    if (mainChatRoomId === undefined) return this.getUnreadMessageCount();
    return meetingRoomIds
      .filter((id) => id !== mainChatRoomId)
      .reduce((sum, id) => sum + (unreadCounts[id] ?? 0), 0);
  };

  chatNotificationsEnabled = () => this.state.notificationsEnabled;
  notificationSettingSet = () => this.state.notificationsEnabled !== undefined;

  getChatRoomIDBeingViewed = () => this.state.viewedRoomId;
  /** How much was new in a room when it came on the screen. */
  getNewWhenOpened = (roomId: number): number =>
    (this.state.viewedRoomId === roomId && this.state.newWhenOpened) || 0;
  getPrivateChatParticipant = () => this.state.privateChatParticipant;
  isChoosingPartner = () => this.state.isChoosingPartner;
  /** The id itself, when it is one of the meeting's private rooms. */
  getRoomId = (roomId: number | null | undefined): number | undefined =>
    roomId ? ChatRoomStore.find(roomId)?.id : undefined;
}

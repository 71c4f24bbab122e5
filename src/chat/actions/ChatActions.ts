/*
 * Gathers what screens may do with chat into one object. Most entries are the functions of
 * ChatAPI, ChatMessageActions and ChatServerActions themselves, taken over when the module loads;
 * the rest dispatch one action or combine such calls. As the functions are copied by reference,
 * whatever hangs on them comes along, such as the cancel of writingMessage that the composer
 * calls. They are called on this object and not on their own, so they must not rely on "this". No
 * state is held here.
 */
import { ChatRoomType } from '@/core/constants';
import { dispatch } from '@/core/dispatcher';
import type { ChatPartner } from '../messages/chatPayloads';
import { ChatRoomActions } from '../rooms/ChatRoomActions';
import { ChatRoomStore } from '../rooms/ChatRoomStore';
import { ChatAPI } from './ChatAPI';
import { ChatMessageActions } from './ChatMessageActions';
import { ChatServerActions } from './ChatServerActions';

/** What screens do in chat. */
export const ChatActions = {
  subscribeToConferenceChat: ChatAPI.subscribeToConferenceChat,
  unsubscribeFromConferenceChat: ChatAPI.unsubscribeFromConferenceChat,
  subscribeToTeamChat: ChatAPI.subscribeToTeamChat,
  unsubscribeFromTeamChat: ChatAPI.unsubscribeFromTeamChat,
  joinRoom: ChatAPI.joinRoom,
  joinChannel: ChatAPI.joinChannel,
  leaveChannel: ChatAPI.leaveChannel,
  fetchMoreOlderMessages: ChatAPI.fetchMoreOlderMessages,
  fetchNewMessages: ChatAPI.fetchNewMessages,
  fetchUnreadMessageCounts: ChatAPI.fetchUnreadMessageCounts,
  fetchSearchResults: ChatAPI.fetchSearchResults,
  resetSearchResults: ChatAPI.resetSearchResults,
  updateLastChatMessageRead: ChatAPI.updateLastChatMessageRead,
  writingMessage: ChatAPI.writingMessage,
  startAConference: ChatAPI.startAConference,

  sendMessage: ChatMessageActions.sendMessage,
  sendAgain: ChatMessageActions.sendAgain,
  discard: ChatMessageActions.discard,
  sendClientBotMessage: ChatMessageActions.sendClientBotMessage,

  /** Turns to one participant of the meeting, in a room that is opened if there is none; without one, to all. */
  onPrivateChatParticipantSelected(participant?: ChatPartner): void {
    // Without a participant nothing is opened. With participant 5 and no room found for them, a
    // private room with participant_ids [5] is asked for; if there is one, it is used as it is.
    if (participant && !ChatRoomStore.findByParticipantID(participant.id))
      ChatRoomActions.create({ room_type: ChatRoomType.PRIVATE_CHAT, participant_ids: [participant.id] });
    // The switch follows in either case. It names the participant and not a room, since the result
    // of create isn't used here; undefined leads back to everybody.
    ChatActions.switchToChatRoom(participant);
  },
  switchToChatRoom: (participant?: ChatPartner): void =>
    dispatch({ type: 'ENTER_PRIVATE_CHAT_ROOM', options: { participant } }),
  // Called without an argument it begins the choice; ending it takes an explicit false.
  choosePartner: (isChoosing = true): void => dispatch({ type: 'CHOOSE_CHAT_PARTNER', isChoosing }),

  /** Whoever only looks into a channel isn't told of its messages. */
  stopLookingInto: ChatServerActions.roomUntold,

  setViewingRoomID: (roomID: number): void => dispatch({ type: 'SET_VIEWING_ROOM_ID', roomID }),
  clearViewingRoomID: (): void => dispatch({ type: 'CLEAR_VIEWING_ROOM_ID' }),
  scrollToMessage: (chat_message_id: number): void =>
    dispatch({ type: 'SCROLL_TO_CHAT_MESSAGE', chat_message_id }),

  initializeNotificationSetting: ChatAPI.initializeNotificationSetting,
  enableNotifications: (): Promise<void> => ChatAPI.setNotificationSetting(true),
  disableNotifications: (): Promise<void> => ChatAPI.setNotificationSetting(false),
};

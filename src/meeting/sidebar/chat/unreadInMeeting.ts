import { UnreadMessages } from '@/chat';
import { ChatMode } from '@/core/constants';
import { ConferenceCall } from '@/meeting/state';

/** How much the viewer hasn't read; private rooms count where the meeting has them. */
export function unreadInMeeting(): number {
  const hasPrivateRooms =
    ConferenceCall.isLoaded() && ConferenceCall.getChatMode() === ChatMode.CHAT_OPEN_AND_PRIVATE_CHAT;
  const ofAll = UnreadMessages.getUnreadPublicMessageCount() ?? 0;
  return hasPrivateRooms ? ofAll + UnreadMessages.getUnreadPrivateMessageCount() : ofAll;
}

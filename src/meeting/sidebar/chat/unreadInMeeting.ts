import { UnreadMessages } from '@/chat';
import { ConferenceCall } from '@/meeting/state';

/** How much the viewer hasn't read, of all and of those who wrote to them alone. */
export function unreadInMeeting(): number {
  const ofAll = UnreadMessages.getUnreadPublicMessageCount() ?? 0;
  return ConferenceCall.isLoaded() ? ofAll + UnreadMessages.getUnreadPrivateMessageCount() : ofAll;
}

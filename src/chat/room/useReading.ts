import { useEffect } from 'react';
import { ChatActions } from '../actions/ChatActions';
import { type ChatMessage, isPending } from '../messages/ChatMessage';
import type { RoomScroll } from './RoomScroll';

/**
 * Follows the newest message, and marks it as read where somebody is likely to see it. `onUnseen` is called when it
 * has come in below of what is read.
 */
export function useReading(
  newest: ChatMessage | undefined,
  conferenceId: number | undefined,
  scroll: RoomScroll,
  onUnseen: () => void,
): void {
  // biome-ignore lint/correctness/useExhaustiveDependencies: only another newest message counts
  useEffect(() => {
    if (!newest) return;
    scroll.scrollToBottom(newest.sentByMe);
    if (newest.sentByMe || isPending(newest)) return;
    if (!scroll.followBottom) onUnseen();
    if (conferenceId === undefined && !document.hasFocus()) return;
    ChatActions.updateLastChatMessageRead({
      chat_message_id: newest.id,
      chat_room_id: newest.chat_room_id,
      conference_call_id: conferenceId,
    });
  }, [newest, conferenceId]);
}

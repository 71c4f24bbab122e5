import { useEffect } from 'react';
import { ChatActions } from '../actions/ChatActions';
import type { ChatMessage } from '../messages/ChatMessage';
import type { RoomScroll } from './RoomScroll';

/**
 * Follows the newest message, and marks what others write as read where somebody is likely to see it. `onUnseen` is
 * called when it has come in below of what is read.
 */
export function useReading(
  messages: readonly ChatMessage[],
  conferenceId: number | undefined,
  scroll: RoomScroll,
  onUnseen: () => void,
): void {
  // Own words that weren't taken stay below all that comes in meanwhile, and hold back none of it.
  const newest = messages.findLast(({ isFailed }) => !isFailed);
  const theirs = messages.findLast(({ sentByMe }) => !sentByMe);
  // biome-ignore lint/correctness/useExhaustiveDependencies: only another newest message counts
  useEffect(() => {
    if (newest) scroll.scrollToBottom(newest.sentByMe);
  }, [newest]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the same
  useEffect(() => {
    if (!theirs) return;
    if (theirs === newest && !scroll.followBottom) onUnseen();
    if (conferenceId === undefined && !document.hasFocus()) return;
    ChatActions.updateLastChatMessageRead({
      chat_message_id: theirs.id,
      chat_room_id: theirs.chat_room_id,
      conference_call_id: conferenceId,
    });
  }, [theirs, conferenceId]);
}

import type { ChatRoomViewProps } from './ChatRoomViewProps';

/** One chat room: what was written, and where to write. */
export function ChatRoomView(_: ChatRoomViewProps) {
  return null;
}

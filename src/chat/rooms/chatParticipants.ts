/*
 * Holds the people the viewer can write to as a slice read from `/chat_participants`, with a sort
 * function that orders two of them by name.
 */
import { compareNames } from '@/core/formats/compareNames';
import { ResourceSlice } from '@/core/slices';
import type { ChatParticipant } from './ChatRoom';

/** The colleagues, by name: so they are looked for. */
class ChatParticipants extends ResourceSlice<ChatParticipant> {
  constructor() {
    super('chatParticipants', { path: '/chat_participants' });
  }

  override getSortFunction(): (a: ChatParticipant, b: ChatParticipant) => number {
    return (a, b) => compareNames(a.name, b.name);
  }
}

export const chatParticipants = new ChatParticipants();

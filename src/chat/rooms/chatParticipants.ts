import { ResourceSlice } from '@/core/slices';
import type { ChatParticipant } from './ChatRoom';

export const chatParticipants = new ResourceSlice<ChatParticipant>('chatParticipants', {
  path: '/chat_participants',
});

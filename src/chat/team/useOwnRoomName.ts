import { useCallback } from 'react';
import { useMessage } from '@/ui/text';

/** What the conversation is called that somebody has with themselves. */
export function useOwnRoomName(): (name: string) => string {
  const say = useMessage();
  return useCallback((name) => say('dashboard.chat.own_room', { name }), [say]);
}

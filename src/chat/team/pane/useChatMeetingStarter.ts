import { useRef, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { ChatActions } from '../../actions/ChatActions';
import { UnreadMessages } from '../../messages/UnreadMessages';

/** Starts a meeting with everybody in a room. The callbacks tell of this start alone, not of others on the page. */
export function useChatMeetingStarter(onCreated: () => void, onError: () => void) {
  const [isProcessing, setProcessing] = useState(false);
  const isOwn = useRef(false);
  const end = (tell: () => void) => () => {
    if (!isOwn.current) return;
    isOwn.current = false;
    setProcessing(false);
    tell();
  };
  useStore(UnreadMessages, null, { event: 'CHAT_CONFERENCE_CREATED', onEvent: end(onCreated) });
  useStore(UnreadMessages, null, { event: 'CHAT_CONFERENCE_CREATION_ERROR', onEvent: end(onError) });
  const createMeeting = (room_id: number, subject: string) => {
    if (isOwn.current) return;
    isOwn.current = true;
    setProcessing(true);
    void ChatActions.startAConference({ room_id, subject });
  };
  return { isProcessing, createMeeting };
}

import { useEffect, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { useMessage } from '@/ui/text';
import { type ChatMessage, ChatMessageType } from '../messages/ChatMessage';
import { UnreadMessages } from '../messages/UnreadMessages';

/** Long enough for what reads aloud to take it in; afterwards each message stands in the list alone. */
const KEPT_MS = 3_000;

/** Reads out what others write in the open room. The list itself can't: it also grows by what was written before. */
export function NewMessagesVoice({ roomID }: { roomID: number }) {
  const say = useMessage();
  const [news, setNews] = useState<readonly ChatMessage[]>([]);
  useStore(UnreadMessages, null, {
    event: 'CREATE',
    onEvent: (message) => {
      if (message.chat_room_id === roomID && !message.sentByMe && !message.isReaction)
        setNews((before) => [...before, message]);
    },
  });
  useEffect(() => {
    if (news.length === 0) return undefined;
    const timer = setTimeout(() => setNews([]), KEPT_MS);
    return () => clearTimeout(timer);
  }, [news]);
  return (
    <div className="unseen fs-exclude" aria-live="polite">
      {news.map(({ id, name, content, message_type }) => (
        <p key={id}>
          {message_type === ChatMessageType.DRIVE_FILES_SHARED
            ? say('chat.notification.file_shared', { sender: name })
            : `${name}: ${content}`}
        </p>
      ))}
    </div>
  );
}

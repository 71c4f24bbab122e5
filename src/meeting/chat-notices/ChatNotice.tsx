import type { ChatMessage } from '@/chat';
import { ChatMessageType } from '@/chat';
import { MessageAttachments, MessageContent } from '@/chat/rendering';

/** A message in a few lines. */
export const ChatNotice = ({ message: { id, name, content, message_type } }: { message: ChatMessage }) => (
  <div className="chat-notice fs-exclude">
    <b>{name}:</b>
    {'\u00a0'}
    {message_type === ChatMessageType.DRIVE_FILES_SHARED ? (
      <MessageAttachments messageId={id} component={({ filename }) => `${filename} `} />
    ) : (
      <MessageContent content={content} />
    )}
  </div>
);

/*
 * Draws the inside of a message group: the text of its messages in order, then the files and the
 * meeting of the first one. Texts go through MessageContent, which parses them by itself, so
 * Markdown left open in one message can't reach into the next.
 */
import { ChatDriveFileAttachment } from '../attachments/ChatDriveFileAttachment';
import { MessageAttachments } from '../attachments/MessageAttachments';
import type { ChatMessage } from '../messages/ChatMessage';
import { AttachedConference } from './AttachedConference';
import { MessageContent } from './MessageContent';

export type MessageGroupProps = {
  /** Messages of one person, shortly after each other; at least one. */
  messages: readonly ChatMessage[];
  canPresentDocs?: boolean;
  canShareMedia?: boolean;
};

/** The words of a group, and what hangs from its first message. */
export function MessageBody({ messages, canPresentDocs, canShareMedia }: MessageGroupProps) {
  // The cast holds because a group has at least one message; an empty list would throw at
  // first.uuid below.
  const [first] = messages as readonly [ChatMessage];
  // A uuid must stand in the page once. A single message gives it to this frame, and in a group of
  // three the three contents carry their own while the frame has none.
  return (
    <div
      id={messages.length === 1 ? first.uuid : undefined}
      className={`item__body fs-exclude ${first.message_type ?? ''}`}
    >
      {first.content !== '' &&
        messages.map(({ id, uuid, content, emojiOnly }) => (
          <MessageContent
            key={id}
            uuid={messages.length > 1 ? uuid : undefined}
            emojiOnly={emojiOnly}
            content={content}
          />
        ))}
      <MessageAttachments
        messageId={first.id}
        component={(driveFile) => (
          <ChatDriveFileAttachment
            driveFile={driveFile}
            isOwner={first.sentByMe}
            canPresentDocs={canPresentDocs}
            canShareMedia={canShareMedia}
          />
        )}
      />
      {first.conference_call_id && first.message_type && (
        <AttachedConference
          isOwner={first.sentByMe}
          messageType={first.message_type}
          conferenceCallID={first.conference_call_id}
        />
      )}
    </div>
  );
}

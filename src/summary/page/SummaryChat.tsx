/*
 * Lists the chat of a past meeting in a virtual list, whose rows are rendered by index. Each row
 * takes its message from `chat`, turns a reaction into its emoji where there is one, and formats
 * the time by the account's settings. An empty chat gets a placeholder instead.
 */
import { MessageContent } from '@/chat/rendering';
import { TIME_ONLY } from '@/core/constants';
import { getTime } from '@/core/formats';
import { getReactionEmoji, hasOnlyEmojis } from '@/core/validation';
import { useAccount } from '@/ui/contexts';
import { Empty } from '@/ui/empty/Empty';
import { VirtualList } from '@/ui/list/VirtualList';
import { ChatMessage } from '@/ui/message/ChatMessage';
import { Text, useMessage } from '@/ui/text';
import type { CallSummary } from '../state';

/** What was written in the meeting. */
export function SummaryChat({ chat }: Pick<CallSummary, 'chat'>) {
  const say = useMessage();
  const { time_format_settings: settings } = useAccount();
  // Stands below the hooks, which have to run whether or not there are messages.
  if (chat.length === 0) return <Empty icon="chat" title={<Text id="call_summary.no_chat_messages" />} />;
  return (
    <div className="summary__chat fs-exclude">
      <VirtualList
        rowCount={chat.length}
        aria-label={say('call_summary.tabs.chat')}
        rowRenderer={({ index }) => {
          // The assertion holds as long as the index stays below `rowCount`, which is the length
          // of this same array.
          const { name, picture_url, timestamp, content } = chat[index]!;
          // Content that is no reaction stays as it was written. The check for emojis below looks
          // at this result and not at the raw content.
          const words = getReactionEmoji(content) ?? content;
          return (
            <ChatMessage
              name={name}
              src={picture_url}
              time={getTime(timestamp, TIME_ONLY, null, settings)}
              dateTime={timestamp}
            >
              <MessageContent content={words} emojiOnly={hasOnlyEmojis(words)} />
            </ChatMessage>
          );
        }}
      />
    </div>
  );
}

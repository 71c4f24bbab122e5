import { ErrorBoundary } from '@/ui/error/ErrorBoundary';
import { isPending } from '../messages/ChatMessage';
import { ListEntry } from '../rendering/ListEntry';
import type { MessageGroupProps } from '../rendering/MessageBody';
import { PlainWords } from '../rendering/MessageContent';
import { MessageItem } from '../rendering/MessageItem';
import { groupMessages } from './groupMessages';
import { SendingMessage } from './SendingMessage';

export type MessageGroupsProps = MessageGroupProps & { isPrivateChatMessage: boolean; isTeamChat: boolean };

/** The messages of one day. One that can't be drawn takes no other with it. */
export const MessageGroups = ({ messages, isTeamChat, ...rest }: MessageGroupsProps) =>
  groupMessages(messages).map((group) => {
    const [first] = group;
    return isPending(first!) ? (
      <SendingMessage key={first!.id} message={first!} isTeamChat={isTeamChat} />
    ) : (
      <ErrorBoundary
        key={first!.id}
        errorPage={
          <ListEntry className="item--message fs-exclude">
            <PlainWords>{group.map(({ content }) => content).join('\n')}</PlainWords>
          </ListEntry>
        }
      >
        <MessageItem messages={group} {...rest} />
      </ErrorBoundary>
    );
  });

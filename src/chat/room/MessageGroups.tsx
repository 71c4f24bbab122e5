import { isPending } from '../messages/ChatMessage';
import type { MessageGroupProps } from '../rendering/MessageBody';
import { MessageItem } from '../rendering/MessageItem';
import { groupMessages } from './groupMessages';
import { SendingMessage } from './SendingMessage';

export type MessageGroupsProps = MessageGroupProps & { isPrivateChatMessage: boolean; isTeamChat: boolean };

/** The messages of one day. */
export const MessageGroups = ({ messages, isTeamChat, ...rest }: MessageGroupsProps) =>
  groupMessages(messages).map((group) => {
    const [first] = group;
    return isPending(first!) ? (
      <SendingMessage key={first!.id} message={first!} isTeamChat={isTeamChat} />
    ) : (
      <MessageItem key={first!.id} messages={group} {...rest} />
    );
  });

/*
 * Turns one day's messages into list entries, one for each group that groupMessages makes. A group
 * led by a pending message becomes a SendingMessage, any other a MessageItem whose error boundary
 * falls back to the plain contents. The group that begins with firstNew gets NewSinceInfo above
 * it.
 */
import { Fragment } from 'react';
import { ErrorBoundary } from '@/ui/error/ErrorBoundary';
import { type ChatMessage, isPending } from '../messages/ChatMessage';
import { NewSinceInfo } from '../rendering/ChatInfoBoxes';
import { ListEntry } from '../rendering/ListEntry';
import type { MessageGroupProps } from '../rendering/MessageBody';
import { PlainWords } from '../rendering/MessageContent';
import { MessageItem } from '../rendering/MessageItem';
import { groupMessages } from './groupMessages';
import { SendingMessage } from './SendingMessage';

export type MessageGroupsProps = MessageGroupProps & {
  isPrivateChatMessage: boolean;
  isTeamChat: boolean;
  /** Where the reader goes on. */
  firstNew?: ChatMessage['id'] | undefined;
};

/** The messages of one day. One that can't be drawn takes no other with it. */
export const MessageGroups = ({ messages, isTeamChat, firstNew, ...rest }: MessageGroupsProps) =>
  groupMessages(messages, firstNew).map((group) => {
    // Groups are created with a message in them, so there is a first one.
    const [first] = group;
    // A pending message always begins a group, so looking at the first is enough to find it.
    const item = isPending(first!) ? (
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
    // groupMessages also begins a group at firstNew, so the line can't be due in the middle of
    // one. The Fragment needs the key here, being the outermost element.
    if (first!.id !== firstNew) return item;
    return (
      <Fragment key={first!.id}>
        <NewSinceInfo />
        {item}
      </Fragment>
    );
  });

/*
 * Draws a group of messages from one person as a single entry of the list, with one head over all
 * their texts. Name, picture, time and receiver come from the first message, and MessageBody draws
 * the rest. The component is memoized with its own comparison, so what it shows depends on
 * messages being replaced, not changed in place.
 */
import { memo, type ReactNode } from 'react';
import { DATE_TIME_ZONE_ABBREVIATED, FULL_ABBREVIATED, TIME_ONLY } from '@/core/constants';
import { getTime } from '@/core/formats';
import { classes } from '@/ui/classes';
import { useAccount } from '@/ui/contexts';
import { Icon } from '@/ui/icon/Icon';
import { ChatMessage as Shown } from '@/ui/message/ChatMessage';
import { Text, useMessage } from '@/ui/text';
import type { ChatMessage } from '../messages/ChatMessage';
import { ListEntry } from './ListEntry';
import { MessageBody, type MessageGroupProps } from './MessageBody';
import './message-item.css';

type Props = MessageGroupProps & {
  /** Where it is clear who reads, names stand alone. */
  isPrivateChatMessage?: boolean;
  /** The room, where messages of several stand together. */
  place?: ReactNode;
};

/**
 * Messages are compared by identity, one by one, so a new array with the same objects draws
 * nothing again. Going from [a, b] to [a, b, c] differs in length, and replacing b by a changed
 * copy differs at place 1; both redraw. A message altered in place would go unnoticed. The other
 * props are compared with ===, so a place built anew as an element counts as a change.
 */
const isSameGroup = ({ messages: before, ...rest }: Props, { messages, ...props }: Props) =>
  before.length === messages.length &&
  before.every((message, place) => message === messages[place]) &&
  Object.entries(props).every(([key, value]) => rest[key as keyof typeof rest] === value);

/** What one person wrote shortly after each other. It is drawn again only when that changes. */
export const MessageItem = memo(function MessageItem({
  isPrivateChatMessage = false,
  place,
  ...group
}: Props) {
  const say = useMessage();
  const { time_format_settings: settings } = useAccount();
  const [first] = group.messages as readonly [ChatMessage];
  const { name, search_result, moderators_only, created_date } = first;
  const receiver = moderators_only ? 'chat.message_to_moderators' : 'chat.message_to_everyone';
  // Search results stand apart from their day, so they carry date and zone; others show the time
  // alone, with the full date in the title.
  const time = getTime(created_date, search_result ? DATE_TIME_ZONE_ABBREVIATED : TIME_ONLY, null, settings);
  return (
    <ListEntry
      className={classes(
        'item--message fs-exclude',
        first.sentByMe && 'you',
        first.emojiOnly && 'emojis',
        search_result && 'searchresult',
      )}
    >
      <Shown
        name={name}
        src={first.picture_url}
        to={
          <>
            {first.from_moderator && (
              <Icon name="moderator" size="small" title={say('participants.moderator')} />
            )}
            {place}
            {!isPrivateChatMessage && !search_result && (
              // The sender's name stands before it already, in its own weight.
              <Text
                id="chat.message.message_title"
                values={{ sender: '', receiver: <Text id={receiver} /> }}
              />
            )}
          </>
        }
        time={<span title={getTime(created_date, FULL_ABBREVIATED, null, settings)}>{time}</span>}
        dateTime={first.timestamp}
      >
        <MessageBody {...group} />
      </Shown>
    </ListEntry>
  );
}, isSameGroup);

/*
 * Draws an own message while it is pending, where MessageGroups would otherwise use MessageItem.
 * It keeps no state: the message's isFailed decides what is shown, and the two links hand the
 * message to ChatActions to be sent again or discarded.
 */
import { Avatar } from '@/ui/avatar/Avatar';
import { classes } from '@/ui/classes';
import { Icon } from '@/ui/icon/Icon';
import { Link } from '@/ui/link/Link';
import { Text } from '@/ui/text';
import { ChatActions } from '../actions/ChatActions';
import type { ChatMessage } from '../messages/ChatMessage';
import { ListEntry } from '../rendering/ListEntry';
import '../rendering/message-item.css';

type Props = { message: ChatMessage; isTeamChat: boolean };

/** Our own words that the service hasn't taken yet, or hasn't wanted: they stay, for another try. */
export function SendingMessage({ message, isTeamChat }: Props) {
  // Until isFailed is set, the entry has the "sending" class and a clock; afterwards both give way
  // to the failure text and its links.
  const { name, content, isFailed } = message;
  // RoomScroll finds the last message by the classes item--message and message__content, so this
  // entry has to carry them for following to work.
  return (
    <ListEntry className={classes('item--message you fs-exclude', !isFailed && 'sending')}>
      <div className="message">
        <Avatar name={name} />
        <p className="message__by">
          <b>{name}</b>
          {!isFailed && (
            <>
              <Icon name="clock" size="small" />
              <Text id="chat.sending" />
            </>
          )}
        </p>
        <div className="message__content">{content}</div>
        {isFailed && (
          <p className="item__failure" role="status">
            <Text id="chat.not_sent" />
            <Link onClick={() => ChatActions.sendAgain(message, isTeamChat)}>
              <Text id="chat.send_again" />
            </Link>
            <Link onClick={() => ChatActions.discard(message)}>
              <Text id="buttons.remove" />
            </Link>
          </p>
        )}
      </div>
    </ListEntry>
  );
}

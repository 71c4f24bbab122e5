import { useIntl } from 'react-intl';
import { useStore } from '@/core/dispatcher';
import { useShallowEqualSelector } from '@/core/slices';
import { Text } from '@/ui/text';
import { UnreadMessages } from '../messages/UnreadMessages';
import { useChatContext } from '../room/ChatContext';
import { chatParticipants } from '../rooms/chatParticipants';

/** More than so many are no longer named. */
const NAMED = 4;

/** Who writes just now. */
export function TypingIndicator({ roomID }: { roomID: number }) {
  const { formatList } = useIntl();
  const { participants, currentParticipant } = useChatContext();
  const colleagues = useShallowEqualSelector(chatParticipants.getAll());
  const people = participants ?? colleagues;
  const writing = useStore(UnreadMessages, () => UnreadMessages.getCurrentlyTyping(roomID), {
    event: 'PERSON_WRITING',
  }).filter((id) => id !== currentParticipant?.person_id);
  if (writing.length === 0 || people.length === 0) return null;
  if (writing.length > NAMED) return <Text id="chat.room.typing.several" />;
  const names = writing.map(
    (id) =>
      people
        .find(({ person_id }) => person_id === id)
        ?.name?.trim()
        .split(/\s+/)[0] ?? '?',
  );
  return (
    <Text
      id="chat.room.typing"
      values={{ people: formatList(names, { type: 'conjunction' }), count: names.length }}
    />
  );
}

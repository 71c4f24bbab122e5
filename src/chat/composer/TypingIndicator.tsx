/*
 * Names the people who are writing in a room, without the current participant. The ids come from
 * `UnreadMessages`, the names from the chat context or else from the list of participants.
 */
import { useStore } from '@/core/dispatcher';
import { useShallowEqualSelector } from '@/core/slices';
import { Text, useIntl } from '@/ui/text';
import { UnreadMessages } from '../messages/UnreadMessages';
import { useChatContext } from '../room/ChatContext';
import { chatParticipants } from '../rooms/chatParticipants';

/** The most people who are named while they write. */
const NAMED = 4;

/** Who writes just now. */
export function TypingIndicator({ roomID }: { roomID: number }) {
  const { formatList } = useIntl();
  const { getPersonName, currentParticipant } = useChatContext();
  const colleagues = useShallowEqualSelector(chatParticipants.getAll());
  const writing = useStore(UnreadMessages, () => UnreadMessages.getCurrentlyTyping(roomID), {
    event: 'PERSON_WRITING',
  }).filter((id) => id !== currentParticipant?.person_id);
  // Without either source of names nothing is shown, rather than a row of question marks.
  if (writing.length === 0 || !(getPersonName || colleagues.length)) return null;
  // Four people are still named; from the fifth on a general text takes over.
  if (writing.length > NAMED) return <Text id="chat.room.typing.several" />;
  const nameOf = getPersonName ?? ((id) => colleagues.find(({ person_id }) => person_id === id)?.name);
  // " Jo Ann Doe " becomes "Jo"; an id without a name becomes "?".
  const names = writing.map((id) => nameOf(id)?.trim().split(/\s+/)[0] ?? '?');
  return (
    <Text
      id="chat.room.typing"
      values={{ people: formatList(names, { type: 'conjunction' }), count: names.length }}
    />
  );
}

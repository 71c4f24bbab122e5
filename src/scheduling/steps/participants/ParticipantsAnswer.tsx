/*
 * Sums up the guests as a few avatars and a list of all their names, or says that nobody is
 * invited.
 */
import { ContactStore } from '@/addressbook';
import { useStore } from '@/core/dispatcher';
import { Avatar } from '@/ui/avatar/Avatar';
import { Text, useIntl } from '@/ui/text';
import { useSchedulingForm } from '../../details';
import { getGuests } from './guests';
import './participants.css';

/**
 * Limits the avatars but not the names: of eight guests six show a face and all eight are named.
 */
const FACES = 6;

/** Who comes, in one line. */
export function ParticipantsAnswer() {
  const { formatList } = useIntl();
  // Called for its subscription, not its value: getGuests reads the form too, and ContactStore
  // alone wouldn't tell of a change there.
  useSchedulingForm();
  const guests = useStore(ContactStore, getGuests);
  if (!guests.length)
    return (
      <p className="quiet">
        <Text id="schedule.participants.nobody" />
      </p>
    );
  return (
    <>
      <span className="guests__faces fs-exclude">
        {guests.slice(0, FACES).map(({ id, name, picture_url }) => (
          <Avatar key={id} name={name} src={picture_url} />
        ))}
      </span>
      <p className="guests__names fs-exclude">
        {formatList(
          guests.map(({ name, email }) => name || email || ''),
          { type: 'conjunction' },
        )}
      </p>
    </>
  );
}

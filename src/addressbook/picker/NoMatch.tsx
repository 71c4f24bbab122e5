/*
 * Fills the picker's empty list with one of three answers, tried in this order: an offer to add
 * the typed address, a note that nobody matches, or a note that there are no contacts yet.
 */
import { isValidEmail } from '@/core/validation';
import { Avatar } from '@/ui/avatar/Avatar';
import { Button } from '@/ui/button/Button';
import { Empty } from '@/ui/empty/Empty';
import { Text } from '@/ui/text';
import { ContactStore } from '../contacts/ContactStore';

/** What shows when no contact is found: a complete address can become one. */
export function NoMatch({ typed, onAdd }: { typed: string; onAdd: () => void }) {
  // Tested first, so a valid address can be added even while the address book is still empty. The
  // button only calls `onAdd`; the picker then reads the same text again.
  if (isValidEmail(typed))
    return (
      <div className="entry" id="addContact">
        <div className="entry__line">
          <Avatar name={typed} />
          <span className="entry__main">
            <span className="entry__name fs-exclude">{typed}</span>
            <span className="small quiet">
              <Text id="participant_selector.create_and_add" />
            </span>
          </span>
          <Button look="tertiary" size="small" icon="add" onClick={onAdd}>
            <Text id="buttons.add" />
          </Button>
        </div>
      </div>
    );
  // Contacts exist, but the search found none.
  if (!ContactStore.empty())
    return (
      <Empty
        title={<Text id="participant_selector.no_contacts_found" />}
        note={<Text id="participant_selector.somebody_new" />}
      />
    );
  return (
    <div id="noContactsExist">
      <Empty
        icon="group"
        title={<Text id="participant_selector.no_contacts" />}
        note={<Text id="participant_selector.instructions" />}
      />
    </div>
  );
}

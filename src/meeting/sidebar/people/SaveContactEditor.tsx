/*
 * Lets the viewer pick a contact or type a new name for a caller, and sends both the name and the
 * number off to be saved. Contacts from the address book become options, and the chosen one is
 * held in local state until the button is pressed. save() starts watching for the new name and
 * then sends the action; the editor itself closes when ParticipantStore reports that the update is
 * done.
 */
import { useEffect, useMemo, useState } from 'react';
import { type Contact, ContactActions, ContactStore } from '@/addressbook';
import { useStore } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { awaitChange } from '@/meeting/commands/awaitChange';
import { sayNoEffect } from '@/meeting/commands/participants/sayNoEffect';
import { ParticipantActions, type ParticipantRecord, ParticipantStore } from '@/meeting/state';
import { Button } from '@/ui/button/Button';
import { Icon } from '@/ui/icon/Icon';
import { CreatableSelect } from '@/ui/select/CreatableSelect';
import { Text, useMessage } from '@/ui/text';

/** A contact, or the name of somebody new, whose value is that name. */
interface Named {
  /**
   * The type matters: a number is the id of a contact, a string is a name just typed, and save()
   * tells the two apart by nothing else.
   */
  readonly value: number | string;
  readonly label: string;
  /**
   * Missing for a name just typed, in which case save() and shortOf use the label.
   */
  readonly name?: string;
  readonly isDisabled?: boolean;
}

/**
 * A contact with only a name 'Ann' is labelled 'Ann'; filter(Boolean) drops the missing email, so
 * no dash is left hanging. Contacts with an account are listed but disabled.
 */
const toOption = ({ id, name, email, has_account }: Contact): Named => ({
  value: id,
  name,
  label: [name, email].filter(Boolean).join(' - '),
  isDisabled: has_account,
});

/** Whoever is chosen goes by their name, as long as that tells who it is. */
const shortOf = ({ name, label }: Named) =>
  name && ContactStore.findAllByName(name).length < 2 ? name : label;

/** Gives a caller the name, and the name the caller's number. */
function save({ id, e164_ani }: ParticipantRecord, { value, label, name }: Named): void {
  // Stands before the action so that the watch is in place when the name changes. If the name
  // stays as it was, sayNoEffect is called for this person.
  awaitChange(
    [ParticipantStore],
    () => ParticipantStore.get(id)?.name,
    (hasChanged) => hasChanged || sayNoEffect(id),
  );
  // A value of 12 gives 12, while the typed 'Ann' gives false, which means there is no contact
  // yet.
  const contactID = typeof value === 'number' && value;
  // The bare name goes first, since the label of a contact may have the email joined to it.
  ParticipantActions.createOrupdateNameAndContact({ id, name: name ?? label, e164_ani, contactID });
}

type Props = { participant: ParticipantRecord; onClose: () => void };

/** Says who is behind a number: for now, and in the address book. */
export function SaveContactEditor({ participant, onClose }: Props) {
  const say = useMessage();
  const contacts = useStore(ContactStore, ContactStore.all);
  const options = useMemo(() => contacts.map(toOption), [contacts]);
  const [chosen, setChosen] = useState<Named | null>(null);
  const { name } = participant;
  // Runs once when the editor opens, and asks for the contacts only if they aren't there yet; the
  // options fill in when the store changes.
  useEffect(() => {
    if (!ContactStore.loaded()) void ContactActions.getAll();
  }, []);
  // Closing waits for this event and not for the press, so the choice stays in sight until the
  // update is through.
  useStore(ParticipantStore, null, {
    event: 'PARTICIPANT_API_UPDATE_NAME_AND_CONTACT_DONE',
    onEvent: onClose,
  });
  return (
    <div className="people__naming stack" id="editName">
      <p className="strong">
        <Text id="participants.edit_name.save_contact" values={{ name }} />
      </p>
      <CreatableSelect<Named>
        id="nameInput"
        aria-label={say('participants.edit_name.placeholder')}
        placeholder={say('participants.edit_name.placeholder')}
        isClearable
        autoFocus={Platform.isAutoFocusAllowed()}
        options={options}
        value={chosen}
        onChange={setChosen}
        valueRenderer={shortOf}
        formatOptionLabel={({ label, isDisabled }) => (
          <>
            {label}
            {isDisabled && (
              <Icon
                name="remove"
                size="small"
                space="before"
                title={say('participants.edit_name.contact_has_account_not_editable')}
              />
            )}
          </>
        )}
        formatCreateLabel={(typed) => <Text id="participants.edit_name.create" values={{ name, typed }} />}
      />
      <Button id="saveButton" disabled={!chosen} onClick={() => chosen && save(participant, chosen)}>
        <Text id="buttons.save" />
      </Button>
    </div>
  );
}

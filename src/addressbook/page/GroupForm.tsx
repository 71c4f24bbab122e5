/*
 * Makes a new group or changes the one whose id is in the address. GroupForm looks the group up
 * and hands it to Form, which keeps the name and the members in its own state until they are
 * saved. Saving has a fixed order: wait for contacts who are still being created, swap their
 * temporary ids for stored ones, send the group, then show a toast and open the group.
 */
import { useState } from 'react';
import { useNavigate, useParams } from 'react-router';
import { useStore } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { Alert } from '@/ui/alert/Alert';
import { IconButton } from '@/ui/button/IconButton';
import { SavingForm } from '@/ui/form/SavingForm';
import { TextField } from '@/ui/form/TextField';
import { useSaving } from '@/ui/form/useSaving';
import { PageHead } from '@/ui/frames/Page';
import { ModalActions } from '@/ui/modal';
import { rememberPlace } from '@/ui/navigation/rememberPlace';
import { Text, useMessage } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import type { ContactId } from '../contacts/Contact';
import { ContactActions } from '../contacts/ContactActions';
import { ContactStore } from '../contacts/ContactStore';
import type { ContactGroup } from '../groups/ContactGroup';
import { GroupActions } from '../groups/GroupActions';
import { GroupStore } from '../groups/GroupStore';
import { ContactPicker } from '../picker';
import { addresses } from './addresses';
import { ConfirmDeletion } from './ConfirmDeletion';

/** Makes a group of contacts, or changes the one of the address. */
export function GroupForm() {
  const { id } = useParams();
  const group = useStore(GroupStore, () => (id ? GroupStore.find(id) : undefined));
  // An id that no group answers to is an error, while no id at all means a new group.
  if (id && !group) return <Alert open type="error" message={<Text id="address_book.cannot_find_group" />} />;
  // Form takes its state from the group only when it mounts. The key mounts a new one for another
  // id; without it the name and members of the previous group would be shown, and saved into this
  // one.
  return <Form key={id} group={group} />;
}

function Form({ group }: { group: ContactGroup | undefined }) {
  const say = useMessage();
  const goTo = useNavigate();
  const saving = useSaving();
  // Has no setter on purpose: it stays what the form began with even if the group changes in the
  // store meanwhile. An update gets it along with the new details, so the two can be told apart.
  const [known] = useState({ name: group?.name ?? '', members: group?.members ?? [] });
  const [name, setName] = useState(known.name);
  // Holds no duplicates and keeps the order of adding: 5 and 7 added to [5, 3] give [5, 3, 7]. Ids
  // may still be temporary ones until the group is saved.
  const [members, setMembers] = useState<readonly ContactId[]>(known.members);
  async function save() {
    // Taken before the first await, so that the place remembered is this form and not one the user
    // has moved to during the saving.
    const isStillHere = rememberPlace();
    // Has to finish before the ids are looked up, or somebody still on the way would be dropped
    // like one who was refused. Members 5 and a temporary id become [5, 9] if that person was
    // stored as 9, and [5] if not, because flatMap leaves out the empty array.
    await ContactActions.whenCreated();
    // Members who were typed anew have numbers by now, or were refused.
    const stored = members.flatMap((id) =>
      typeof id === 'number' ? id : (ContactStore.findCreated(id)?.id ?? []),
    );
    const details = { name: name.trim(), members: stored };
    const outcome = group
      ? await GroupActions.update({ id: group.id, known, ...details })
      : await GroupActions.create(details);
    // On an error the outcome only goes back to SavingForm: the form stays open with the name and
    // members as they were entered.
    if (outcome.error === undefined) {
      Toasts.success(<Text id="successfully.updated" values={{ thing: details.name }} />);
      // Users who have gone elsewhere are not pulled back, though they do see the toast. A new
      // group has its id only in the outcome's data.
      if (isStillHere()) goTo(addresses.group(group?.id ?? (outcome.data as ContactGroup).id));
    }
    return outcome;
  }
  const remove = () =>
    group &&
    ModalActions.show(
      <ConfirmDeletion
        texts="delete_group_modal"
        values={{ name }}
        onConfirm={() => GroupActions.delete(group)}
        onDone={() => goTo(addresses.all)}
      />,
    );
  return (
    <>
      <PageHead title={<Text id={group ? 'address_book.edit_group' : 'address_book.add_group'} />} />
      <div className="page__form">
        <SavingForm
          saving={saving}
          onSave={save}
          back={() => goTo(group ? addresses.group(group.id) : addresses.all)}
          backText="buttons.cancel"
          actions={group && <IconButton icon="trash" label={say('address_book.delete')} onClick={remove} />}
        >
          <TextField
            id="name"
            label={<Text id="address_book.name" />}
            className="fs-exclude"
            autoComplete="off"
            autoFocus={Platform.isAutoFocusAllowed()}
            value={name}
            onChange={({ target }) => setName(target.value)}
          />
          <ContactPicker
            aria-label={say('address_book.members')}
            placeholder={say('schedule.participants.search.placeholder')}
            chosen={members}
            onAdd={(people) =>
              setMembers((all) => [...new Set([...all, ...people.map((person) => person.id)])])
            }
            onRemove={(gone) => setMembers((all) => all.filter((one) => one !== gone))}
          />
        </SavingForm>
      </div>
    </>
  );
}

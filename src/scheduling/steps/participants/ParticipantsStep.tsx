/*
 * Lets the host find, add and remove guests through ContactPicker, which gets its rules and
 * actions from guests.ts. The chosen people come from the form, so a change travels through the
 * form's actions and returns with the next render. Webinars get another title and a notice about
 * panelists. The menu beside the field opens the settings for a new contact or a file.
 */
import type { Contact } from '@/addressbook';
import { ContactPicker } from '@/addressbook/picker';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { Alert } from '@/ui/alert/Alert';
import { IconButton } from '@/ui/button/IconButton';
import { Icon } from '@/ui/icon/Icon';
import { Menu, MenuItem } from '@/ui/menu';
import { PopoverAnchor } from '@/ui/popover';
import { Text, useMessage } from '@/ui/text';
import { useSchedulingForm } from '../../details';
import type { AskProps } from '../../wizard/Step';
import './participants.css';
import { canInvite, invite, isToModerate, toggleModerator, uninvite } from './guests';

/**
 * The first of each pair is the id of a setting in waysToAddContacts and has to match it. With as
 * const the ids keep their literal types, which open needs to accept them.
 */
const WAYS = [
  ['add_contact', 'schedule.add_contacts_dropdown.add_contact'],
  ['upload_csv', 'schedule.add_contacts_dropdown.upload_csv'],
  ['upload_vcard', 'schedule.add_contacts_dropdown.upload_vcard'],
] as const;

/** Other ways to add people than to find them or to type their address. */
function AddContactsMenu({ open }: Pick<AskProps, 'open'>) {
  const say = useMessage();
  return (
    <PopoverAnchor placement="bottom end">
      <IconButton id="add_contact" icon="add" label={say('schedule.add_contact.title')} size="small" />
      <Menu>
        {WAYS.map(([id, text]) => (
          <MenuItem key={id} id={id} textValue={say(text)} onAction={() => open(id)}>
            <Text id={text} />
          </MenuItem>
        ))}
      </Menu>
    </PopoverAnchor>
  );
}

/**
 * A star that makes a contact moderator or takes that back. It keeps no state of its own but asks
 * guests.ts on each render, so it relies on the step above to render again when the form changes.
 */
function ModeratorButton({ contact, isCurrent }: { contact: Contact; isCurrent: boolean }) {
  const say = useMessage();
  const isSet = isToModerate(contact);
  // Someone without an account can't become moderator, but whoever already is one can still be
  // unset. Without isSet here, such a person's star would be disabled and stuck.
  const canBe = isSet || Boolean(contact.has_account);
  return (
    <IconButton
      className={isSet ? undefined : 'guests__may-moderate'}
      icon={isSet ? 'star' : 'star-empty'}
      size="small"
      label={say(canBe ? 'participants.moderator' : 'schedule.participants.moderator.no_account')}
      aria-pressed={isSet}
      tabIndex={isCurrent ? 0 : -1}
      disabled={!canBe}
      onClick={() => toggleModerator(contact)}
    />
  );
}

/** Who comes: contacts, groups, and people whose address is typed or pasted. */
export function ParticipantsStep({ open }: AskProps) {
  const say = useMessage();
  const form = useSchedulingForm();
  // Reads the flag through useStore, so the stars can come or go when the flags change. The flag
  // governs the buttons alone: the sign of a person who already moderates shows either way.
  const canChooseModerators = useStore(Features, () =>
    Features.enabled('FEATURE_FLAG_RESTRICTED_SCHEDULING_MODERATOR'),
  );
  const isWebinar = form.get('isWebinar');
  return (
    <div className="stack">
      <h1 className="display">
        <Text id={isWebinar ? 'schedule.panelists.title' : 'schedule.participants.question'} />
      </h1>
      <Alert open={isWebinar} id="alert_webinar">
        <p>
          <Text id="schedule.panelists.are_full" />
        </p>
        <p>
          <Text id="schedule.panelists.will_receive" />
        </p>
      </Alert>
      <ContactPicker
        chosen={form.getSelectedParticipants()}
        onAdd={invite}
        onRemove={uninvite}
        canAdd={canInvite}
        whyNot="schedule.participants.add.no_email"
        withGroups
        findOther={form.findFormerContact}
        sign={(person) => isToModerate(person) && <Icon name="star" title={say('participants.moderator')} />}
        actions={(contact, isCurrent) =>
          canChooseModerators && <ModeratorButton contact={contact} isCurrent={isCurrent} />
        }
        more={<AddContactsMenu open={open} />}
        autoFocus={Platform.isAutoFocusAllowed()}
        aria-label={say('schedule.participants.title')}
        placeholder={say('schedule.participants.search.placeholder')}
      />
    </div>
  );
}

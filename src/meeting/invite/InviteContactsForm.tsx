/*
 * Sends meeting invitations by email, in one form for guests and another for people with an
 * address book. Guests type a single address, which is held in component state; the others pick
 * contacts, whose ids are held in AddedContactsStore. Both forms send through useSending, which
 * supplies the saving state and the notice and takes a success notice away after a while. Input is
 * cleared only after a successful send, so a failed one can be repeated as it stands.
 */
import { useEffect, useState } from 'react';
import { type Contact, ContactActions, ContactStore } from '@/addressbook';
import { ContactPicker } from '@/addressbook/picker';
import { useStore } from '@/core/dispatcher';
import { isValidEmail } from '@/core/validation';
import { ConferenceCallActions, ParticipantStore } from '@/meeting/state';
import { LoadingButton } from '@/ui/button/LoadingButton';
import { GuidedForm } from '@/ui/form/GuidedForm';
import { useSaving } from '@/ui/form/useSaving';
import { Loading } from '@/ui/loading/Loading';
import { Text, useMessage } from '@/ui/text';
import { AddedContactsActions, AddedContactsStore } from './AddedContactsStore';

/**
 * Milliseconds, so a success notice stays for two and a half seconds.
 */
const SHOWN_MS = 2_500;

/** Sends, and says for a while that it was sent. What went wrong stays, and so does the choice. */
function useSending() {
  const sending = useSaving('invite_participants_modal.body.success', 'invite_participants_modal.body.error');
  const { notice, setNotice } = sending;
  useEffect(() => {
    // Errors get no timer. The cleanup matters when a new notice replaces one still on show:
    // without it the old timer would take the new notice away too early.
    if (notice?.type !== 'success') return undefined;
    const timer = setTimeout(() => setNotice(undefined), SHOWN_MS);
    return () => clearTimeout(timer);
  }, [notice, setNotice]);
  return sending;
}

const SendButton = ({ isSending, disabled }: { isSending: boolean; disabled: boolean }) => (
  <LoadingButton
    text={<Text id="invite_participants_modal.footer.invite" />}
    loadingText={<Text id="invite_participants_modal.footer.loading" />}
    loading={isSending}
    disabled={disabled}
  />
);

/** People without an address book write one address at a time. */
function GuestForm() {
  const say = useMessage();
  const [email, setEmail] = useState('');
  const { notice, setNotice, isSaving, save } = useSending();
  const send = async () => {
    // The trimmed text is what gets checked and sent, just as for the button below, so spaces
    // around an address do no harm. It serves as the name too, since a guest gives no other.
    const invited = email.trim();
    if (!isValidEmail(invited)) return;
    const isSent = await save(() =>
      ConferenceCallActions.addParticipants([], undefined, 'EMAIL', false, { name: invited, email: invited }),
    );
    // what is typed while the service answers is the next one's
    if (isSent) setEmail((now) => (now === email ? '' : now));
  };
  return (
    <GuidedForm
      className="stack stack--tight"
      notice={notice}
      onNotice={setNotice}
      onSubmit={() => void send()}
    >
      <input
        type="email"
        className="field__input fs-exclude"
        aria-label={say('aria-label.sidebar.invite_participants.enter_email')}
        placeholder={say('aria-label.sidebar.invite_participants.enter_email')}
        value={email}
        onChange={({ target }) => setEmail(target.value)}
      />
      <SendButton isSending={isSaving} disabled={!isValidEmail(email.trim())} />
    </GuidedForm>
  );
}

const inMeeting = ({ id }: Contact) => ParticipantStore.getAll().find(({ person_id }) => person_id === id);
/**
 * Contacts without an address can't be mailed, and those already among the participants need no
 * second invitation. The picker uses this to decide who can be added.
 */
const canInvite = (contact: Contact) => Boolean(contact.email) && !inMeeting(contact);

/** Where somebody stands who is invited already. */
function Status({ contact }: { contact: Contact }) {
  const status = useStore(ParticipantStore, () => inMeeting(contact)?.rsvp);
  // Asked separately from the status, because rsvp is undefined both for somebody who isn't in the
  // meeting and for a participant who has none. The first shows nothing, the second is shown as
  // 'guest'.
  const isThere = useStore(ParticipantStore, () => inMeeting(contact) !== undefined);
  return (
    isThere && (
      <span className="small quiet">
        <Text id={`rsvp_status.${status || 'guest'}`} />
      </span>
    )
  );
}

/** Mails the invitation to contacts, and to addresses that become contacts. */
function ContactsForm({ autoFocus }: { autoFocus: boolean }) {
  const say = useMessage();
  const isLoaded = useStore(ContactStore, ContactStore.loaded);
  const added = useStore(AddedContactsStore, AddedContactsStore.getAddedContacts);
  const { notice, setNotice, isSaving, save } = useSending();
  // This return has to stay below the hooks, since React needs the same hooks in the same order on
  // each render. InvitePanel is what asks for the contacts if they aren't loaded.
  if (!isLoaded) return <Loading centered />;
  const send = async () => {
    if (added.length === 0) return;
    // The wait for new contacts happens inside save, so the form counts as saving from the press
    // on and not just while the invitation itself is under way.
    const isSent = await save(async () => {
      // those who are being created have no number yet
      await ContactActions.whenCreated();
      // A contact chosen while being created is listed under a provisional id, so the second
      // lookup goes by that id as a string. An id that leads to no number is dropped by the empty
      // array. In the test, 5 and Bo's provisional id become [5, 6].
      const ids = added.flatMap((id) => {
        const contact = ContactStore.find(id) ?? ContactStore.findCreated(String(id));
        return typeof contact?.id === 'number' ? contact.id : [];
      });
      // With no number left there is nobody to invite: no request goes out, and the error is
      // handed to save in the form of a failed outcome.
      return ids.length > 0 ? ConferenceCallActions.addParticipants(ids) : { error: 'errors.contact.create' };
    });
    // Goes through the ids that were sent and doesn't empty the store, so a contact picked during
    // the request stays chosen for the next one.
    if (isSent) for (const id of added) AddedContactsActions.remove(id);
  };
  return (
    <GuidedForm
      className="stack stack--tight"
      notice={notice}
      onNotice={setNotice}
      onSubmit={() => void send()}
    >
      <ContactPicker
        chosen={added}
        onAdd={(people) => {
          for (const { id } of people) AddedContactsActions.add(id);
        }}
        onRemove={AddedContactsActions.remove}
        canAdd={canInvite}
        whyNot="schedule.participants.add.no_email"
        actions={(contact) => <Status contact={contact} />}
        autoFocus={autoFocus}
        aria-label={say('aria-label.sidebar.invite_participants.search_add_contact')}
        placeholder={say('aria-label.sidebar.invite_participants.search_add_contact')}
      />
      <SendButton isSending={isSaving} disabled={added.length === 0} />
    </GuidedForm>
  );
}

export const InviteContactsForm = ({ isGuest, autoFocus }: { isGuest: boolean; autoFocus: boolean }) =>
  isGuest ? <GuestForm /> : <ContactsForm autoFocus={autoFocus} />;

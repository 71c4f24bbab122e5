/*
 * Shows the panel beside a list for the id it is given. ContactPanel chooses between a form for
 * somebody new, a notice that there is no such contact, and the contact itself, where local state
 * switches between Details and ContactForm. Details works out from the features and the contact's
 * own fields which buttons to offer, then lists how the person is reached. Closing and deleting
 * both lead back to the list passed in, while a contact just created is opened with that list kept
 * in the navigation state.
 */
import { useState } from 'react';
import { useNavigate } from 'react-router';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { PhoneNumberUtils } from '@/core/phone';
import type { MessageId } from '@/locales';
import { Avatar } from '@/ui/avatar/Avatar';
import { Button } from '@/ui/button/Button';
import { IconButton } from '@/ui/button/IconButton';
import { Panel } from '@/ui/frames/Panel';
import { ModalActions } from '@/ui/modal';
import { Text, useMessage } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { type Contact, type ContactId, PHONES, phoneOf, type ReceivedContact } from '../contacts/Contact';
import { ContactActions } from '../contacts/ContactActions';
import { ContactStore } from '../contacts/ContactStore';
import { GroupStore } from '../groups/GroupStore';
import { addresses } from './addresses';
import { CallButton } from './CallButton';
import { ConfirmDeletion } from './ConfirmDeletion';
import { ContactForm } from './ContactForm';

type Props = { id: string; list: string };

/** One person beside the list: who they are and how they are reached, or the form to change that. */
export function ContactPanel({ id, list }: Props) {
  const goTo = useNavigate();
  // Follows the store, so a change made elsewhere shows here at once, and a contact who disappears
  // gives way to the notice below.
  const contact = useStore(ContactStore, () => ContactStore.find(id));
  // People keys the panel by the opened id, so this begins as false for each contact. Without that
  // key an open form, with the values it held, would carry over to the next person.
  const [isEditing, setEditing] = useState(false);
  const close = () => goTo(list);
  // 'create' stands where an id would, so it has to be dealt with before a missing contact is
  // taken for an error.
  if (id === 'create')
    return (
      <Panel title={<Text id="address_book.add_contact.heading" />} onClose={close}>
        <ContactForm
          onCancel={close}
          onSaved={(saved) => goTo(saved ? addresses.contact(saved.id) : list, { state: { from: list } })}
        />
      </Panel>
    );
  if (!contact)
    return (
      <Panel title={<Text id="address_book.title" />} onClose={close}>
        <p>
          <Text id="address_book.edit_contact.no_contact" />
        </p>
      </Panel>
    );
  // A contact without a type counts as 'account', here and in Details; the two defaults have to
  // agree.
  const type = contact.contact_type ?? 'account';
  return (
    <Panel
      title={<Text id={isEditing ? 'address_book.edit_contact.edit_contact' : `address_book.type.${type}`} />}
      onClose={close}
    >
      {isEditing ? (
        <ContactForm contact={contact} onCancel={() => setEditing(false)} onSaved={() => setEditing(false)} />
      ) : (
        <Details contact={contact} onEdit={() => setEditing(true)} onGone={close} />
      )}
    </Panel>
  );
}

/** With an address, a click writes or calls there. */
const Fact = ({ label, href, children }: { label: MessageId; href?: string; children: string }) => (
  <>
    <dt>
      <Text id={label} />
    </dt>
    <dd>
      {href ? (
        <a className="link" href={href}>
          {children}
        </a>
      ) : (
        children
      )}
    </dd>
  </>
);

/** Leads to the conversation with a colleague. */
function WriteButton({ accountId }: { accountId: number }) {
  const [isBusy, setBusy] = useState(false);
  const write = async () => {
    setBusy(true);
    // Contacts don't wait for the chat: it comes when somebody writes.
    const hasBegun = await import('@/chat/team')
      .then(({ startConversation }) => startConversation([accountId]))
      .catch(() => false);
    // A chat module that fails to load, a rejected start and a false answer all end in the same
    // toast, with the button enabled again. After a success the button stays disabled, since the
    // conversation takes over from here.
    if (hasBegun) return;
    setBusy(false);
    Toasts.error(<Text id="errors.generic_error" />);
  };
  return (
    <Button icon="comments" look="tertiary" disabled={isBusy} onClick={() => void write()}>
      <Text id="chat.title" />
    </Button>
  );
}

type DetailsProps = { contact: Contact; onEdit: () => void; onGone: () => void };

function Details({ contact, onEdit, onGone }: DetailsProps) {
  const say = useMessage();
  const canMeet = useStore(Features, () => Features.enabled('FEATURE_FLAG_VIDEO_CALL_OUT'));
  // The cast only widens the type so that `includes` takes any ContactId. The comparison stays
  // strict: 5 is not found as '5'.
  const groups = useStore(GroupStore, () =>
    GroupStore.all().filter(({ members }) => (members as readonly ContactId[]).includes(contact.id)),
  );
  const canWrite = useStore(Features, () => Features.enabled('FEATURE_FLAG_ENTERPRISE_CHAT'));
  const { name, email, picture_url, contact_type: type = 'account', has_account, host_id } = contact;
  // Decides whether the contact can be edited and deleted. The type alone isn't enough: an id that
  // isn't a number yet belongs to somebody who is still being created, and there is nothing stored
  // to change.
  const isOwn = type === 'account' && typeof contact.id === 'number';
  // Offered only when isOwn holds, and the cast to ReceivedContact rests on that. The dialog names
  // the person by email, or by name if there is none.
  const remove = () =>
    ModalActions.show(
      <ConfirmDeletion
        texts="delete_contact_modal"
        values={{ email: email || name }}
        onConfirm={() => ContactActions.delete(contact as ReceivedContact)}
        onDone={onGone}
      />,
    );
  return (
    <div className="fs-exclude">
      <div className="opened">
        <Avatar name={name} src={picture_url} size="portrait" />
        <h2 className="title">{name}</h2>
        {(isOwn || (has_account && canMeet) || (host_id && canWrite) || phoneOf(contact)) && (
          <div className="line">
            {has_account && canMeet && (
              <Button icon="video-camera" onClick={() => void ContactActions.inviteToMeeting(contact)}>
                <Text id="address_book.start_video_meeting" />
              </Button>
            )}
            {host_id && canWrite && <WriteButton accountId={host_id} />}
            <CallButton contact={contact} />
            {isOwn && (
              <>
                <IconButton icon="pencil" label={say('address_book.edit_contact')} onClick={onEdit} />
                <IconButton icon="trash" label={say('address_book.delete')} onClick={remove} />
              </>
            )}
          </div>
        )}
      </div>
      <dl className="address-book__facts">
        {email && (
          <Fact
            label="address_book.add_contact.email"
            href={`mailto:${encodeURIComponent(email).replace('%40', '@')}`}
          >
            {email}
          </Fact>
        )}
        {PHONES.map((phone) => {
          // A missing or empty number gives no entry. The link takes the parsed number and the
          // text the formatted one; where either helper gives nothing, the number is used as it is
          // stored.
          const number = contact[phone];
          return (
            number && (
              <Fact
                key={phone}
                label={`address_book.add_contact.${phone}`}
                href={`tel:${PhoneNumberUtils.parsePhoneNumber(number)?.number ?? number}`}
              >
                {PhoneNumberUtils.formatInternationalPhoneNumber(number) ?? number}
              </Fact>
            )
          );
        })}
        {groups.length > 0 && (
          <Fact label="address_book.sidebar.groups">{groups.map((group) => group.name).join(', ')}</Fact>
        )}
      </dl>
      {type !== 'account' && (
        <p className="small quiet">
          <Text id={`address_book.edit_contact.${type}`} />
        </p>
      )}
    </div>
  );
}

/*
 * Puts buttons next to each contact in the address book that call, video-invite or email that
 * person into the running meeting. The contact list only draws the rows; each row gets its own
 * InviteButtons, with its own pending and sent state. Who was dialled before is read from
 * ParticipantStore, so the progress of a call comes back through the store and not from the
 * request. Failures become toasts through tellFailure, and leavePanel clears the meeting on small
 * devices.
 */
import { useState } from 'react';
import { type Contact, ContactActions, phoneOf } from '@/addressbook';
import { ContactList } from '@/addressbook/list';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { PhoneNumberUtils } from '@/core/phone';
import { Platform } from '@/core/platform';
import type { Outcome } from '@/core/requests';
import {
  ConferenceCall,
  ConferenceCallActions,
  ParticipantActions,
  ParticipantStore,
  SidebarActions,
} from '@/meeting/state';
import { IconButton } from '@/ui/button/IconButton';
import { Empty } from '@/ui/empty/Empty';
import { FormError } from '@/ui/form/FormError';
import { Text, useMessage } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { useTimedFlag } from '@/ui/useTimedFlag';

/** On a phone the panel covers the meeting: it goes when somebody was invited. */
function leavePanel() {
  if (Platform.isMobileOrTablet() || Platform.isPhoneShell()) SidebarActions.hideInviteParticipants();
}

/** Whether it failed. */
function tellFailure(outcome: Outcome | undefined): boolean {
  if (outcome?.error === undefined) return false;
  Toasts.error(<FormError error={outcome.error} />);
  return true;
}

/** Ways to bring a contact into the running meeting. */
export function InviteButtons({ contact }: { contact: Contact }) {
  const say = useMessage();
  const id = Number(contact.id);
  const [isCalling, setCalling] = useState(false);
  const [isMailing, setMailing] = useState(false);
  const [wasSent, showSent] = useTimedFlag();
  // The match is by person and not by phone number. A contact id that isn't numeric becomes NaN
  // above, and NaN equals no personId, so nobody is found then.
  const dialled = useStore(ParticipantStore, () =>
    Object.values(ParticipantStore.getDialoutParticipants()).find(({ personId }) => personId === id),
  );
  const [canCall, canMeet] = useStore(Features, () => [
    Features.enabled('FEATURE_FLAG_DIALOUT'),
    Features.enabled('FEATURE_FLAG_VIDEO_CALL_OUT'),
  ]);
  const phone = phoneOf(contact);

  // When dialled is set, its participant id goes along: in the test Kim is contact 5 and
  // participant 9, and the second call carries both numbers.
  async function call(phone_number: string) {
    if (isCalling) return;
    setCalling(true);
    try {
      // Whoever was called before is called again, and doesn't come into the list twice.
      const outcome = await ParticipantActions.dialOut({
        ...(dialled && { participant_id: dialled.id }),
        contact_id: id,
        target: PhoneNumberUtils.targetOf(phone_number),
      });
      tellFailure(outcome);
    } finally {
      setCalling(false);
      leavePanel();
    }
  }
  function meet() {
    void ContactActions.inviteToMeeting(contact, ConferenceCall.get('id'));
    leavePanel();
  }
  async function mail() {
    setMailing(true);
    // The outcome decides what follows: a failure shows its toast and leaves the panel and the
    // button for another try, while a success shows the sent notice first and then leaves.
    const hasFailed = tellFailure(await ConferenceCallActions.addParticipants([id]));
    setMailing(false);
    if (hasFailed) return;
    showSent();
    leavePanel();
  }

  // Only these two states hide the buttons. With another one, such as 'noanswer', the buttons come
  // back, and dialled is still there for the repeat. This test stands before wasSent, so a call
  // under way outranks a mail just sent.
  if (dialled?.dialoutStatus === 'new' || dialled?.dialoutStatus === 'dialed')
    return (
      <span className="small quiet" role="status">
        <Text id="address_book.calling" />
      </span>
    );
  if (wasSent)
    return (
      <span className="small quiet" role="status">
        <Text id="address_book.sent" />
      </span>
    );
  // Each button has its own condition: calling needs a number and the dial-out feature, meeting
  // needs an account and the video feature, mail needs just an address. A contact may thus show
  // three buttons or none.
  return (
    <>
      {phone && canCall && (
        <IconButton
          icon="phone"
          size="small"
          label={say('address_book.dialout')}
          disabled={isCalling}
          onClick={() => void call(phone)}
        />
      )}
      {contact.has_account && canMeet && (
        <IconButton icon="video-camera" size="small" label={say('address_book.call_in')} onClick={meet} />
      )}
      {contact.email && (
        <IconButton
          icon="mail"
          size="small"
          label={say('address_book.email_contact')}
          disabled={isMailing}
          onClick={() => void mail()}
        />
      )}
    </>
  );
}

/** The address book beside a running meeting: who is called or written to comes into it. */
export const InCallContactList = ({ onFocusChange }: { onFocusChange?: (hasFocus: boolean) => void }) => (
  <ContactList
    {...(onFocusChange && { onFocusChange })}
    actions={(contact) => <InviteButtons contact={contact} />}
    empty={(isFiltered) => (
      <Empty title={<Text id={`address_book.sidebar.${isFiltered ? 'no_match' : 'no_contacts'}`} />} />
    )}
  />
);

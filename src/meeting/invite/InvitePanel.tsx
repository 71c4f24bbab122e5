/*
 * Draws the side panel for inviting: the meeting link with a copy button, a section for dialling
 * out, and a section for contacts. Feature flags and the kind of user decide which sections and
 * which contact view appear. The panel loads the address book for the children, which only read it
 * from the store. Its one piece of state, isSearching, links the two sections: focus in the
 * contact list folds the phone section on small screens.
 */
import { useEffect, useState } from 'react';
import { ContactActions, ContactStore } from '@/addressbook';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { CopyDetailsButton } from '@/meeting/access';
import { ConferenceCall } from '@/meeting/state';
import { Account } from '@/session/account';
import { productName } from '@/session/organization';
import { useMessage } from '@/ui/text';
import { CollapsibleSection } from './CollapsibleSection';
import { DialOutForm } from './DialOutForm';
import { InCallContactList } from './InCallContactList';
import { InviteContactsForm } from './InviteContactsForm';
import './invite.css';

/** Brings more people into the meeting: by an invitation to copy, by telephone, from the address book. */
export function InvitePanel() {
  const say = useMessage();
  const isGuest = useStore(Account, Account.isGuest);
  const [canCall, canMeet] = useStore(Features, () => [
    Features.enabled('FEATURE_FLAG_DIALOUT'),
    Features.enabled('FEATURE_FLAG_VIDEO_CALL_OUT'),
  ]);
  const link = useStore(ConferenceCall, ConferenceCall.getShortURL);
  const [isSearching, setSearching] = useState(false);
  useEffect(() => {
    // Guests are left out because their form takes a typed address and reads no contacts. If the
    // book is loaded already, it isn't asked for again when the panel opens.
    if (!isGuest && !ContactStore.loaded()) void ContactActions.getAll();
  }, [isGuest]);
  const isSmall = Platform.isMobile() || Platform.isPhoneShell();
  // The contact section has two faces. Guests get the mail form, and so does everybody when both
  // features are off; one feature is enough for the list with its buttons. The mail form takes the
  // focus only if no phone form stands above it. setSearching is handed down on small screens
  // alone, so elsewhere the phone section is never forced shut.
  return (
    <div className="panel__body invite">
      <div className="invite__copy">
        <span className="invite__link strong fs-exclude">{link}</span>
        <CopyDetailsButton
          style="primary"
          buttonMessage="buttons.copy_meeting_invite"
          clipboardText={() => ConferenceCall.getClipboardTextSummary(say, null, productName())}
        />
      </div>
      {canCall && (
        <CollapsibleSection
          id="invite_phone"
          label="invite_participants.invite_phone"
          initialOpen
          forceClosed={isSearching}
        >
          <DialOutForm isGuest={isGuest} />
        </CollapsibleSection>
      )}
      <CollapsibleSection id="invite_contacts" label="invite_participants.invite_contacts" initialOpen>
        {isGuest || !(canMeet || canCall) ? (
          <InviteContactsForm isGuest={isGuest} autoFocus={!canCall && Platform.isAutoFocusAllowed()} />
        ) : (
          // the keyboard of a phone leaves room for one thing
          <InCallContactList {...(isSmall && { onFocusChange: setSearching })} />
        )}
      </CollapsibleSection>
    </div>
  );
}

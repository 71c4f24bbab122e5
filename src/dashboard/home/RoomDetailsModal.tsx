/*
 * Shows the ways into the host's room in a modal that has two views: the details themselves and
 * the list of phone controls. RoomDetailsModal holds the view as state, and Details asks for the
 * other one through its showControls callback. Values come from the Account store, so the open
 * modal follows changes there. Further numbers and support are reached from buttons under the
 * details.
 */
import { type ReactNode, useState } from 'react';
import { Paths, SupportModalTab } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import type { MessageId } from '@/locales';
import { CopyDetailsButton, PhoneControlsList } from '@/meeting/access';
import { Account } from '@/session/account';
import { Button } from '@/ui/button/Button';
import { Icon, type IconName } from '@/ui/icon/Icon';
import { Modal, ModalActions, ModalBody, ModalFooter, ModalHeader, ModalTitle } from '@/ui/modal';
import { Text } from '@/ui/text';
import { InfoTip } from '@/ui/tooltip/InfoTip';
import { SupportModal } from '../support/SupportModal';
import './room-details.css';

/**
 * One term and its value, to be placed inside a dl. Without an icon an empty span with the icon
 * class takes its place, so that the label still has something before it like those of the other
 * rows.
 */
function Detail({ icon, label, children }: { icon?: IconName; label: MessageId; children: ReactNode }) {
  return (
    <div className="room-details__row">
      <dt className="quiet">
        {icon ? <Icon name={icon} /> : <span className="icon" />}
        <span>
          <Text id={label} />
        </span>
      </dt>
      <dd className="strong fs-exclude">{children}</dd>
    </div>
  );
}

/** How people reach the host's own meeting room by telephone and online. */
function Details({ showControls }: { showControls: () => void }) {
  // One subscription reads all four values as a tuple. The names on the left are matched by
  // position, so a getter that is added or moved needs the same change there.
  const [number, accessCode, pin, url] = useStore(Account, () => [
    Account.getPrimaryDialInNumberNumber(),
    Account.getAccessCode(),
    Account.getModeratorPin(),
    Account.getShortURL(),
  ]);
  // The moderator PIN is optional and affects two places. With a PIN, it gets a row of its own and
  // the access code's tip uses the participant text; without one, that row is left out and the tip
  // uses the general text.
  return (
    <>
      <dl className="room-details">
        <Detail icon="phone" label="dashboard.meeting_details.dialin-info.dial-in">
          {number}
        </Detail>
        <Detail icon="key" label="dashboard.meeting_details.dialin-info.access-code">
          {accessCode}
          <InfoTip
            text={
              pin ? 'how_to_join.participant_access_code_description' : 'how_to_join.access_code_description'
            }
          />
        </Detail>
        {pin && (
          <Detail label="dashboard.meeting_details.dialin-info.moderator-pin">
            {pin}
            <InfoTip text="how_to_join.moderator_access_code_description" />
          </Detail>
        )}
        <Detail icon="link" label="dashboard.meeting_details.dialin-info.meeting-room">
          {url}
        </Detail>
      </dl>
      <div className="room-details__ways">
        <CopyDetailsButton style="primary" />
        <Button
          look="tertiary"
          icon="phone"
          id="dialInNumbers"
          onClick={() => ModalActions.show(<SupportModal tab={SupportModalTab.DIAL_INS} />)}
        >
          <Text id="conference_details.body.dial_in_numbers" />
        </Button>
        <Button look="tertiary" icon="keyboard" id="phoneControls" onClick={showControls}>
          <Text id="conference_details.body.conference_controls" />
        </Button>
        <Button
          look="tertiary"
          icon="support"
          id="supportLink"
          onClick={() => void RequestHelper.openWindow(Paths.SUPPORT, '_blank', 'noopener')}
        >
          <Text id="conference_details.body.support" />
        </Button>
      </div>
    </>
  );
}

/**
 * The studio flag changes only the title; the details, the buttons and the phone controls are the
 * same for both.
 */
export function RoomDetailsModal({ isPormielStudio = false }: { isPormielStudio?: boolean }) {
  // The state lives here and not in Details because two places change it: the button in the body
  // opens the controls, and the Back button in the footer, shown only with them, returns. Details
  // is unmounted meanwhile. Each time the modal is mounted it begins with the details.
  const [view, setView] = useState<'DETAILS' | 'CONTROLS'>('DETAILS');
  // The title takes the name as a value of its message, so a missing name becomes an empty text.
  const name = useStore(Account, Account.getPersonName) ?? '';
  return (
    <Modal size="small" onClose={ModalActions.hide}>
      <ModalHeader>
        <ModalTitle>
          <Text
            id={
              isPormielStudio ? 'dashboard.studio_details.studio' : 'dashboard.meeting_details.meeting_room'
            }
            values={{ name }}
          />
        </ModalTitle>
      </ModalHeader>
      <ModalBody>
        {view === 'DETAILS' ? (
          <Details showControls={() => setView('CONTROLS')} />
        ) : (
          <PhoneControlsList dashboardControl />
        )}
      </ModalBody>
      <ModalFooter>
        {view === 'CONTROLS' && (
          <Button look="tertiary" onClick={() => setView('DETAILS')}>
            <Text id="buttons.back" />
          </Button>
        )}
        <Button look="tertiary" onClick={ModalActions.hide}>
          <Text id="buttons.close" />
        </Button>
      </ModalFooter>
    </Modal>
  );
}

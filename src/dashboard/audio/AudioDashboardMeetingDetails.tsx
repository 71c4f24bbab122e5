/*
 * Draws the dashboard section with a host's dial-in number, codes and room address, and the
 * buttons that copy or explain them. The values are read from the account, organization and
 * feature stores through useStore, and the two dialogs are opened through ModalActions from
 * outside the component. Whether there is a moderator PIN decides both the number of rows and how
 * the access code is explained.
 */
import type { ReactNode } from 'react';
import { SupportModalTab } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import type { MessageId } from '@/locales';
import { ConferenceControlsModal, CopyDetailsButton } from '@/meeting/access';
import { Account } from '@/session/account';
import { Organization } from '@/session/organization';
import { Button, buttonClasses } from '@/ui/button/Button';
import { CopiedNote, useCopy } from '@/ui/copy';
import { Icon, type IconName } from '@/ui/icon/Icon';
import { Link } from '@/ui/link/Link';
import { Modal, ModalActions } from '@/ui/modal';
import { Text } from '@/ui/text';
import { InfoTip } from '@/ui/tooltip/InfoTip';
import { Tooltip } from '@/ui/tooltip/Tooltip';
import { LateSupportModal } from '../support/LateSupportModal';
import './audio-dashboard.css';

const showDialInNumbersModal = () => ModalActions.show(<LateSupportModal tab={SupportModalTab.DIAL_INS} />);
/**
 * The frame and its content get the same hide action, so either of them can close the dialog.
 */
const showConferenceControlsModal = () =>
  ModalActions.show(
    <Modal onClose={ModalActions.hide}>
      <ConferenceControlsModal dashboardControl onClose={ModalActions.hide} />
    </Modal>,
  );

/**
 * One term and its value. It has to stand inside a dl, where a div may group a dt with its dd.
 */
function Line({ icon, label, children }: { icon: IconName; label: MessageId; children: ReactNode }) {
  return (
    <div className="audio-dashboard__line">
      <Icon name={icon} />
      <dt className="quiet">
        <Text id={label} />
      </dt>
      <dd className="strong fs-exclude">{children}</dd>
    </div>
  );
}

/**
 * Shows the short address but copies the one from Account.getURL, read at the moment of the click.
 * While `copied` holds, the confirmation replaces the address, the icon turns into a check and the
 * tooltip is off, so that it doesn't offer what was just done.
 */
function RoomAddress() {
  const [copied, copy] = useCopy();
  const shortUrl = useStore(Account, Account.getShortURL);
  return (
    <>
      <Tooltip text="dashboard.meeting_details.copy_url.tooltip" placement="bottom" disabled={copied}>
        <Link onClick={() => void copy(Account.getURL())}>
          {copied ? <Text id="dashboard.meeting_details.copy_url.confirm" /> : shortUrl}{' '}
          <Icon name={copied ? 'check' : 'copy'} size="small" />
        </Link>
      </Tooltip>
      <CopiedNote copied={copied} />
    </>
  );
}

/** For hosts who meet by telephone: all that others dial and enter, at once. */
export function AudioDashboardMeetingDetails() {
  // The names on the left follow the order of the calls below, so change both together. The
  // default covers a missing name, as the welcome text needs a value; a missing number or access
  // code leaves its row without one.
  const [name = '', number, accessCode, pin] = useStore(Account, () => [
    Account.getPersonName(),
    Account.getPrimaryDialInNumberNumber(),
    Account.getAccessCode(),
    Account.getPersonModeratorPin(),
  ]);
  // Goes into the query of the accounts link, so that the page it opens knows which company is
  // meant.
  const company = useStore(Organization, () => Organization.get('id'));
  // Has a line of its own so that the hook runs in each render. Behind the && of the next
  // condition it would be skipped for hosts who aren't administrators, and React needs the same
  // hooks every time.
  const hasCodes = useStore(Features, () => Features.enabled('FEATURE_FLAG_MULTIPLE_ACCESS_CODES'));
  // the list of a company's hosts is its administrators'
  const hasHosts = useStore(Account, Account.isAdmin) && hasCodes;
  // With a PIN there are two codes to tell apart: the access code is then described as the
  // participants', and a row for the moderator follows. Without one, a single code gets the
  // general description.
  return (
    <section className="audio-dashboard">
      <header className="line line--wrap">
        <h1 className="title fs-exclude">
          <Text id="dashboard.meeting_details.welcome" values={{ name }} />
        </h1>
        {hasHosts && (
          <Link
            className={buttonClasses({ look: 'tertiary' })}
            to={`/admin/company/users?company=${company}`}
          >
            <Text id="dashboard.meeting_details.actions.accounts" />
          </Link>
        )}
      </header>
      <dl>
        <Line icon="phone" label="dashboard.meeting_details.dialin-info.dial-in">
          {number}
        </Line>
        <Line icon="key" label="dashboard.meeting_details.dialin-info.access-code">
          {accessCode}
          <InfoTip
            text={
              pin ? 'how_to_join.participant_access_code_description' : 'how_to_join.access_code_description'
            }
          />
        </Line>
        {pin && (
          <Line icon="user-star" label="dashboard.meeting_details.dialin-info.moderator-pin">
            {pin}
            <InfoTip text="how_to_join.moderator_access_code_description" />
          </Line>
        )}
        <Line icon="link" label="dashboard.meeting_details.dialin-info.meeting-room">
          <RoomAddress />
        </Line>
      </dl>
      <p className="line line--wrap">
        <CopyDetailsButton />
        <Button look="tertiary" icon="phone" onClick={showDialInNumbersModal}>
          <Text id="conference_details.body.dial_in_numbers" />
        </Button>
        <Button look="tertiary" icon="keyboard" onClick={showConferenceControlsModal}>
          <Text id="conference_details.body.conference_controls" />
        </Button>
      </p>
    </section>
  );
}

/*
 * Greets the host with picture and name, and offers the room's address for copying and its details
 * in a dialog. What it shows comes from the Account store, so it follows changes there. The studio
 * flag changes the wording here and is handed on to RoomDetailsModal; the link itself is the same
 * in both cases. Picture and greeting are each wrapped in a UiMapElement with its own id.
 */
import { Paths } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Account } from '@/session/account';
import { Avatar } from '@/ui/avatar/Avatar';
import { CopiedNote, useCopy } from '@/ui/copy';
import { Hello } from '@/ui/frames/Hello';
import { UI_MAP_IDS, UiMapElement } from '@/ui/hideable';
import { Icon } from '@/ui/icon/Icon';
import { Link } from '@/ui/link/Link';
import { late } from '@/ui/loading/late';
import { ModalActions } from '@/ui/modal';
import { Text, useMessage } from '@/ui/text';
import { Tooltip } from '@/ui/tooltip/Tooltip';

/**
 * Fetched by a dynamic import, which keeps the dialog's code out of what the home page has to load
 * first.
 */
const RoomDetailsModal = late(async () => (await import('./RoomDetailsModal')).RoomDetailsModal);

/** Copies the address of the host's own room. */
function MeetingLink() {
  // One flag drives every sign of success: while it is set, the tooltip is off, the confirmation
  // text appears, the icon turns from copy to check, and CopiedNote is told as well.
  const [copied, copy] = useCopy();
  // This short form is for display. The click copies Account.getURL() instead, read at that moment
  // and not at render, so the text on screen and the clipboard can differ.
  const shortUrl = useStore(Account, Account.getShortURL);
  return (
    <>
      <Tooltip
        text="dashboard.meeting_details.copy_url.tooltip"
        placement="bottom"
        ariaHidden
        disabled={copied}
      >
        <Link className="fs-exclude" onClick={() => void copy(Account.getURL())}>
          <span className="own-link">
            <span>
              <span className="on-desk">{shortUrl}</span>
              <span className="on-phone">
                <Text id="dashboard.meeting_details.copy_url" />
              </span>
              <span className="unseen">
                <Text id="dashboard.meeting_details.copy_url.tooltip" />
              </span>
            </span>
            {copied && (
              <span>
                <Text id="dashboard.meeting_details.copy_url.confirm" />
              </span>
            )}
          </span>
          <Icon name={copied ? 'check' : 'copy'} size="small" />
        </Link>
      </Tooltip>
      <CopiedNote copied={copied} />
    </>
  );
}

/** Who is here, and how others reach their meeting room. */
export function AccountDetails({ isPormielStudio = false }: { isPormielStudio?: boolean }) {
  const say = useMessage();
  // The empty default keeps the name a string for both Avatar and the greeting when the account
  // has none; the avatar may stay undefined.
  const [name = '', avatar] = useStore(Account, () => [Account.getPersonName(), Account.getAvatar()]);
  return (
    <Hello
      label={say('aria-label.account.details')}
      picture={
        <UiMapElement id={UI_MAP_IDS.DASHBOARD_AVATAR}>
          <Link
            to={`${Paths.SETTINGS}/picture`}
            aria-label={say('dashboard.meeting_details.actions.update_avatar')}
          >
            <Avatar size="portrait" name={name} src={avatar} editable />
          </Link>
        </UiMapElement>
      }
      title={
        <UiMapElement id={UI_MAP_IDS.DASHBOARD_GREETING}>
          <span id="user_meeting_room" className="fs-exclude">
            <Text
              id={isPormielStudio ? 'dashboard.studio_details.studio' : 'dashboard.meeting_details.welcome'}
              values={{ name }}
            />
          </span>
        </UiMapElement>
      }
    >
      <MeetingLink />
      <Link onClick={() => ModalActions.show(<RoomDetailsModal isPormielStudio={isPormielStudio} />)}>
        <Text
          id={
            isPormielStudio
              ? 'dashboard.studio_details.view_details'
              : 'dashboard.audio_conferencing_details.view_details'
          }
        />
        <Icon name="chevron-right" size="small" />
      </Link>
    </Hello>
  );
}

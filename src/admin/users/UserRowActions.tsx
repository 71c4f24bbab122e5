/*
 * Offers the actions for one row of the hosts' table: edit, call history, welcome e-mail, signing
 * in as the host, and deletion. The permitted ones are gathered in a single list, which is drawn
 * as icon buttons on a wide layout and as a menu on a narrow one. Outcomes leave through the
 * callbacks: `onNotice` carries a text to show, and `onDeleted` goes on to the deletion dialog.
 * Two ids are in play: requests about the host take the credentials id, while sign-in and history
 * take the account's `id`.
 */
import type { To } from 'react-router';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { RequestHelper } from '@/core/requests';
import type { MessageId } from '@/locales';
import { Account } from '@/session/account';
import { SessionAPI } from '@/session/session';
import { Site } from '@/session/site';
import { IconButton } from '@/ui/button/IconButton';
import { Icon, type IconName } from '@/ui/icon/Icon';
import { useWideLayout } from '@/ui/layout/useWideLayout';
import { Menu, MenuItem } from '@/ui/menu';
import { ModalActions } from '@/ui/modal';
import { PopoverAnchor } from '@/ui/popover';
import { useMessage } from '@/ui/text';
import { AdminUrls } from '../AdminUrls';
import { DeleteUserModal } from './DeleteUserModal';
import { type OrganizationUser, UserActions } from './data';

type Props = {
  organizationId: number;
  user: OrganizationUser;
  editAddress: To;
  onNotice: (type: 'success' | 'error', text: string) => void;
  onDeleted: () => void;
};

/** The reseller's people where their site lets them, a company's where its features do; nobody from within another account. */
const maySignInAs = () =>
  !Account.isAdminLogin() &&
  (Account.isResellerAdmin()
    ? Site.isResellerAdminLoginAsUserEnabled()
    : Features.enabled('FEATURE_FLAG_COMPANY_ADMIN_LOGIN_AS_USER'));

/** What can be done with one host of the list. */
export function UserRowActions({ organizationId, user, editAddress, onNotice, onDeleted }: Props) {
  const say = useMessage();
  const hasCodes = useStore(Features, () => Features.enabled('FEATURE_FLAG_MULTIPLE_ACCESS_CODES'));
  // Nobody gets to delete themselves or to sign in as themselves from their own row.
  const isOwn = useStore(Account, () => Account.get('id') === user.id);
  // The rule reads Site as well as Features. The value is dropped here; the call is there so that
  // a change in Site renders the row again, and the next line does the same for Features and keeps
  // the value.
  useStore(Site, maySignInAs);
  const canEnter = useStore(Features, maySignInAs) && !isOwn;
  const isWide = useWideLayout();
  const { account_credentials_id: credentials, email } = user;
  // Deleted hosts get no actions. The return stands after the hooks because React needs the same
  // hooks in the same order on each render.
  if (credentials === null) return null;

  async function invite() {
    // Null was ruled out above, but TypeScript doesn't carry that into a function declaration, so
    // `?? 0` is there for the type alone.
    const { error } = await UserActions.resendWelcomeInvitation(organizationId, credentials ?? 0);
    if (error) onNotice('error', say('users.resend_welcome.email.error_message', { email }));
    else onNotice('success', say('users.resend_welcome.email.succcesful_message', { email }));
  }
  async function enter() {
    // Only a failure is told here: with its own message if it has one, else with a general text.
    const { error } = await SessionAPI.signInAs(user.id);
    if (error)
      onNotice(
        'error',
        typeof error === 'object' && 'message' in error ? error.message : say('errors.generic_error'),
      );
  }
  const go = (to: To) => () => void RequestHelper.navigate(to);
  const remove = () =>
    void ModalActions.show(
      <DeleteUserModal
        organizationId={organizationId}
        userId={credentials}
        name={user.name}
        onDeleted={onDeleted}
      />,
    );
  const history = AdminUrls.buildCompanyUrl('/reports/meeting-summaries', { account_id: user.id });
  // An action that isn't permitted leaves `false` in its place, and the filter takes it out. On
  // one's own row with access codes on, only edit and call history remain. The message id also
  // serves as React key, so it must not occur twice.
  const actions = (
    [
      ['edit', 'user.table.edit.tooltip', go(editAddress)],
      ['clock', 'user.table.call_history.tooltip', go(history)],
      !hasCodes && ['envelope-o', 'user.table.resend_welcome_email.tooltip', () => void invite()],
      canEnter && ['sign-in', 'user.table.login_as_user.tooltip', () => void enter()],
      !isOwn && ['trash', 'user.table.delete.tooltip', remove],
    ] satisfies (false | readonly [IconName, MessageId, () => void])[]
  ).filter((action) => action !== false);
  // Stays false without access codes, and then neither layout renders the link to the meeting
  // room.
  const room = hasCodes && `/organization_accounts/enter_host_meeting_room/${credentials}`;

  // The menu can't show a live meeting by a dimmed icon as the wide layout does. It marks deletion
  // as dangerous by looking for the icon `trash`, so a new icon there needs a change here.
  if (!isWide)
    return (
      <PopoverAnchor>
        <IconButton icon="ellipsis-h" label={say('aria-label.popover.open_menu')} />
        <Menu aria-label={user.name}>
          {room && (
            <MenuItem icon="laptop" href={room} target="_blank">
              {say('user.table.active.tooltip')}
            </MenuItem>
          )}
          {actions.map(([icon, label, act]) => (
            <MenuItem key={label} icon={icon} danger={icon === 'trash'} onAction={act}>
              {say(label)}
            </MenuItem>
          ))}
        </Menu>
      </PopoverAnchor>
    );
  return (
    <span className="table__do">
      {room && (
        <a
          className="button button--icon button--small"
          href={room}
          target="_blank"
          rel="noreferrer"
          title={say('user.table.active.tooltip')}
          aria-label={`${say('user.table.active.tooltip')}: ${user.name}`}
        >
          <Icon name="laptop" size="small" className={user.active_calls ? undefined : 'quiet'} />
        </a>
      )}
      {actions.map(([icon, label, act]) => (
        <IconButton key={label} size="small" icon={icon} label={say(label)} onClick={act} />
      ))}
    </span>
  );
}

import type { To } from 'react-router';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { RequestHelper } from '@/core/requests';
import { Account } from '@/session/account';
import { SessionAPI } from '@/session/session';
import { Site } from '@/session/site';
import { IconButton } from '@/ui/button/IconButton';
import { Icon } from '@/ui/icon/Icon';
import { ModalActions } from '@/ui/modal';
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
  const isOwn = useStore(Account, () => Account.get('id') === user.id);
  useStore(Site, maySignInAs);
  const canEnter = useStore(Features, maySignInAs) && !isOwn;
  const { account_credentials_id: credentials, email } = user;
  if (credentials === null) return null;

  async function invite() {
    const { error } = await UserActions.resendWelcomeInvitation(organizationId, credentials ?? 0);
    if (error) onNotice('error', say('users.resend_welcome.email.error_message', { email }));
    else onNotice('success', say('users.resend_welcome.email.succcesful_message', { email }));
  }
  async function enter() {
    const { error } = await SessionAPI.signInAs(user.id);
    if (error)
      onNotice(
        'error',
        typeof error === 'object' && 'message' in error ? error.message : say('errors.generic_error'),
      );
  }
  const history = AdminUrls.buildCompanyUrl('/reports/meeting-summaries', { account_id: user.id });
  return (
    <span className="table__do">
      {hasCodes && (
        <a
          className="button button--icon button--small"
          href={`/organization_accounts/enter_host_meeting_room/${credentials}`}
          target="_blank"
          rel="noreferrer"
          title={say('user.table.active.tooltip')}
          aria-label={`${say('user.table.active.tooltip')}: ${user.name}`}
        >
          <Icon name="laptop" size="small" className={user.active_calls ? undefined : 'quiet'} />
        </a>
      )}
      <IconButton
        size="small"
        icon="edit"
        label={say('user.table.edit.tooltip')}
        onClick={() => RequestHelper.navigate(editAddress)}
      />
      <IconButton
        size="small"
        icon="clock"
        label={say('user.table.call_history.tooltip')}
        onClick={() => RequestHelper.navigate(history)}
      />
      {!hasCodes && (
        <IconButton
          size="small"
          icon="envelope-o"
          label={say('user.table.resend_welcome_email.tooltip')}
          onClick={() => void invite()}
        />
      )}
      {canEnter && (
        <IconButton
          size="small"
          icon="sign-in"
          label={say('user.table.login_as_user.tooltip')}
          onClick={() => void enter()}
        />
      )}
      {!isOwn && (
        <IconButton
          size="small"
          icon="trash"
          label={say('user.table.delete.tooltip')}
          onClick={() =>
            ModalActions.show(
              <DeleteUserModal
                organizationId={organizationId}
                userId={credentials}
                name={user.name}
                onDeleted={onDeleted}
              />,
            )
          }
        />
      )}
    </span>
  );
}

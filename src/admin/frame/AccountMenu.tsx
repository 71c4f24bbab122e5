/*
 * Draws the button with the signed-in person's name and role, and the menu that opens from it. Two
 * facts shape the menu: being a reseller admin picks the support address and its wording, and
 * being in a child domain decides how one leaves. In a child domain the dashboard entry is gone,
 * and the last entry returns to the parent instead of signing out.
 */
import { useStore } from '@/core/dispatcher';
import { Account, AccountActions } from '@/session/account';
import { SessionAPI } from '@/session/session';
import { Site } from '@/session/site';
import { Avatar } from '@/ui/avatar/Avatar';
import { classes } from '@/ui/classes';
import { useAccount } from '@/ui/contexts';
import { Menu, MenuItem } from '@/ui/menu';
import { getDashboardUrl } from '@/ui/navigation';
import { PopoverAnchor } from '@/ui/popover';
import { Text, useMessage } from '@/ui/text';

/** Who is signed in, with the ways out of the console. */
export function AccountMenu({ isCompanyOpen }: { isCompanyOpen: boolean }) {
  const say = useMessage();
  const { person, child_domain_admin: isInChildDomain } = useAccount();
  // The role is a message id, so it is put into words only where it is shown.
  const [isReseller, role] = useStore(Account, () => [Account.isResellerAdmin(), Account.getRoleName()]);
  // Which address is read hangs on isReseller; a site without that address gets no support entry.
  const support = useStore(Site, () =>
    Site.getInfo(isReseller ? 'reseller_support_url' : 'admin_support_url'),
  );
  // Empty while no person is known, so the avatar and the menu's label get a string in any case.
  const name = person?.name ?? '';
  // The entry for changing company needs both a reseller admin and an open company: with none open
  // there is none to change.
  return (
    <PopoverAnchor placement="top start">
      <button type="button" id="account_menu_toggle" className="side__account">
        <Avatar name={name} src={person?.picture_url} />
        <span className="person__name fs-exclude">
          <span className="strong">{name}</span>
          <span className={classes('small', isInChildDomain ? 'side__where--child' : 'quiet')}>
            <Text id={role} />
          </span>
        </span>
      </button>
      <Menu aria-label={name}>
        <MenuItem id="account_menu_email" disabled textValue={person?.email ?? ''}>
          <span className="fs-exclude">{person?.email}</span>
        </MenuItem>
        {isReseller && isCompanyOpen && (
          <MenuItem id="change_company_link" icon="building" href="/admin/companies">
            {say('account_menu.change_company')}
          </MenuItem>
        )}
        {support && (
          <MenuItem
            id={isReseller ? 'reseller_support_link' : 'admin_support_link'}
            icon="support"
            href={support}
            target="_blank"
          >
            {say(isReseller ? 'account_menu.reseller_support' : 'account_menu.admin_support')}
          </MenuItem>
        )}
        {!isInChildDomain && (
          <MenuItem id="dashboard_link" icon="grid" href={getDashboardUrl()}>
            {say('account_menu.go_to_dashboard')}
          </MenuItem>
        )}
        <MenuItem
          id="sign_out_link"
          icon="sign-out"
          onAction={isInChildDomain ? SessionAPI.leaveChildDomain : () => void AccountActions.signOut()}
        >
          {say(isInChildDomain ? 'account_menu.return_to_parent' : 'account_menu.sign_out')}
        </MenuItem>
      </Menu>
    </PopoverAnchor>
  );
}

/*
 * Lays out the side of the console from top to bottom: logo, the way out of the company or a
 * heading, the menu of places, and the account menu. The account's role and whether a company is
 * open choose the link and the wording; places and addressOf are only handed on to ConsoleMenu.
 * With a company open, a reseller admin gets its name as a link to the list of companies, while
 * others get the way back to the dashboard.
 */
import type { ReactNode } from 'react';
import type { To } from 'react-router';
import { Paths } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Account } from '@/session/account';
import { BrandLogo } from '@/ui/brand/BrandLogo';
import { classes } from '@/ui/classes';
import { useAccount } from '@/ui/contexts';
import { SkipLink } from '@/ui/frames/SkipLink';
import { Icon } from '@/ui/icon/Icon';
import { Link } from '@/ui/link/Link';
import { getDashboardUrl } from '@/ui/navigation';
import { Text, useMessage } from '@/ui/text';
import { Tooltip } from '@/ui/tooltip/Tooltip';
import { AccountMenu } from './AccountMenu';
import { ConsoleMenu } from './ConsoleMenu';
import type { ConsolePlaces } from './ConsolePlace';

type Props = {
  places: ConsolePlaces;
  addressOf: (path: string) => To;
  /** The name of the company that is open. */
  company?: ReactNode;
  /**
   * Kept apart from the name above, which may be absent while a company is open.
   */
  isCompanyOpen: boolean;
  /** The menu is the page. */
  isPage: boolean;
};

/** Where in the console one is, what else there is, and who is signed in. */
export function ConsoleSidebar({ places, addressOf, company, isCompanyOpen, isPage }: Props) {
  const say = useMessage();
  // Also switches the tooltip off for others: it speaks of changing company, and their link goes
  // to the dashboard.
  const isReseller = useStore(Account, Account.isResellerAdmin);
  const { child_domain_admin: isInChildDomain } = useAccount();
  // Shared by the link and the plain heading, so a child domain is marked in either case.
  const where = classes('side__where', isInChildDomain && 'side__where--child');
  return (
    <aside
      className={classes('side', isPage && 'side--page')}
      aria-label={say(
        isReseller ? 'aria-label.admin.sidebar.reseller_admin' : 'aria-label.admin.sidebar.company_admin',
      )}
    >
      {!isPage && <SkipLink />}
      <BrandLogo href={isInChildDomain ? Paths.ADMIN : Paths.DASHBOARD} />
      {isCompanyOpen ? (
        <Tooltip text="sidebar.change_company" disabled={!isReseller} displayStyle="block">
          <Link
            id="change_company_link"
            className={where}
            to={isReseller ? '/admin/companies' : getDashboardUrl()}
          >
            <Icon name="arrow-alt-left" size="small" />
            {isReseller ? (
              <span className="side__name">{company}</span>
            ) : (
              <Text id="sidebar.back_to_dashboard" />
            )}
          </Link>
        </Tooltip>
      ) : (
        <p className={where}>
          <Text
            id={isInChildDomain ? 'sidebar.reseller_admin.child_domain_admin' : 'sidebar.reseller_admin'}
          />
        </p>
      )}
      <ConsoleMenu
        label={say(isCompanyOpen ? 'sidebar.general' : 'sidebar.reseller_admin')}
        places={places}
        addressOf={addressOf}
      />
      <AccountMenu isCompanyOpen={isCompanyOpen} />
    </aside>
  );
}

/*
 * Draws the account button at the end of the header, the menu it opens and the hint for new
 * administrators. Both open states live in DashboardStore rather than here, so other code can
 * change them: a click on a place in DashboardNav closes the menu, and useIntroduction brings up
 * the hint. The props pass through to DashboardMenu untouched.
 */
import { useStore } from '@/core/dispatcher';
import { Button } from '@/ui/button/Button';
import { useAccount } from '@/ui/contexts';
import { Icon } from '@/ui/icon/Icon';
import { Popover, PopoverAnchor, PopoverBody, PopoverFooter } from '@/ui/popover';
import { Text, useMessage } from '@/ui/text';
import { DashboardActions, DashboardStore } from '../../session/dashboard';
import { DashboardMenu } from '../menu/DashboardMenu';

type Props = { isGuest: boolean; isAdmin: boolean; isNewDashboard: boolean };

/** Who is signed in; opens the menu. New administrators are told here where their console is. */
export function AccountMenuAnchor(menu: Props) {
  const { person } = useAccount();
  const say = useMessage();
  const [isOpen, hasHint] = useStore(DashboardStore, () => [
    DashboardStore.isMenuOpen(),
    DashboardStore.isAdminHintVisible(),
  ]);
  const guest = say('conference_details.instructions.guest');
  // The phone and desk variants are both rendered, and class names tell them apart. For a person
  // named "Ada Lovelace" the phone variant reads "Ada", the desk variant the email; without a
  // person both fall back to the guest label.
  const who = (
    <>
      <Icon name="user-circle" className="on-phone" />
      <span className="on-phone fs-exclude">{person?.name.split(' ')[0] ?? guest}</span>
      <span className="on-desk fs-exclude">{person?.email ?? guest}</span>
    </>
  );
  return (
    <>
      <PopoverAnchor open={isOpen} onOpenChange={DashboardActions.toggleMenu} placement="bottom end">
        <button type="button" className="account" title={say('aria-label.popover.open_menu')}>
          {who}
          <Icon name="chevron-down" size="small" className="on-desk" />
        </button>
        <DashboardMenu {...menu} />
      </PopoverAnchor>
      <Popover
        open={hasHint}
        persist
        size="xsmall"
        aria-label={say('dashboard.navbar.menu.admin')}
        onClose={DashboardActions.hideAdminHint}
      >
        <PopoverBody>
          <Text id="set_up.tooltip.text" />
        </PopoverBody>
        <PopoverFooter>
          <Button size="small" onClick={DashboardActions.hideAdminHint}>
            <Text id="set_up.tooltip.button" />
          </Button>
        </PopoverFooter>
      </Popover>
    </>
  );
}

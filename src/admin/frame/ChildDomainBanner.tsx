import { SessionAPI } from '@/session/session';
import { NotificationBar } from '@/ui/bar/NotificationBar';
import { Text } from '@/ui/text';

/** Whoever looks after a brand below their own sees it on every page of the console. */
export const ChildDomainBanner = () => (
  <NotificationBar
    id="child_domain_banner"
    closable={false}
    message={<Text id="main.child_domain_admin.message" />}
    button={<Text id="main.child_domain_admin.button" />}
    onButtonClick={SessionAPI.leaveChildDomain}
  />
);

import { useLocation } from 'react-router';
import { Paths } from '@/core/constants';
import { SessionAPI } from '@/session/session';
import { Link } from '@/ui/link/Link';
import { Text } from '@/ui/text';
import './signed-in-as.css';

/** For whoever looks after a brand from the one above it: the ways back. The console has a bar of its own. */
export function ChildDomainBar() {
  const { pathname } = useLocation();
  if (/^\/(super-)?admin(\/|$)/.test(pathname)) return null;
  return (
    <div className="signed-in-as" role="status">
      <Text id="child_domain_admin.content" />
      <span className="signed-in-as__ways">
        <Link className="link" to={Paths.ADMIN}>
          <Text id="child_domain_admin.link.back_to_admin" />
        </Link>
        <Link onClick={SessionAPI.leaveChildDomain}>
          <Text id="child_domain_admin.link.back_to_parent" />
        </Link>
      </span>
    </div>
  );
}

import { Paths } from '@/core/constants';
import { Link } from '@/ui/link/Link';
import { Text } from '@/ui/text';

/** The way on from a page that has nothing to show. */
export function HomeLink() {
  return (
    <Link to={Paths.START} className="button button--primary">
      <Text id="error_page.start_page" />
    </Link>
  );
}

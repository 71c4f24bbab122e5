import { Paths } from '@/core/constants';
import { ErrorPage } from '@/ui/error/ErrorPage';
import { Link } from '@/ui/link/Link';
import { Text } from '@/ui/text';

/** Stands where a screen will be. Whoever builds it puts its import into the route's file. */
export function NotBuiltYet() {
  return (
    <ErrorPage
      heading="not_built_yet.heading"
      description="not_built_yet.description"
      buttons={
        <Link to={Paths.START} className="button button--primary">
          <Text id="error_page.start_page" />
        </Link>
      }
    />
  );
}

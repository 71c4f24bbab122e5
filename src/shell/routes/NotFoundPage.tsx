import { Paths } from '@/core/constants';
import { ErrorPage } from '@/ui/error/ErrorPage';
import { Link } from '@/ui/link/Link';
import { Text } from '@/ui/text';

export function NotFoundPage() {
  return (
    <ErrorPage
      heading="error_page.not_found.heading"
      description="error_page.not_found.description"
      buttons={
        <Link to={Paths.START} className="button button--primary">
          <Text id="error_page.start_page" />
        </Link>
      }
    />
  );
}

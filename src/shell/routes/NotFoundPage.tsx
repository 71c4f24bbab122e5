import { ErrorPage } from '@/ui/error/ErrorPage';
import { HomeLink } from './HomeLink';

export function NotFoundPage() {
  return (
    <ErrorPage
      heading="error_page.not_found.heading"
      description="error_page.not_found.description"
      buttons={<HomeLink />}
    />
  );
}

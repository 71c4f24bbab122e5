import { ErrorPage } from '@/ui/error/ErrorPage';
import { HomeLink } from './HomeLink';

/** Stands where a screen will be. Whoever builds it puts its import into the route's file. */
export function NotBuiltYet() {
  return (
    <ErrorPage
      heading="not_built_yet.heading"
      description="not_built_yet.description"
      buttons={<HomeLink />}
    />
  );
}

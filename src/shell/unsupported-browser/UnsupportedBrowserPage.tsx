import { ErrorPage } from '@/ui/error/ErrorPage';

export function UnsupportedBrowserPage(_: { isErrorBoundary?: boolean }) {
  return <ErrorPage heading="unsupported_browser.body.heading.no_app" />;
}

import { type ReactNode, useEffect } from 'react';
import { Paths } from '@/core/constants';
import { RequestHelper, settle } from '@/core/requests';
import { BrandLogo } from '@/ui/brand/BrandLogo';
import { FetchFailed } from '@/ui/error/FetchFailed';
import { NoScreen } from '@/ui/error/NoScreen';
import { Page } from '@/ui/frames/Page';
import { TopBar } from '@/ui/frames/TopBar';
import { Link } from '@/ui/link/Link';
import { ModalHost } from '@/ui/modal';
import { Text } from '@/ui/text';
import { isMissing } from '../useAsked';
import '../podcasts.css';

export const read = <T,>(path: string, params?: object) =>
  settle(() => RequestHelper.getJSON<T>(path, params));

export function useTitle(title: string | undefined): void {
  useEffect(() => {
    if (title) document.title = title;
  }, [title]);
}

/** The frame of pages that everybody may open. */
export function PublicPage({ children }: { children: ReactNode }) {
  return (
    <>
      <TopBar
        brand={<BrandLogo href="/" />}
        end={
          <Link to={Paths.BROWSE}>
            <Text id="explore_navbar.browse" />
          </Link>
        }
      />
      <Page kind="wide">{children}</Page>
      <ModalHost />
    </>
  );
}

/** Why there is nothing to see: it doesn't exist, or it didn't come. */
export const NotThere = ({
  phase,
  onRetry,
}: {
  phase: Parameters<typeof isMissing>[0];
  onRetry: () => void;
}) =>
  isMissing(phase) ? (
    <NoScreen
      heading="show_error_page.not_found.heading"
      description="show_error_page.not_found.description"
    />
  ) : (
    <PublicPage>
      <FetchFailed onRetry={onRetry} />
    </PublicPage>
  );

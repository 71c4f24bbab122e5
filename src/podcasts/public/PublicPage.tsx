/*
 * Holds what the public pages share: a typed GET, the frame around their content, and the screen
 * for content that didn't arrive. The frame reads the account and features from their stores, so
 * the top bar follows a change in either. Content passes through the rating gate, while the bar,
 * the foot and the modals stay outside it and remain usable whatever the gate shows.
 */
import type { ReactNode } from 'react';
import { useLocation } from 'react-router';
import { Paths } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { RequestHelper, settle } from '@/core/requests';
import type { MessageId } from '@/locales';
import { Account } from '@/session/account';
import { ShowRatingGate } from '@/summary/live';
import { BrandLogo } from '@/ui/brand/BrandLogo';
import { BrandPages } from '@/ui/brand/BrandPages';
import { useSite } from '@/ui/contexts';
import { FetchFailed } from '@/ui/error/FetchFailed';
import { NoSuchPage } from '@/ui/frames/NoSuchPage';
import { Page } from '@/ui/frames/Page';
import { TopBar } from '@/ui/frames/TopBar';
import { Link } from '@/ui/link/Link';
import { ModalHost } from '@/ui/modal';
import { signInPath } from '@/ui/navigation';
import { Text } from '@/ui/text';
import type { ShowRating } from '../data';
import { isMissing } from '../useAsked';
import '../podcasts.css';
import './public.css';

/**
 * T is the caller's word for the shape of the answer; nothing checks it at run time. The comma in
 * <T,> keeps TSX from reading the type parameter as a tag.
 */
export const read = <T,>(path: string, params?: object) =>
  settle(() => RequestHelper.getJSON<T>(path, params));

interface Props {
  /** The browser's tab says it. */
  title?: string;
  /** The rating of the show that the page is about: some are for adults only. */
  rating?: ShowRating;
  /** The show's host, who knows what is in it. */
  hostId?: number;
  children: ReactNode;
}

/** The frame of pages that everybody may open. */
export function PublicPage({ title, rating, hostId, children }: Props) {
  // Hosts get no rating passed to the gate for their own show, so it has nothing to hold them back
  // for.
  const isOwn = useStore(Account, () => Account.get('id') === hostId);
  // Guests are offered the sign-in link. Others get the link to their shows, but only with the
  // feature on; without it, nothing stands there.
  const isGuest = useStore(Account, () => Account.isGuest());
  const hasShows = useStore(Features, () => Features.enabled('FEATURE_FLAG_SHOWS_MANAGER'));
  const { pathname } = useLocation();
  const dateOfBirth = useStore(Account, () => Account.getPersonDateOfBirth());
  return (
    <>
      {title && <title>{title}</title>}
      <TopBar
        brand={<BrandLogo href="/" />}
        end={
          <>
            <Link to={Paths.BROWSE}>
              <Text id="explore_navbar.browse" />
            </Link>
            {isGuest ? (
              <Link to={signInPath(pathname)}>
                <Text id="dashboard.navbar.menu.sign_in" />
              </Link>
            ) : (
              hasShows && (
                <Link to={Paths.SHOWS}>
                  <Text id="show_manager.title" />
                </Link>
              )
            )}
          </>
        }
      />
      <ShowRatingGate rating={isOwn ? undefined : rating} dateOfBirth={dateOfBirth}>
        <Page kind="wide">{children}</Page>
      </ShowRatingGate>
      <PublicFoot />
      <ModalHost />
    </>
  );
}

/**
 * The default covers a site without a display name, which would otherwise print "undefined" after
 * the year.
 */
function PublicFoot() {
  const { display_name = '' } = useSite();
  return (
    <footer className="public-foot small">
      <ul className="links">
        <BrandPages />
        <li className="quiet">{`© ${new Date().getFullYear()} ${display_name}`}</li>
      </ul>
    </footer>
  );
}

type NotThereProps = {
  /**
   * Borrowed from isMissing, so that the two can't drift apart when the phases change.
   */
  phase: Parameters<typeof isMissing>[0];
  /** What doesn't exist. */
  heading?: MessageId;
  /**
   * Used only when the request failed for another reason than a missing thing; that case alone
   * gets a button to try again.
   */
  onRetry: () => void;
};

/** Why there is nothing to see: it doesn't exist, or it didn't come. */
export const NotThere = ({ phase, heading = 'show_error_page.not_found.heading', onRetry }: NotThereProps) =>
  isMissing(phase) ? (
    <NoSuchPage heading={heading} />
  ) : (
    <PublicPage>
      <FetchFailed onRetry={onRetry} />
    </PublicPage>
  );

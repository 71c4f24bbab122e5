/*
 * Holds three public pages, for a show, an episode and a profile, with the frame and helpers they
 * share. Each takes a key from the route, loads its record through useAsked, sets the tab's title
 * and then picks between loading, an explanation and the content. The components here have their
 * own narrow frame and their own FollowButton and WatchLink; the index beside this module exports
 * pages of the same names from other modules, so a change here doesn't reach those.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { Route, Routes, useParams } from 'react-router';
import { useStore } from '@/core/dispatcher';
import { RequestHelper, settle } from '@/core/requests';
import { Account } from '@/session/account';
import { Avatar } from '@/ui/avatar';
import { BrandLogo } from '@/ui/brand/BrandLogo';
import { Button, buttonClasses } from '@/ui/button/Button';
import { FetchFailed } from '@/ui/error/FetchFailed';
import { NoScreen } from '@/ui/error/NoScreen';
import { FormError } from '@/ui/form/FormError';
import { Page, PageHead } from '@/ui/frames/Page';
import { TopBar } from '@/ui/frames/TopBar';
import { ExternalLink } from '@/ui/link/ExternalLink';
import { Link } from '@/ui/link/Link';
import { Loading } from '@/ui/loading/Loading';
import { ModalHost } from '@/ui/modal';
import { Text } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { publicPath } from '../addresses';
import { type Episode, FollowingShowAPI, type Show } from '../data';
import { EpisodeEntry, EpisodeList } from '../episodes/ShowEpisodes';
import { Tiles } from '../manager/ShowManager';
import { Cover } from '../manager/ShowTile';
import { ShowReviews } from '../reviews/ShowReviews';
import { ShowShareButton } from '../show/ShareButton';
import { isMissing, useAsked } from '../useAsked';
import { webAddress } from './webAddress';
import '../podcasts.css';

/**
 * What the profile request is expected to return; the type isn't checked at run time. The picture,
 * email and website may be null, and each use below has to allow for that.
 */
interface Profile {
  readonly id: number;
  readonly public_username: string;
  readonly name: string;
  readonly picture_url: string | null;
  readonly public_email_address: string | null;
  readonly website: string | null;
  readonly about: string;
  readonly shows: readonly Show[];
}

/**
 * The trailing comma in <T,> is needed in TSX, where a bare <T> would be read as an element.
 */
const read = <T,>(path: string, params?: object) => settle(() => RequestHelper.getJSON<T>(path, params));

/**
 * Writes the title in an effect, so after rendering and again only when the title changes. An
 * undefined or empty title leaves the tab as it was, which is the case while a page is loading.
 * Nothing restores the former title on leaving.
 */
function useTitle(title: string | undefined): void {
  useEffect(() => {
    if (title) document.title = title;
  }, [title]);
}

/** The frame of pages that everybody may open. */
function PublicPage({ children }: { children: ReactNode }) {
  // ModalHost stands beside the page rather than inside it, so modals are hosted apart from the
  // content's layout.
  return (
    <>
      <TopBar brand={<BrandLogo href="/" />} />
      <Page kind="narrow">{children}</Page>
      <ModalHost />
    </>
  );
}

/** Why there is nothing to see: it doesn't exist, or it didn't come. */
const NotThere = ({ phase, onRetry }: { phase: Parameters<typeof isMissing>[0]; onRetry: () => void }) =>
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

/**
 * Offers to follow the show or to stop, to people who have a public username. The server is asked
 * for the followed shows by that name, and the show's id is looked up in the answer.
 */
function FollowButton({ show }: { show: Show }) {
  // Null stands for a guest. An account whose public username is empty is treated the same way
  // below.
  const username = useStore(Account, () => (Account.isGuest() ? null : Account.get('public_username')));
  // The username is part of the key, as in "12 oskar" or "12 null", so another account means
  // another question. Without a name an empty list is returned at once and no request is made.
  const { phase, again } = useAsked(`${show.id} ${username}`, async () =>
    username ? read<readonly Show[]>('/shows/following', { public_username: username }) : { data: [] },
  );
  const [isSaving, setSaving] = useState(false);
  // This comes after the hooks, since React needs them called in the same order on each render. A
  // failed request hides the button too, because it couldn't tell which way to switch.
  if (!username || phase.is !== 'ready') return null;
  const follows = phase.data.some(({ id }) => id === show.id);
  // Sends the opposite of the present state, then fetches the list again to learn the new one. A
  // failure is told in a toast and the button keeps its label.
  const change = async () => {
    setSaving(true);
    const { error } = await FollowingShowAPI.follow(show.slug, !follows);
    if (error === undefined) await again(true);
    else Toasts.error(<FormError error={error} />);
    // Reached after success and after a reported error alike, so the button can be used again in
    // both cases.
    setSaving(false);
  };
  return (
    <Button look={follows ? 'tertiary' : 'primary'} disabled={isSaving} onClick={() => void change()}>
      <Text id={follows ? 'follow_button.unfollow' : 'follow_button.follow'} />
    </Button>
  );
}

/**
 * Gives null for an episode without a watch path, so it can be handed to each upcoming episode as
 * its action.
 */
const WatchLink = ({ episode }: { episode: Episode }) =>
  episode.watch_path ? (
    <Link to={episode.watch_path} className={buttonClasses({ look: 'accent' })}>
      <Text id="content_item.watch_live" />
    </Link>
  ) : null;

/** A show as its listeners see it. */
export function PublicShowPage() {
  const { slug = '' } = useParams();
  // The slug is encoded since it comes decoded from the route: a slash in it would otherwise split
  // the request's path.
  const { phase, again } = useAsked(slug, () => read<Show>(`/shows/${encodeURIComponent(slug)}`));
  const show = phase.is === 'ready' ? phase.data : undefined;
  // Has to stand above the early returns, being a hook, and therefore takes a title that may not
  // be there yet.
  useTitle(show?.name);
  if (phase.is === 'loading') return <Loading />;
  // At this point the request has ended without a show. NotThere tells a missing one from a failed
  // request and offers a retry for the latter.
  if (!show) return <NotThere phase={phase} onRetry={() => void again()} />;
  // A changed review triggers a quiet refetch of the show, so figures that come with the show
  // don't stay behind the reviews.
  return (
    <PublicPage>
      <PageHead title={show.name}>
        <FollowButton show={show} />
        <ShowShareButton show={show} />
      </PageHead>
      <div className="show-head">
        <Cover image={show.image} />
        <div className="stack">
          {show.host_username ? (
            <Link to={`/user/${encodeURIComponent(show.host_username)}`}>{show.host_name}</Link>
          ) : (
            <span>{show.host_name}</span>
          )}
          <p>{show.description}</p>
        </div>
      </div>
      <div className="stack stack--wide">
        <EpisodeList
          upcoming
          show={show}
          type="live_event"
          heading={<Text id="show_page.upcoming_calls.heading" />}
          actions={(episode) => <WatchLink episode={episode} />}
        />
        <EpisodeList show={show} type="podcast" heading={<Text id="show_page.podcast.past_episodes" />} />
        <ShowReviews show={show} onChange={() => void again(true)} />
      </div>
    </PublicPage>
  );
}

/** One episode, to listen to. */
export function PublicEpisodePage() {
  const { id = '' } = useParams();
  const { phase, again } = useAsked(id, () => read<Episode>(`/episodes/${encodeURIComponent(id)}`));
  // Undefined both while loading and after a failure, so the two checks below must keep their
  // order to tell these apart.
  const episode = phase.is === 'ready' ? phase.data : undefined;
  useTitle(episode?.subject);
  if (phase.is === 'loading') return <Loading />;
  if (!episode) return <NotThere phase={phase} onRetry={() => void again()} />;
  // The entry for the episode is the same component that lists of episodes can use; the page adds
  // the watch link and the way to the show as its children.
  return (
    <PublicPage>
      <EpisodeEntry episode={episode}>
        <WatchLink episode={episode} />
        <Link to={publicPath(episode.show_slug)}>
          <Text id="show_page.header.view_public_page" />
        </Link>
      </EpisodeEntry>
    </PublicPage>
  );
}

/** Who somebody is, the shows that they host, and those that they follow. */
export function UserProfilePage() {
  const { name = '' } = useParams();
  const { phase, again } = useAsked(name, () => read<Profile>(`/user_profiles/${encodeURIComponent(name)}`));
  const profile = phase.is === 'ready' ? phase.data : undefined;
  useTitle(profile?.name);
  if (phase.is === 'loading') return <Loading />;
  // Does the work of NotThere by hand, because a missing person gets a heading of their own inside
  // the usual frame.
  if (!profile)
    return (
      <PublicPage>
        {isMissing(phase) ? (
          <PageHead title={<Text id="user_profile.not_found" />} />
        ) : (
          <FetchFailed onRetry={() => void again()} />
        )}
      </PublicPage>
    );
  const { public_email_address: email, about, picture_url } = profile;
  // Undefined for an empty website or one that isn't http or https, such as "data:text/html,x",
  // and then the link is left out.
  const website = webAddress(profile.website);
  // The name is encoded here because it goes into a path. The three links and the inner routes
  // have to agree on what follows it: nothing, "following" or "about".
  const base = `/user/${encodeURIComponent(profile.public_username)}`;
  return (
    <PublicPage>
      <div className="line">
        <Avatar name={profile.name} src={picture_url ?? undefined} />
      </div>
      <PageHead title={profile.name}>
        {email && (
          <ExternalLink href={`mailto:${email}`}>
            <Text id="user_profile.email" />
          </ExternalLink>
        )}
        {website && (
          <ExternalLink href={website} target="_blank">
            <Text id="user_profile.website" />
          </ExternalLink>
        )}
      </PageHead>
      <nav className="links">
        <Link to={base}>
          <Text id="user_profiles.header.shows" />
        </Link>
        <Link to={`${base}/following`}>
          <Text id="user_profiles.header.following" />
        </Link>
        <Link to={`${base}/about`}>
          <Text id="user_profiles.header.about" />
        </Link>
      </nav>
      <Routes>
        <Route index element={<Tiles shows={profile.shows} pathOf={publicPath} />} />
        <Route path="following" element={<Followed name={profile.public_username} />} />
        <Route path="about" element={<p>{about}</p>} />
      </Routes>
    </PublicPage>
  );
}

/**
 * Mounted by its route alone, so the followed shows are fetched when that address is opened. Its
 * own loading and failure stay below the profile's header.
 */
function Followed({ name }: { name: string }) {
  const { phase, again } = useAsked(name, () =>
    read<readonly Show[]>('/shows/following', { public_username: name }),
  );
  if (phase.is === 'loading') return <Loading />;
  if (phase.is === 'failed') return <FetchFailed onRetry={() => void again()} />;
  // Only the ready phase is left here, so the data is there, though the list may be empty.
  return <Tiles shows={phase.data} pathOf={publicPath} />;
}

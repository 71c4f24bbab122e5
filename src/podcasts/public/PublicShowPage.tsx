/*
 * Shows one podcast to its listeners: who hosts it, what is coming, what can be played, and the
 * reviews. The address gives the slug, and an answer with another slug redirects there, replacing
 * the history entry so that a step back doesn't land on the old link. The play button in the
 * header and the list of episodes work through state held here: the list reports its newest
 * episode and whether it plays, and the button sends back what should play. Quiet refreshes come
 * from useLiveNews and from changed reviews.
 */
import { useState } from 'react';
import { Navigate, useParams } from 'react-router';
import { useStore } from '@/core/dispatcher';
import { Account } from '@/session/account';
import { Avatar } from '@/ui/avatar';
import { Button, buttonClasses } from '@/ui/button/Button';
import { FormError } from '@/ui/form/FormError';
import { Icon } from '@/ui/icon/Icon';
import { Link } from '@/ui/link/Link';
import { Loading } from '@/ui/loading/Loading';
import { signInAndReturn } from '@/ui/navigation';
import { Text } from '@/ui/text';
import { Toasts } from '@/ui/toast';
import { episodePath, profilePath, publicPath } from '../addresses';
import type { Episode, Show } from '../data';
import { FollowingShowAPI } from '../data/FollowingShowAPI';
import { EpisodeList, type Played } from '../episodes/EpisodeList';
import { Cover } from '../manager/ShowTile';
import { ShowReviews } from '../reviews/ShowReviews';
import { RatingBadge } from '../show/RatingBadge';
import { ShowShareButton } from '../show/ShareButton';
import { useAsked } from '../useAsked';
import { NotThere, PublicPage, read } from './PublicPage';
import { useLiveNews } from './useLiveNews';

/**
 * Lets a listener follow or unfollow the show. Whether they follow it isn't part of the show
 * itself, so the button looks for the show's id in the list of followed shows.
 */
function FollowButton({ show }: { show: Show }) {
  const isGuest = useStore(Account, () => Account.isGuest());
  // The key holds both the show and the guest state, as in "12 true" and "12 false", so signing in
  // asks anew. Guests get an empty list without a request, which makes their button say follow.
  const { phase, again } = useAsked(`${show.id} ${isGuest}`, async () =>
    isGuest ? { data: [] } : read<readonly Show[]>('/shows/following'),
  );
  const [isSaving, setSaving] = useState(false);
  // While it is unknown whether they follow the show there is no button, since its label and its
  // action could be wrong.
  if (phase.is !== 'ready') return null;
  const follows = phase.data.some(({ id }) => id === show.id);
  const change = async () => {
    // A guest can't follow yet, so the click leads to signing in and nothing is saved.
    if (isGuest) return signInAndReturn();
    setSaving(true);
    const { error } = await FollowingShowAPI.follow(show.slug, !follows);
    // The label comes from the list, not from the click. Waiting for the fresh list before the
    // button is enabled again keeps a second click from acting on the old state.
    if (error === undefined) await again(true);
    else Toasts.error(<FormError error={error} />);
    return setSaving(false);
  };
  return (
    <Button size="large" look="tertiary" disabled={isSaving} onClick={() => void change()}>
      <Text id={follows ? 'follow_button.unfollow' : 'follow_button.follow'} />
    </Button>
  );
}

/**
 * Without a watch path it renders nothing, so callers needn't check for one.
 */
export const WatchLink = ({ episode }: { episode: Episode }) =>
  episode.watch_path ? (
    <Link to={episode.watch_path} className={buttonClasses({ look: 'accent', size: 'large' })}>
      <Icon name="streaming" />
      <Text id="content_item.watch_live" />
    </Link>
  ) : null;

/** A show as its listeners see it. */
export function PublicShowPage() {
  const { slug = '' } = useParams();
  const [newest, setNewest] = useState<Episode>();
  // Each click on the header's button stores a new object with the newest episode's id and the
  // opposite of isPlaying. The list of past episodes receives it and answers through setPlaying,
  // which is what changes the icon.
  const [played, setPlayed] = useState<Played>();
  const [isPlaying, setPlaying] = useState(false);
  const administers = useStore(Account, () => Account.isResellerAdmin());
  const { phase, again } = useAsked(slug, () => read<Show>(`/shows/${encodeURIComponent(slug)}`));
  const show = phase.is === 'ready' ? phase.data : undefined;
  // Only the next live event decides whether to look again, but the whole show is fetched. The
  // upcoming list receives that event as JSON text, so an answer with the same contents gives it
  // an equal value.
  useLiveNews(show?.next_live_event_episode, again);
  if (phase.is === 'loading') return <Loading />;
  if (!show) return <NotThere phase={phase} onRetry={() => void again()} />;
  // an old link: the show has another word now
  if (show.slug !== slug) return <Navigate replace to={publicPath(show.slug)} />;
  // When the next event can be watched, its link is the accented one and the play button steps
  // back to the tertiary look.
  const { host_name, host_username, host_picture_url, next_live_event_episode: next } = show;
  return (
    <PublicPage title={show.name} rating={show.rating} hostId={show.account_id}>
      <header className="marquee">
        <Cover show={show} />
        <p className="marquee__by">
          <Avatar size="small" name={host_name} src={host_picture_url} />
          {host_username ? <Link to={profilePath(host_username)}>{host_name}</Link> : host_name}
          <RatingBadge show={show} />
        </p>
        <div className="marquee__in">
          <h1 className="poster">{show.name}</h1>
          <p className="lead">{show.description}</p>
          <div className="marquee__do">
            {next && <WatchLink episode={next} />}
            {newest && (
              <Button
                size="large"
                look={next?.watch_path ? 'tertiary' : 'primary'}
                onClick={() => setPlayed({ id: newest.id, isOn: !isPlaying })}
              >
                <Icon name={isPlaying ? 'pause' : 'play'} />
                <Text id={isPlaying ? 'media_player.pause' : 'recordings.play'} />
                <span className="unseen">: {newest.subject}</span>
              </Button>
            )}
            <FollowButton show={show} />
            <ShowShareButton size="large" show={show} />
            {administers && (
              <Link
                to={`/admin/shows/${encodeURIComponent(show.slug)}/edit`}
                className={buttonClasses({ look: 'tertiary', size: 'large' })}
              >
                <Text id="show_manager.header.edit_podcast" />
              </Link>
            )}
          </div>
        </div>
      </header>
      <EpisodeList
        upcoming
        show={show}
        type="live_event"
        news={JSON.stringify(next)}
        heading={<Text id="show_page.upcoming_calls.heading" />}
      />
      <EpisodeList
        show={show}
        type="podcast"
        onNewest={setNewest}
        played={played}
        onPlaying={setPlaying}
        pathOf={({ id }) => episodePath(id)}
        empty={<p className="quiet">{<Text id="show_page.no_episodes" />}</p>}
      />
      <ShowReviews show={show} onChange={() => void again(true)} />
    </PublicPage>
  );
}

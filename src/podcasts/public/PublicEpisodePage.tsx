/*
 * Loads one episode by the id in the address and shows it with its player, a link back to its show
 * and, if it has a watch path, a link to the live stream. While a live event is near or running,
 * useLiveNews asks again quietly, and the fresh answer updates the links and the message that it
 * has ended.
 */
import { useParams } from 'react-router';
import { getTime } from '@/core/formats';
import { Link } from '@/ui/link/Link';
import { Loading } from '@/ui/loading/Loading';
import { Text } from '@/ui/text';
import { publicPath } from '../addresses';
import type { Episode } from '../data';
import { EpisodePlayer } from '../episodes/EpisodePlayer';
import { ShareButton } from '../show/ShareButton';
import { useAsked } from '../useAsked';
import { NotThere, PublicPage, read } from './PublicPage';
import { WatchLink } from './PublicShowPage';
import { isOver, useLiveNews } from './useLiveNews';

/** One episode, to listen to. */
export function PublicEpisodePage() {
  const { id = '' } = useParams();
  const { phase, again } = useAsked(id, () => read<Episode>(`/episodes/${encodeURIComponent(id)}`));
  // Stays undefined until the answer is there. useLiveNews accepts that and sets no timer, which
  // lets the hook run before the early returns, as React's rule of a fixed hook order demands.
  const episode = phase.is === 'ready' ? phase.data : undefined;
  useLiveNews(episode, again);
  // Loading has to be ruled out first: the next check would take a missing episode for a failure.
  if (phase.is === 'loading') return <Loading />;
  if (!episode)
    return <NotThere phase={phase} heading="show_error_page.no_episode" onRetry={() => void again()} />;
  // A rating or host that is empty is left out of the props below altogether, not passed as
  // undefined.
  const { subject, agenda, start_time, show_slug, show_name, show_rating, host_id } = episode;
  return (
    <PublicPage
      title={subject}
      {...(show_rating && { rating: show_rating })}
      {...(host_id && { hostId: host_id })}
    >
      <article className="one-episode">
        <p className="crumbs">
          <Link to={publicPath(show_slug)}>{show_name}</Link>
          <time dateTime={start_time}>{getTime(start_time, { timeZone: false, abbreviate: true })}</time>
        </p>
        <h1 className="display">{subject}</h1>
        {agenda && <p className="lead">{agenda}</p>}
        <EpisodePlayer episode={episode} />
        {isOver(episode) && (
          <p className="quiet">
            <Text id="live_stream.ended_message" />
          </p>
        )}
        <div className="marquee__do">
          <WatchLink episode={episode} />
          <ShareButton urlPath={`/episode/${episode.id}`} title={subject} />
        </div>
      </article>
    </PublicPage>
  );
}

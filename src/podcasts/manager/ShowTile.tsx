import { SHOW_PLACEHOLDER_IMAGE } from '@/core/constants';
import { RequestHelper } from '@/core/requests';
import { Link } from '@/ui/link/Link';
import { Text } from '@/ui/text';
import type { Show } from '../data';

export const Cover = ({ image }: { image: string | null }) => (
  <img
    className="show-tile__cover"
    src={RequestHelper.prefixApiUrl(image ?? SHOW_PLACEHOLDER_IMAGE)}
    alt=""
    loading="lazy"
  />
);

/** A show's cover and name, with what comes next. */
export function ShowTile({ show, to, note }: { show: Show; to: string; note?: 'unlisted' | 'following' }) {
  const next = show.next_episode;
  return (
    <Link to={to} className="show-tile">
      <Cover image={show.image} />
      <span className="strong">{show.name}</span>
      {show.rss_import_status === 'validated' ? (
        <span className="small quiet">
          <Text id="show_manager.processing" />
        </span>
      ) : next?.active ? (
        <span className="small strong show-tile__live">
          ● <Text id="content_item.active_episode" /> {next.subject}
        </span>
      ) : next ? (
        <span className="small quiet">
          <Text id="content_item.next_episode" /> {next.start_time_display}
        </span>
      ) : null}
      {note && (
        <span className="small quiet">
          <Text id={note === 'unlisted' ? 'show_manager.header.unlisted' : 'show_manager.header.following'} />
        </span>
      )}
    </Link>
  );
}

/*
 * Draws one show as a link with its cover, its name and at most one line about its state.
 * `ShowTile` hands the show to `Cover`, which draws the name in place of a missing image. Neither
 * keeps state: what appears follows from the props alone.
 */
import type { CSSProperties } from 'react';
import { DATE_TIME_ZONE_FORMAT } from '@/core/constants';
import { getTime } from '@/core/formats';
import { RequestHelper } from '@/core/requests';
import { AvatarHelpers } from '@/ui/avatar';
import { Badge } from '@/ui/badge/Badge';
import { Link } from '@/ui/link/Link';
import { Text } from '@/ui/text';
import type { Show } from '../data';

/** A show's picture; without one its name, large. */
export function Cover({ show: { name, image } }: { show: Pick<Show, 'name' | 'image'> }) {
  // An empty `image` counts as none, just like null. The `alt` stays empty because the tile prints
  // the name beside the cover.
  if (image) return <img className="cover" src={RequestHelper.prefixApiUrl(image)} alt="" loading="lazy" />;
  // Length of the longest word, at least 1 even for an empty name: "Small / Hours?" has words of
  // 5, 1 and 6 characters, which gives 6.
  const letters = Math.max(...name.split(/\s+/).map((word) => word.length), 1);
  const style = { '--hue': AvatarHelpers.getAvatarHue(name), '--letters': Math.min(letters, 16) };
  return (
    <span className="cover cover--name" style={style as CSSProperties} aria-hidden="true">
      <b>{name}</b>
    </span>
  );
}

/** A show's cover and name, with what comes next. */
export function ShowTile({ show, to, note }: { show: Show; to: string; note?: 'unlisted' | 'following' }) {
  // The first match wins: a validated import, an episode on air, a planned one, then `note`. A
  // show with a next episode therefore never displays its note.
  const next = show.next_episode;
  return (
    <Link to={to} className="show">
      <Cover show={show} />
      <b className="strong">{show.name}</b>
      {show.rss_import_status === 'validated' ? (
        <span className="small quiet">
          <Text id="show_manager.processing" />
        </span>
      ) : next?.active ? (
        <Badge kind="live">
          <Text id="content_item.active_episode" /> {next.subject}
        </Badge>
      ) : next ? (
        <span className="small quiet">
          <Text id="content_item.next_episode" /> {/* only the list of one's own shows has it ready */}
          {next.start_time_display ?? getTime(next.start_time, DATE_TIME_ZONE_FORMAT)}
        </span>
      ) : (
        note && (
          <span className="small quiet">
            <Text
              id={note === 'unlisted' ? 'show_manager.header.unlisted' : 'show_manager.header.following'}
            />
          </span>
        )
      )}
    </Link>
  );
}

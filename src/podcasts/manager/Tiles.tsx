/*
 * Lays out shows as a list of `ShowTile` links in the order given, while the caller decides
 * through `pathOf` where each one leads.
 */
import { classes } from '@/ui/classes';
import type { Show } from '../data';
import type { ListStyle } from './ListStyleSwitch';
import { ShowTile } from './ShowTile';

/** Shows beside each other, or one below the other. */
export function Tiles({
  shows,
  pathOf,
  style = 'grid',
  isSmall = false,
  note,
}: {
  shows: readonly Show[];
  pathOf: (slug: string) => string;
  style?: ListStyle;
  isSmall?: boolean;
  /**
   * Goes to every tile alike; when absent, the prop is left out instead of being passed as
   * undefined.
   */
  note?: 'unlisted' | 'following';
}) {
  return (
    <ul className={classes('shelf', isSmall && 'shelf--small', style === 'list' && 'shelf--list')}>
      {shows.map((show) => (
        <li key={show.id}>
          <ShowTile show={show} to={pathOf(show.slug)} {...(note && { note })} />
        </li>
      ))}
    </ul>
  );
}

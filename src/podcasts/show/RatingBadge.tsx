import { Text } from '@/ui/text';
import type { Show } from '../data';

/** For whom the show is, in words: nobody knows its letters. */
export const RatingBadge = ({ show }: { show: Show }) => (
  <span className="quiet">
    <Text id={`rating.description.${show.rating}`} />
  </span>
);

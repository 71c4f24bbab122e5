/*
 * Draws five stars, either as one labelled image or as five buttons. It keeps no state: a click
 * hands the star's number to the parent, which passes the new rating back.
 */
import { classes } from '@/ui/classes';
import { Icon } from '@/ui/icon/Icon';
import { useMessage } from '@/ui/text';
import './reviews.css';

type Props = {
  rating: number;
  readOnly?: boolean;
  onRatingClick?: (rating: number) => void;
  className?: string;
};

const STARS = [1, 2, 3, 4, 5];

/** Up to five stars: to read, or to choose. */
export function StarRating({ rating, readOnly = false, onRatingClick, className }: Props) {
  const say = useMessage();
  // Rounds to whole stars: 3.4 lights three, 3.5 lights four, and 0 lights none.
  const full = Math.round(rating);
  const sign = (star: number) => (
    <Icon
      key={star}
      name="star-empty"
      {...(readOnly && { size: 'small' })}
      {...(star <= full && { className: 'stars__on' })}
    />
  );
  if (readOnly)
    return (
      <span
        role="img"
        aria-label={say('rating.tooltip', { rating: full })}
        className={classes('stars', className)}
      >
        {STARS.map(sign)}
      </span>
    );
  // At a rating of 3 the first three stars are lit, but just the third is `aria-pressed`.
  // `type="button"` keeps a click from submitting a form around it.
  return (
    <span className={classes('stars', 'stars--rate', className)}>
      {STARS.map((star) => (
        <button
          key={star}
          type="button"
          className="stars__star"
          title={say('rating.tooltip', { rating: star })}
          aria-label={say('rating.tooltip', { rating: star })}
          aria-pressed={star === full}
          onClick={() => onRatingClick?.(star)}
        >
          {sign(star)}
        </button>
      ))}
    </span>
  );
}

/*
 * Draws five star buttons and marks the one that was chosen. It keeps the choice itself and tells
 * the caller at each press, even when the same star is pressed again.
 */
import { useState } from 'react';
import { classes } from '@/ui/classes';
import { useMessage } from '@/ui/text';
import './star-rating.css';

type Props = {
  /**
   * Only the choice to start with; a later change of this prop doesn't move the mark. The default
   * of 0 matches no star, so none is marked.
   */
  rating?: number;
  className?: string;
  readOnly?: boolean;
  onRatingClick?: (rating: number) => void;
};

/**
 * Literal numbers rather than number, so that ids such as call_feedback.3 can be checked as known
 * messages.
 */
export type Stars = 1 | 2 | 3 | 4 | 5;
const STARS: readonly Stars[] = [1, 2, 3, 4, 5];

/** One to five stars. */
export function StarRating({ rating = 0, className, readOnly = false, onRatingClick }: Props) {
  const say = useMessage();
  const [selected, select] = useState(rating);
  return (
    <div className={classes('rating', className, readOnly && 'rating--static')}>
      {STARS.map((stars) => (
        <button
          key={stars}
          type="button"
          className={classes('rating__option', stars === selected && 'active')}
          title={say(`call_feedback.${stars}`)}
          aria-label={say(`call_feedback.${stars}`)}
          aria-pressed={stars === selected}
          disabled={readOnly}
          onClick={() => {
            select(stars);
            onRatingClick?.(stars);
          }}
        >
          ★
        </button>
      ))}
    </div>
  );
}

/*
 * Draws tags as a list: matches of a search first, then the other tags up to `limit`, then a count
 * of those beyond it. Matches use up places in the limit, and tags with the same words are left
 * out so that none appears twice. Shuffling changes only the order of the tags already picked, not
 * which are picked.
 */
import { type CSSProperties, useMemo } from 'react';
import { classes } from '../classes';
import { Text } from '../text';
import './tags.css';

type Words<K extends string> = { readonly [key in K]?: string };
type Weighted = { readonly weight?: number | string };

type Props<K extends string, T extends Weighted & Words<K>> = {
  tags?: readonly T[] | null;
  /** The key of a tag's words. */
  labelType?: K;
  prefix?: string;
  limit?: number;
  hideMoreCount?: boolean;
  /** Words shown first, as matches of a search. Marks in them are dropped. */
  highlighted?: readonly string[];
  randomize?: boolean;
  onTagClick?: (tag: T) => void;
  /** Sized by weight; false shows all as large as body text. */
  style?: boolean;
  /** With `style`: from `minScale` to `maxScale` times the small text. */
  scale?: boolean;
  minScale?: number;
  maxScale?: number;
  className?: string;
};

/**
 * "<b>budget</b>" becomes "budget", which can then be compared with a tag's own words.
 */
const bare = (words: string) => words.replace(/<[^>]*>/g, '');

/** Words that something is about. */
export function TagsList<
  const K extends string = 'label',
  T extends Weighted & Words<K> = Weighted & Words<K>,
>({
  tags,
  labelType = 'label' as K,
  prefix = '#',
  limit,
  hideMoreCount = false,
  highlighted = [],
  randomize = false,
  onTagClick,
  style = true,
  scale = false,
  minScale = 1,
  maxScale = 2,
  className,
}: Props<K, T>) {
  // Shuffled once for each list, so that the words don't jump about when something else is redrawn.
  const order = useMemo(() => {
    // Each tag gets one random key and is sorted by it. The sort works on a new array, so the
    // caller's list keeps its order.
    const keyed = (tags ?? []).map((tag) => [Math.random(), tag] as const);
    return keyed.sort(([a], [b]) => a - b).map(([, tag]) => tag);
  }, [tags]);
  // Has to stay below `useMemo`, since React needs the same hooks on every render, with tags or
  // without.
  if (!tags?.length) return null;

  const matches = highlighted.slice(0, limit).map(bare);
  let shown = tags.slice(0, limit);
  if (matches.length) {
    shown = shown.filter((tag) => !matches.includes(tag[labelType] ?? ''));
    // With a limit of 2, one match "budget" and the tags budget, plan and team, the first two are
    // taken, budget is filtered out, and one place is left for plan.
    if (limit !== undefined) shown = shown.slice(0, limit - matches.length);
  }
  // Going through the shuffled list and keeping what was picked gives a random order of the same
  // tags.
  if (randomize) shown = order.filter((tag) => shown.includes(tag));
  // Counted from the whole list: 15 tags with a limit of 10 leave 5. With fewer tags than the
  // limit this is negative, and nothing is drawn for it.
  const more = limit === undefined || hideMoreCount ? 0 : tags.length - limit;

  return (
    <div className={classes('tags-list', className)}>
      <ul className="label-list">
        {matches.map((words) => (
          <li key={`match ${words}`} className="label-list__item">
            <mark>#{words}</mark>
          </li>
        ))}
        {shown.map((tag) => {
          const words = tag[labelType] ?? '';
          // Weights from 0 to 1 spread over `minScale` to `maxScale`: with 1 and 2, a weight of
          // 0.5 gives 1.5 × 0.8125 = 1.21875rem. A missing weight counts as 0, and one given as a
          // string is converted.
          const look = {
            className: classes('label-list__item tag', !style && 'label-list__item--large'),
            style:
              style && scale
                ? ({
                    '--tag-size': `${((maxScale - minScale) * Number(tag.weight ?? 0) + minScale) * 0.8125}rem`,
                  } as CSSProperties)
                : undefined,
          };
          return (
            <li key={words}>
              {onTagClick ? (
                <button type="button" {...look} onClick={() => onTagClick(tag)}>
                  {prefix}
                  {words}
                </button>
              ) : (
                <span {...look}>
                  {prefix}
                  {words}
                </span>
              )}
            </li>
          );
        })}
        {more > 0 && (
          <li className="label-list__item label-list__item--more">
            <Text id="more_suffix.compact" values={{ count: more }} />
          </li>
        )}
      </ul>
    </div>
  );
}

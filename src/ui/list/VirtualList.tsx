import { type ReactNode, useEffect, useRef } from 'react';
import { Virtuoso, type VirtuosoHandle } from 'react-virtuoso';
import { classes } from '../classes';
import './list.css';

type Props = {
  rowCount: number;
  rowRenderer: (row: { index: number }) => ReactNode;
  noRowsRenderer?: () => ReactNode;
  /** The row that is kept in view. */
  scrollToIndex?: number;
  role?: string;
  'aria-label'?: string;
  className?: string;
  /** Data that the rows depend on may be handed over under any name: the rows follow it. */
  [data: string]: unknown;
};

/** Frames that a list may need to reach a row. */
const MOST_TRIES = 20;

// biome-ignore lint/a11y/useSemanticElements: the library puts plain elements around the entries
const Entry = (props: object) => <div {...props} role="listitem" />;

/** A list that draws only the rows in view. It fills the height of its place. */
export function VirtualList({
  rowCount,
  rowRenderer,
  noRowsRenderer,
  scrollToIndex,
  role = 'list',
  className,
  'aria-label': label,
}: Props) {
  const list = useRef<VirtuosoHandle>(null);
  const scroller = useRef<HTMLElement>(null);
  const drawn = useRef({ startIndex: 0, endIndex: -1 });
  /** The animation frame of the search for a row that is under way. */
  const frame = useRef(0);
  useEffect(() => {
    // Who asks for a row takes the wish back at once: the way there goes on until another one is wanted.
    if (scrollToIndex === undefined || scrollToIndex < 0) return;
    cancelAnimationFrame(frame.current);
    let tries = MOST_TRIES;
    const isFirst = drawn.current.endIndex < 0;
    // Where a row lies that was never drawn is a guess, which gets better on the way there.
    const seek = () => {
      const { startIndex, endIndex } = drawn.current;
      if (scrollToIndex >= startIndex && scrollToIndex <= endIndex) {
        // The list itself can reach below the window: whoever goes on in it takes the page along.
        if (isFirst) list.current?.scrollIntoView({ index: scrollToIndex });
        else
          scroller.current
            ?.querySelector(`[data-index="${scrollToIndex}"]`)
            ?.scrollIntoView({ block: 'nearest' });
        return;
      }
      list.current?.scrollToIndex({ index: scrollToIndex, align: 'center' });
      if (tries-- > 0) frame.current = requestAnimationFrame(seek);
    };
    seek();
  }, [scrollToIndex]);
  useEffect(() => () => cancelAnimationFrame(frame.current), []);
  if (rowCount === 0) return noRowsRenderer?.() ?? null;
  return (
    <Virtuoso
      ref={list}
      className={classes('virtual-list', className)}
      // the library hides where the keyboard is
      style={{ outline: undefined }}
      role={role}
      aria-label={label}
      components={role === 'list' ? { Item: Entry } : {}}
      totalCount={rowCount}
      scrollerRef={(element) => {
        scroller.current = element as HTMLElement | null;
      }}
      rangeChanged={(range) => {
        drawn.current = range;
      }}
      itemContent={(index) => rowRenderer({ index })}
    />
  );
}

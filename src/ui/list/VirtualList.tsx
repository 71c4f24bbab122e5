import { type ReactNode, useEffect, useRef } from 'react';
import { Virtuoso, type VirtuosoHandle } from 'react-virtuoso';
import { classes } from '../classes';
import './list.css';

type Props = {
  rowCount: number;
  rowRenderer: (row: { index: number }) => ReactNode;
  noRowsRenderer?: () => ReactNode;
  /** Kept in view. */
  scrollToIndex?: number;
  role?: string;
  'aria-label'?: string;
  className?: string;
  /** Data that the rows depend on may be handed over under any name: the rows follow it. */
  [data: string]: unknown;
};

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
  useEffect(() => {
    if (scrollToIndex !== undefined && scrollToIndex >= 0)
      list.current?.scrollIntoView({ index: scrollToIndex });
  }, [scrollToIndex]);
  if (rowCount === 0) return noRowsRenderer?.() ?? null;
  return (
    <Virtuoso
      ref={list}
      className={classes('virtual-list', className)}
      role={role}
      aria-label={label}
      components={role === 'list' ? { Item: Entry } : {}}
      totalCount={rowCount}
      itemContent={(index) => rowRenderer({ index })}
    />
  );
}

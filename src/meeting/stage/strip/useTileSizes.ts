import { type RefObject, useLayoutEffect } from 'react';
import { ParticipantActions } from '@/meeting/state';
import { calcWidth } from '@/ui/layout/calcWidth';
import { MIN_TILE_WIDTH } from '../geometry/tileStyle';
import type { StageView } from '../layout/StageView';
import { dockTiles, fillWithTiles, pairTiles } from './TileSizer';

const PHONE_WIDTH = 640;
/** Small as they are there, one sees who speaks. */
const PHONE_ROW = 3;

/** A row beside nobody: as many as have room, one more or fewer at a time. */
function fitRow(list: HTMLElement, n: number): void {
  const onPhone = n < PHONE_ROW ? 'INCREMENT' : n > PHONE_ROW && 'DECREMENT';
  const change = list.clientWidth < PHONE_WIDTH ? onPhone : calcWidth(list.clientWidth, n * MIN_TILE_WIDTH);
  if (change === 'INCREMENT') setTimeout(ParticipantActions.incrementLastN);
  if (change === 'DECREMENT') setTimeout(ParticipantActions.decrementLastN);
}

const sizers = {
  gallery: fillWithTiles,
  pair: pairTiles,
  stacked: fillWithTiles,
  left: dockTiles,
  bottom: fitRow,
  corner: undefined,
};

/**
 * Keeps tiles as large as their list allows. The sizes go straight to the elements, before the browser paints them:
 * nothing is drawn anew.
 */
export function useTileSizes(list: RefObject<HTMLElement | null>, view: StageView, n: number): void {
  useLayoutEffect(() => {
    const element = list.current;
    const sizer = sizers[view];
    if (!element || !sizer) return undefined;
    const size = () => sizer(element, n);
    size();
    const observer = new ResizeObserver(size);
    // What is left beside the tiles is the list's padding: a room that grows leaves the content as wide as it was.
    observer.observe(element, { box: 'border-box' });
    return () => observer.disconnect();
  }, [list, view, n]);
}

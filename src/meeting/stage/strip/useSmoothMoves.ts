import { type RefObject, useLayoutEffect, useRef } from 'react';

/** As `--enter` of the tokens: where somebody has gone should be seen, and not be waited for. */
const MOVE: KeyframeAnimationOptions = { duration: 200, easing: 'cubic-bezier(0.2, 0.8, 0.2, 1)' };

type Place = Pick<DOMRect, 'x' | 'y' | 'width' | 'height'>;

const middle = ({ x, y, width, height }: Place) => [x + width / 2, y + height / 2] as const;

/**
 * Lets people glide to their new places when others come, go or take the stage. Only `order` sets it off: a window
 * that changes its size takes everybody along at once.
 */
export function useSmoothMoves(list: RefObject<HTMLElement | null>, order: string): void {
  const places = useRef(new WeakMap<Element, Place>());
  const last = useRef(order);
  useLayoutEffect(() => {
    const isMoved = last.current !== order;
    last.current = order;
    const isStill = matchMedia('(prefers-reduced-motion: reduce)').matches;
    for (const tile of list.current?.children ?? []) {
      const before = places.current.get(tile);
      const now = tile.getBoundingClientRect();
      places.current.set(tile, now);
      if (!before || !isMoved || isStill) continue;
      const [from, to] = [middle(before), middle(now)];
      const [x, y] = [from[0] - to[0], from[1] - to[1]];
      if (Math.abs(x) + Math.abs(y) > 1)
        tile.animate([{ translate: `${x}px ${y}px` }, { translate: '0' }], MOVE);
    }
  });
}

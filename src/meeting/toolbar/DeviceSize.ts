/*
 * Turns the width of a window into one of five classes and keeps the caller up to date as that
 * window is resized.
 */
import { useSyncExternalStore } from 'react';
import type { ValueOf } from '@/core/constants';
import { usePopout } from '@/ui/contexts';
import { roomIn } from '@/ui/layout/inLetters';

/** Classes of windows; the greater, the narrower. */
export const DeviceSize = { Larger: 0, Laptop: 1, Tablet: 2, Moblet: 3, Mobile: 4 } as const;
export type DeviceSize = ValueOf<typeof DeviceSize>;

/**
 * Must stay in ascending order, because the first limit above the width wins: 500 passes 480,
 * stops at 620 and gives Moblet.
 */
const LIMITS = [
  [480, DeviceSize.Mobile],
  [620, DeviceSize.Moblet],
  [760, DeviceSize.Tablet],
  [970, DeviceSize.Laptop],
] as const;

export const deviceSizeOf = (width: number): DeviceSize =>
  LIMITS.find(([limit]) => width < limit)?.[1] ?? DeviceSize.Larger;

/** How wide the window is in which the caller is drawn. */
export function useDeviceSize(): DeviceSize {
  const { child, isInPopout } = usePopout();
  // A popout has a width of its own, so measuring and listening both use this window.
  const view = (isInPopout && child) || window;
  return useSyncExternalStore(
    (changed) => {
      view.addEventListener('resize', changed);
      return () => view.removeEventListener('resize', changed);
    },
    () => deviceSizeOf(roomIn(view)),
  );
}

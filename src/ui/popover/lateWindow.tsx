import type { ComponentType, ReactNode } from 'react';
import { late } from '../loading/late';
import { useFetchSoon } from '../loading/useFetchSoon';
import { useAnchor } from './AnchorContext';

/**
 * What opens beside a trigger. Its code, much more than a page needs to be drawn, comes soon after the trigger; if
 * it didn't come then, it is asked for again whenever somebody opens the window.
 */
export function lateWindow<P extends { open?: boolean }>(
  load: () => Promise<ComponentType<P>>,
): ((props: P) => ReactNode) & { fetch(): Promise<unknown> } {
  const Content = late(load, { failed: null });
  // biome-ignore lint/correctness/noComponentHookFactories: once for each module, as with `late`
  function LateWindow(props: P): ReactNode {
    const anchor = useAnchor();
    const isOpen = (anchor?.isOpen ?? true) && (props.open ?? true);
    useFetchSoon(Content.fetch);
    return isOpen || Content.isHere() ? <Content {...props} /> : null;
  }
  return Object.assign(LateWindow, { fetch: Content.fetch });
}

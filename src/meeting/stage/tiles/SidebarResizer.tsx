/*
 * Lets the viewer drag or key the edge of the left sidebar. A drag runs through begin, move and
 * end, tied together by pointer capture; the width goes into a CSS variable on the app element and
 * the state of the drag into two classes there, so React draws nothing anew meanwhile. The
 * isCollapsing ref carries the last position's verdict from move to end, which hides the sidebar
 * if it is set.
 */
import { throttle } from 'es-toolkit';
import { type KeyboardEvent, type PointerEvent, useEffect, useMemo, useRef } from 'react';
import { SidebarActions } from '@/meeting/state';
import { useMessage } from '@/ui/text';
import { MIN_TILE_WIDTH } from '../geometry/tileStyle';

const COLLAPSE_WIDTH = MIN_TILE_WIDTH / 4;
const REPORT_MS = 50;
const STEP = 24;

const app = () => document.getElementById('app') ?? document.body;
/** The width stays for the page's life, as a share of the window. */
function setWidth(width: number): void {
  const most = window.innerWidth / 2;
  // The upper limit is applied last, so half the window wins even over MIN_TILE_WIDTH. In a window
  // of 1200 pixels a width of 900 becomes 600, thus 50vw; a share of 33.33 is cut to 33.3.
  const share = (100 * Math.min(most, Math.max(MIN_TILE_WIDTH, width))) / window.innerWidth;
  app().style.setProperty('--left-sidebar-width', `${Math.floor(10 * share) / 10}vw`);
}

/** The edge between the tiles and the stage: dragged it gives either more room, and to the window's edge all of it. */
export function SidebarResizer() {
  const say = useMessage();
  const handle = useRef<HTMLDivElement>(null);
  const isCollapsing = useRef(false);
  // One throttle has to serve all renders, or end and the cleanup would cancel another one than
  // move has filled.
  const resize = useMemo(() => throttle(setWidth, REPORT_MS, { edges: ['trailing'] }), []);
  const mark = (isDragging: boolean) => {
    app().classList.toggle('sidebar-resizing', isDragging);
    app().classList.toggle('sidebar-collapsed', isDragging && isCollapsing.current);
  };
  // biome-ignore lint/correctness/useExhaustiveDependencies: it ends with the handle
  useEffect(
    () => () => {
      resize.cancel();
      mark(false);
    },
    [],
  );

  // The parent's present width is where the arrow keys start from. Without a parent it is 0, which
  // setWidth raises again.
  const width = () => handle.current?.parentElement?.clientWidth ?? 0;
  const begin = (event: PointerEvent) => {
    if (event.button !== 0) return;
    event.preventDefault();
    event.currentTarget.setPointerCapture(event.pointerId);
    isCollapsing.current = false;
    mark(true);
  };
  const move = (event: PointerEvent) => {
    // Only begin captures the pointer, so mere hovering over the edge stops here.
    if (!event.currentTarget.hasPointerCapture(event.pointerId)) return;
    event.stopPropagation();
    isCollapsing.current = event.clientX < COLLAPSE_WIDTH;
    mark(true);
    // The pointer's distance from the window's left edge is taken as the width, which fits only a
    // sidebar that begins at that edge.
    resize(event.clientX);
  };
  // Runs when the capture is lost, so a release and a cancelled pointer both end here. A width
  // still waiting in the throttle is dropped first, and isCollapsing is read before it is reset.
  const end = () => {
    resize.cancel();
    if (isCollapsing.current) SidebarActions.hideLeftSidebar();
    isCollapsing.current = false;
    mark(false);
  };
  const press = ({ key }: KeyboardEvent) => {
    // Keys skip the throttle and never collapse the sidebar: from 300 pixels one press asks for
    // 276, and setWidth stops at its lower limit.
    if (key === 'ArrowLeft') setWidth(width() - STEP);
    if (key === 'ArrowRight') setWidth(width() + STEP);
  };
  return (
    // biome-ignore lint/a11y/useSemanticElements: a rule can't be moved
    <div
      ref={handle}
      className="tiles__resizer"
      role="separator"
      aria-orientation="vertical"
      aria-label={say('aria-label.participants')}
      aria-valuenow={50}
      tabIndex={0}
      onPointerDown={begin}
      onPointerMove={move}
      onLostPointerCapture={end}
      onKeyDown={press}
    />
  );
}

import { throttle } from 'es-toolkit';
import {
  type KeyboardEvent,
  type PointerEvent,
  useEffect,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import { SidebarActions } from '@/meeting/state';
import { useMessage } from '@/ui/text';
import { MIN_TILE_WIDTH } from '../geometry/tileStyle';

const COLLAPSE_WIDTH = MIN_TILE_WIDTH / 4;
const REPORT_MS = 50;
const STEP = 24;

const app = () => document.getElementById('app') ?? document.body;
const MOST_SHARE = 50;
/** What a press without a drag goes through, the narrowest after the widest. */
const SHARES = [25, 37, MOST_SHARE];
/** In percent of the window. */
const shareOf = (width: number) => Math.floor((1000 * width) / window.innerWidth) / 10;

/** The width stays for the page's life, as a share of the window, which it gives. */
function setWidth(width: number): number {
  const share = Math.min(MOST_SHARE, shareOf(Math.max(MIN_TILE_WIDTH, width)));
  app().style.setProperty('--left-sidebar-width', `${share}vw`);
  return share;
}

/** The edge between the tiles and the stage: dragged it gives either more room, and to the window's edge all of it. */
export function SidebarResizer() {
  const say = useMessage();
  const handle = useRef<HTMLDivElement>(null);
  const isCollapsing = useRef(false);
  /** Where the press began, until it becomes a drag. */
  const pressedAt = useRef<number>(undefined);
  const [share, setShare] = useState(0);
  const resize = useMemo(
    () => throttle((wanted: number) => setShare(setWidth(wanted)), REPORT_MS, { edges: ['trailing'] }),
    [],
  );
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

  const width = () => handle.current?.parentElement?.clientWidth ?? 0;
  // biome-ignore lint/correctness/useExhaustiveDependencies: it begins with what the column has
  useLayoutEffect(() => setShare(shareOf(width())), []);
  const begin = (event: PointerEvent) => {
    if (event.button !== 0) return;
    event.preventDefault();
    event.currentTarget.setPointerCapture(event.pointerId);
    isCollapsing.current = false;
    pressedAt.current = event.clientX;
    mark(true);
  };
  const move = (event: PointerEvent) => {
    if (!event.currentTarget.hasPointerCapture(event.pointerId)) return;
    event.stopPropagation();
    if (pressedAt.current !== undefined && Math.abs(event.clientX - pressedAt.current) < 3) return;
    pressedAt.current = undefined;
    isCollapsing.current = event.clientX < COLLAPSE_WIDTH;
    mark(true);
    resize(event.clientX);
  };
  const end = () => {
    if (isCollapsing.current) {
      resize.cancel();
      SidebarActions.hideLeftSidebar();
    } else if (pressedAt.current === undefined) resize.flush();
    else widen();
    isCollapsing.current = false;
    mark(false);
  };
  const widen = () => {
    const next = SHARES.find((one) => one > share + 1) ?? 0;
    setShare(setWidth((next * window.innerWidth) / 100));
  };
  const press = (event: KeyboardEvent) => {
    const way = { ArrowLeft: -1, ArrowRight: 1 }[event.key];
    if (!way) return;
    // nor does a document that is shown turn its pages
    event.preventDefault();
    setShare(setWidth(width() + way * STEP));
  };
  return (
    // biome-ignore lint/a11y/useSemanticElements: a rule can't be moved
    <div
      ref={handle}
      className="tiles__resizer"
      role="separator"
      aria-orientation="vertical"
      aria-label={say('aria-label.participants')}
      aria-valuenow={Math.round(share)}
      aria-valuemax={MOST_SHARE}
      tabIndex={0}
      onPointerDown={begin}
      onPointerMove={move}
      onLostPointerCapture={end}
      onKeyDown={press}
    />
  );
}

/*
 * Draws a strip of tabs and holds which one is current. The choice travels through `TabsContext`:
 * a `Tab` reads `current` from it and calls `select`, which stores the name and reports it to
 * `onChange`. Arrow keys focus and click another tab, so they take the same path as the mouse.
 * With `scroll`, the strip's position is measured as it moves or changes size, and that decides
 * which arrows are drawn.
 */
import {
  type HTMLAttributes,
  type KeyboardEvent,
  type ReactNode,
  useEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import { classes } from '../classes';
import { Icon } from '../icon/Icon';
import { TabsContext } from './TabsContext';
import './tabs.css';

type Props = Omit<HTMLAttributes<HTMLDivElement>, 'onChange'> & {
  /** The current tab; a new value replaces the choice made here. */
  initialTab?: string;
  /** Called on every press of a tab. */
  onChange?: (name: string) => void;
  /** A long strip that scrolls, with arrows while there is more. */
  scroll?: boolean;
  invert?: boolean;
  /** What stands at the strip's other end. */
  end?: ReactNode;
  /** `Tab` elements. */
  children?: ReactNode;
};

/** Where the strip stands: whether more lies before what is seen, and behind it. */
const measured = (list: HTMLElement) => ({
  isStart: list.scrollLeft <= 0,
  isEnd: list.scrollLeft >= list.scrollWidth - list.clientWidth - 1,
});

/** A strip of tabs. It tracks which is current; the screen draws what belongs to it. */
export function Tabs({
  initialTab,
  onChange,
  scroll = false,
  invert = false,
  end,
  className,
  children,
  'aria-label': label,
  ...rest
}: Props) {
  const [current, setCurrent] = useState(initialTab);
  const [given, setGiven] = useState(initialTab);
  // Comparing with the last value given, not with the current tab, keeps the user's choice: after
  // "b" was given and "c" pressed, another render with "b" leaves "c". Setting state while
  // rendering makes React start over at once, so the old tab isn't painted first.
  if (given !== initialTab) {
    setGiven(initialTab);
    setCurrent(initialTab);
  }
  // Held in a ref so that `select` calls the newest handler while the context changes only with
  // `current`. An inline `onChange` would otherwise redraw each tab on every render.
  const changed = useRef(onChange);
  changed.current = onChange;
  const context = useMemo(
    () => ({
      current,
      select: (name: string) => {
        // A tab with an empty name is reported but never becomes current.
        if (name) setCurrent(name);
        changed.current?.(name);
      },
    }),
    [current],
  );

  const list = useRef<HTMLDivElement>(null);
  // Both true until measured, so no arrow shows up before it is known to be needed.
  const [edges, setEdges] = useState({ isStart: true, isEnd: true });
  useEffect(() => {
    const strip = list.current;
    if (!scroll || !strip) return;
    const measure = () => setEdges(measured(strip));
    // Observing also reports the size once at the start, which gives the first measurement.
    const observer = new ResizeObserver(measure);
    observer.observe(strip);
    strip.addEventListener('scroll', measure, { passive: true });
    return () => {
      observer.disconnect();
      strip.removeEventListener('scroll', measure);
    };
  }, [scroll]);
  // One press moves by half of the visible width, so part of what was seen stays in view.
  const move = (by: number) => list.current?.scrollBy({ left: (by * list.current.clientWidth) / 2 });

  const walk = (event: KeyboardEvent<HTMLDivElement>) => {
    // Looked up on each key press, so tabs that have come, gone or been disabled since are
    // accounted for.
    const tabs = [...event.currentTarget.querySelectorAll<HTMLElement>('[role=tab]:not(:disabled)')];
    const at = tabs.indexOf(event.target as HTMLElement);
    // With three tabs, left from the first gives 0 - 1 + 3 = 2, the last one; right from the last
    // gives 3, which the remainder below turns into 0. Adding the length keeps the index from
    // going negative.
    const steps: Record<string, number> = {
      ArrowRight: at + 1,
      ArrowLeft: at - 1 + tabs.length,
      Home: 0,
      End: tabs.length - 1,
    };
    const step = steps[event.key];
    // Other keys must leave before `preventDefault`, or the Tab key could not move on from the
    // strip.
    if (at < 0 || step === undefined) return;
    event.preventDefault();
    const next = tabs[step % tabs.length];
    next?.focus();
    // A click, not a direct `select`, so that a tab with its own `onClick` is respected.
    next?.click();
  };

  return (
    <div className={classes('tabs', scroll && 'tabs--scroll', invert && 'tabs--invert', className)} {...rest}>
      {scroll && !edges.isStart && (
        <button
          type="button"
          className="tabs__arrow tabs__arrow--start"
          tabIndex={-1}
          aria-hidden="true"
          onClick={() => move(-1)}
        >
          <Icon name="arrow-left" />
        </button>
      )}
      <div ref={list} className="tabs__nav" role="tablist" aria-label={label} onKeyDown={walk}>
        <TabsContext value={context}>{children}</TabsContext>
      </div>
      {scroll && !edges.isEnd && (
        <button
          type="button"
          className="tabs__arrow tabs__arrow--end"
          tabIndex={-1}
          aria-hidden="true"
          onClick={() => move(1)}
        >
          <Icon name="arrow-right" />
        </button>
      )}
      {end && <div className="tabs__end">{end}</div>}
    </div>
  );
}

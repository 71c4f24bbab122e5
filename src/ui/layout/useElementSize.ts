import { throttle } from 'es-toolkit/function';
import { useEffect, useRef, useState } from 'react';
import { usePopout } from '@/ui/contexts';

export interface Size {
  readonly width: number;
  readonly height: number;
}

interface Options {
  /** The least time between two reports, in milliseconds; the last size wins. */
  wait?: number;
  /** Reports at once when a change begins. */
  leading?: boolean;
  trailing?: boolean;
  /** Without it the size goes to `onResize` alone, and the caller isn't drawn again. */
  stateful?: boolean;
  onResize?: (size: Size) => void;
}

const windowSize = ({ document: { documentElement: root }, innerWidth, innerHeight }: Window): Size => ({
  width: root.clientWidth || innerWidth,
  height: root.clientHeight || innerHeight,
});

/**
 * The size of an element, or without one that of the window in which the caller is drawn. An element that isn't
 * there yet is null: `const [box, setBox] = useState<HTMLElement | null>(null); useElementSize(box); <div ref={setBox}>`.
 */
export function useElementSize(
  element?: Element | null,
  { wait = 200, leading = false, trailing = true, stateful = true, onResize }: Options = {},
): Size {
  const { child, isInPopout } = usePopout();
  const watched = isInPopout ? child : window;
  const [size, setSize] = useState<Size>({ width: 0, height: 0 });
  const listener = useRef(onResize);
  listener.current = onResize;

  useEffect(() => {
    if (!watched || element === null) return;
    const report = throttle(
      (next: Size) => {
        if (!stateful) return listener.current?.(next);
        setSize((last) => (last.width === next.width && last.height === next.height ? last : next));
      },
      wait,
      { edges: [...(leading ? (['leading'] as const) : []), ...(trailing ? (['trailing'] as const) : [])] },
    );
    if (!element) {
      const measure = () => report(windowSize(watched));
      measure();
      watched.addEventListener('resize', measure);
      return () => {
        watched.removeEventListener('resize', measure);
        report.cancel();
      };
    }
    const { width, height } = element.getBoundingClientRect();
    report({ width, height });
    // the main window's observer rests while that window is covered
    const { ResizeObserver: Observer } = element.ownerDocument.defaultView ?? window;
    const observer = new Observer((entries) => {
      const box = entries.at(-1)?.contentBoxSize[0];
      if (box) report({ width: box.inlineSize, height: box.blockSize });
    });
    observer.observe(element);
    return () => {
      observer.disconnect();
      report.cancel();
    };
  }, [element, watched, wait, leading, trailing, stateful]);

  useEffect(() => {
    if (stateful) listener.current?.(size);
  }, [stateful, size]);
  return size;
}

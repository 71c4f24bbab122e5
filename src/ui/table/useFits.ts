import { type RefObject, useLayoutEffect, useState } from 'react';

/** From this width on, a table that is wider yet is better read by moving it sideways. */
const ROOM = 800;

/** Whether the table in a box has room there. Where it hasn't, it is given another shape. */
export function useFits(box: RefObject<HTMLElement | null>, content: unknown): boolean {
  // The width that it needed when it last was too wide.
  const [needed, setNeeded] = useState(0);
  const [fits, setFits] = useState(true);

  // biome-ignore lint/correctness/useExhaustiveDependencies: other content needs another width
  useLayoutEffect(() => {
    setFits(true);
    setNeeded(0);
  }, [content]);

  useLayoutEffect(() => {
    const element = box.current;
    if (!element) return;
    const measure = () => {
      const width = element.querySelector('table')?.offsetWidth ?? 0;
      if (fits && element.clientWidth < ROOM && width > element.clientWidth + 1) {
        setNeeded(width);
        setFits(false);
      } else if (!fits && element.clientWidth >= Math.min(needed, ROOM)) setFits(true);
    };
    measure();
    const observer = new ResizeObserver(measure);
    observer.observe(element);
    return () => observer.disconnect();
  }, [box, fits, needed]);
  return fits;
}

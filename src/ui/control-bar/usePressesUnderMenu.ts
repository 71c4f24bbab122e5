import { type RefObject, useEffect } from 'react';

const isUnder = ({ clientX: x, clientY: y }: PointerEvent) => {
  return (control: Element): boolean => {
    const { left, right, top, bottom } = control.getBoundingClientRect();
    return left <= x && x < right && top <= y && y < bottom;
  };
};

/**
 * An open menu lies over everything, and takes the press that closes it. On the bar that press counts all the same:
 * whoever presses "Audio" is muted then, and doesn't only believe it.
 */
export function usePressesUnderMenu(bar: RefObject<HTMLElement | null>): void {
  useEffect(() => {
    const own = bar.current;
    const view = own?.ownerDocument.defaultView;
    if (!own || !view) return undefined;
    let pressed: HTMLElement | undefined;
    const begin = (event: PointerEvent) => {
      pressed = undefined;
      const opener = own.querySelector('[aria-haspopup][aria-expanded="true"]');
      const isCovered = opener && !own.contains(event.target as Node);
      if (event.button !== 0 || !isCovered || (event.target as Element).closest('.popover')) return;
      const control = [...own.querySelectorAll<HTMLElement>('button:enabled')].find(isUnder(event));
      // the menu's own button only closes it
      if (control !== opener) pressed = control;
    };
    const end = (event: PointerEvent) => {
      const control = pressed;
      pressed = undefined;
      // once the menu has gone, and given the focus back
      if (control && isUnder(event)(control)) setTimeout(() => control.click());
    };
    view.addEventListener('pointerdown', begin, true);
    view.addEventListener('pointerup', end, true);
    return () => {
      view.removeEventListener('pointerdown', begin, true);
      view.removeEventListener('pointerup', end, true);
    };
  }, [bar]);
}

import { cloneElement, type ReactElement, type Ref, useCallback, useEffect, useRef } from 'react';

/** Menus, lists and calendars are drawn beside the page, but belong to what opened them. */
const FLOATING = '[data-trigger]';

interface Props {
  onClickedOutside?: () => void;
  /** Elements in which a click does not count. */
  ignoreSelector?: string;
  /** One element that takes a `ref`. */
  children: ReactElement<{ ref?: Ref<HTMLElement> }>;
}

/** Tells of clicks and touches outside its child. */
export function ClickedOutside({ onClickedOutside, ignoreSelector, children }: Props) {
  const element = useRef<HTMLElement>(null);
  const { ref } = children.props;
  const both = useCallback(
    (found: HTMLElement | null) => {
      element.current = found;
      if (typeof ref === 'function') return ref(found);
      if (ref) ref.current = found;
    },
    [ref],
  );

  useEffect(() => {
    if (!onClickedOutside) return;
    const ignored = ignoreSelector ? `${FLOATING}, ${ignoreSelector}` : FLOATING;
    const report = ({ target }: Event) => {
      if (!(target instanceof Element) || target.closest(ignored) || element.current?.contains(target))
        return;
      onClickedOutside();
    };
    document.addEventListener('click', report, true);
    document.addEventListener('touchstart', report, { capture: true, passive: true });
    return () => {
      document.removeEventListener('click', report, true);
      document.removeEventListener('touchstart', report, true);
    };
  }, [onClickedOutside, ignoreSelector]);

  return cloneElement(children, { ref: both });
}

import { type HTMLAttributes, type ReactNode, useEffect, useRef } from 'react';
import { FocusScope } from 'react-aria/FocusScope';

const FIELDS =
  'input:not([disabled]):not([type=hidden]), select:not([disabled]), textarea:not([disabled]), [contenteditable]';
/** How often, and how many times, a container that is still hidden is looked at again. */
const [LOOK_AGAIN_MS, LOOKS] = [100, 10];

/** The open containers that Escape can close, the innermost last. */
const open: (() => void)[] = [];

function onEscape(event: KeyboardEvent) {
  // Whatever is open inside (a select's menu, a calendar) has taken its Escape before it comes here.
  if (event.key !== 'Escape' || event.repeat || event.defaultPrevented) return;
  event.stopImmediatePropagation();
  open.at(-1)?.();
}

function closeOnEscape(dismiss: () => void) {
  if (open.push(dismiss) === 1) window.addEventListener('keydown', onEscape);
  return () => {
    open.splice(open.indexOf(dismiss), 1);
    if (!open.length) window.removeEventListener('keydown', onEscape);
  };
}

interface Props extends HTMLAttributes<HTMLDivElement> {
  /** Keeps the focus inside. */
  trapFocus?: boolean;
  /** Called on Escape while no other container was opened after this one. */
  dismiss?: () => void;
  children?: ReactNode;
}

/**
 * A panel that stands in its place in the page and takes the keyboard while it is there: the cursor goes to its
 * first field, and back to where it was at the end. What floats over the page is a `Modal` or a `Popover`.
 */
export function FocusContainer({
  role,
  tabIndex = -1,
  trapFocus = false,
  dismiss,
  children,
  ...rest
}: Props) {
  const element = useRef<HTMLDivElement>(null);
  const latest = useRef(dismiss);
  latest.current = dismiss;

  const closes = dismiss !== undefined;
  useEffect(() => (closes ? closeOnEscape(() => latest.current?.()) : undefined), [closes]);

  useEffect(() => {
    let looks = 0;
    const place = () => {
      const container = element.current;
      if (!container || ++looks === LOOKS) return clearInterval(timer);
      if (!container.getClientRects().length) return;
      clearInterval(timer);
      if (container.contains(container.ownerDocument.activeElement)) return;
      (container.querySelector<HTMLElement>(FIELDS) ?? container).focus({ preventScroll: true });
    };
    const timer = setInterval(place, LOOK_AGAIN_MS);
    place();
    return () => clearInterval(timer);
  }, []);

  return (
    <FocusScope contain={trapFocus} restoreFocus>
      <div ref={element} role={role} tabIndex={role ? tabIndex : undefined} {...rest}>
        {children}
      </div>
    </FocusScope>
  );
}

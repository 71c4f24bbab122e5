/*
 * Draws the popover and moves the focus into it. Inside an anchor, its position, name and open
 * state come from the trigger; alone, it stands beside the parent of a hidden span and follows
 * `open`. Dismissals and clicks inside end in the same `close`, which tells the anchor first and
 * then the owner.
 */
import { useEffect, useRef } from 'react';
import { Popover as Floating } from 'react-aria-components/Popover';
import { classes } from '../classes';
import { firstField } from '../firstField';
import { useAnchor } from './AnchorContext';
import type { PopoverProps } from './Popover';
import './popover.css';

/** What a `Popover` is once its code has come. */
export function PopoverWindow({
  open = true,
  onClose,
  persist = false,
  closeOnClick = false,
  size = 'medium',
  role = 'dialog',
  outsideClickIgnoreClass,
  className,
  onMouseEnter,
  onMouseLeave,
  children,
  ...rest
}: PopoverProps) {
  const anchor = useAnchor();
  const parent = useRef<HTMLElement | null>(null);
  // React passes null when the span goes away; the last parent is kept then.
  const stand = (place: HTMLElement | null) => {
    if (place) parent.current = place.parentElement;
  };

  // Both have to agree inside an anchor: `open={false}` keeps the popover shut although the
  // trigger says open.
  const isOpen = anchor ? anchor.isOpen && open : open;
  // Without an anchor this changes nothing by itself: the owner has to answer `onClose` by turning
  // `open` off.
  const close = () => {
    anchor?.close();
    onClose?.();
  };
  const ignored = outsideClickIgnoreClass ?? anchor?.outsideClickIgnoreClass;

  return (
    <>
      {!anchor && <span ref={stand} hidden />}
      <Floating
        triggerRef={anchor?.triggerRef ?? parent}
        isOpen={isOpen}
        onOpenChange={(next) => next || close()}
        placement={anchor?.placement ?? 'bottom end'}
        isNonModal={persist}
        shouldCloseOnInteractOutside={(element) => !persist && !(ignored && element.closest(`.${ignored}`))}
        className={classes('popover', `popover--${size}`, 'active', className)}
        aria-labelledby={rest['aria-label'] ? undefined : anchor?.triggerId}
        {...rest}
      >
        <AnchorWindow role={role} onMouseEnter={onMouseEnter} onMouseLeave={onMouseLeave}>
          {/* biome-ignore lint/a11y/noStaticElementInteractions lint/a11y/useKeyWithClickEvents: follows the clicks of what is inside */}
          <div className="popover__scroll" onClick={closeOnClick ? () => setTimeout(close) : undefined}>
            {children}
          </div>
        </AnchorWindow>
      </Floating>
    </>
  );
}

type WindowProps = Pick<PopoverProps, 'role' | 'onMouseEnter' | 'onMouseLeave' | 'children'>;

/** Takes the focus when it appears: to the first field, if there is one. */
function AnchorWindow({ role, children, ...rest }: WindowProps) {
  const element = useRef<HTMLDivElement>(null);
  useEffect(() => {
    const own = element.current;
    // Focus that is already inside, as in a field that took it on mounting, isn't moved.
    if (!own || own.contains(own.ownerDocument.activeElement)) return;
    (firstField(own) ?? own).focus({ preventScroll: true });
  }, []);
  return (
    <div
      ref={element}
      className="popover__window"
      role={role === 'menu' ? 'menu' : undefined}
      tabIndex={-1}
      {...rest}
    >
      {children}
    </div>
  );
}

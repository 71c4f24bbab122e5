import { type ReactNode, useEffect, useRef } from 'react';
import { Popover as Floating } from 'react-aria-components/Popover';
import { classes } from '../classes';
import { firstField } from '../firstField';
import { useAnchor } from './AnchorContext';
import './popover.css';

export type PopoverProps = {
  open?: boolean;
  onClose?: () => void;
  /** Presses outside don't close it, and reach what they meet. */
  persist?: boolean;
  /** Any click inside closes it, after what was clicked has done its work. */
  closeOnClick?: boolean;
  size?: 'auto' | 'xxsmall' | 'xsmall' | 'small' | 'medium' | 'large';
  role?: 'dialog' | 'menu' | 'presentation';
  /** Its name; without one the trigger's name is taken. */
  'aria-label'?: string;
  outsideClickIgnoreClass?: string;
  className?: string;
  onMouseEnter?: () => void;
  onMouseLeave?: () => void;
  children?: ReactNode;
};

/**
 * A window beside what opened it. Inside a `PopoverAnchor` it opens, stands and closes with its trigger; by itself
 * it stands beside the element that it is written in, while `open`.
 */
export function Popover({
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
  const place = useRef<HTMLSpanElement>(null);
  const parent = useRef<HTMLElement | null>(null);
  useEffect(() => {
    parent.current = place.current?.parentElement ?? null;
  }, []);

  const isOpen = anchor ? anchor.isOpen && open : open;
  const close = () => {
    anchor?.close();
    onClose?.();
  };
  const ignored = outsideClickIgnoreClass ?? anchor?.outsideClickIgnoreClass;

  return (
    <>
      {!anchor && <span ref={place} hidden />}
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

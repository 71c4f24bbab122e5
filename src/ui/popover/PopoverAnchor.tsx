import {
  Children,
  cloneElement,
  isValidElement,
  type MouseEvent,
  type ReactElement,
  type ReactNode,
  useEffect,
  useId,
  useMemo,
  useRef,
  useState,
} from 'react';
import { pressable } from '../button/pressable';
import { classes } from '../classes';
import { AnchorContext, type Placement } from './AnchorContext';
import './popover.css';

/** A corner or the middle of an edge: "top right", "bottom center". */
type Point = `${'top' | 'bottom'} ${'left' | 'center' | 'right'}`;

type TriggerProps = {
  id?: string;
  disabled?: boolean;
  onClick?: (event: MouseEvent<HTMLElement>) => void;
  'aria-label'?: string;
  'aria-expanded'?: boolean;
  'aria-haspopup'?: 'menu' | 'dialog' | 'listbox' | boolean;
};

type Props = {
  /** First what is pressed (a button), then the `Popover` or `Menu` that it opens. */
  children: ReactNode;
  placement?: Placement;
  /** In place of `placement`: which point of the popover meets which point of the trigger. */
  attachment?: Point;
  targetAttachment?: Point;
  targetClass?: string;
  /** Properties of the trigger that follow whether the popover is open. */
  targetProps?: (open: boolean) => object;
  targetAriaLabel?: string;
  /** Presses on elements of this class don't close the popover. */
  outsideClickIgnoreClass?: string;
  onClick?: (event: MouseEvent<HTMLElement>) => void;
  /** A press only calls `onClick`. */
  preventDefault?: boolean;
  /** Opens or closes from outside. */
  open?: boolean;
  onOpenChange?: (open: boolean) => void;
  /** Opens by itself when it appears, after `mountOpenDelay` milliseconds. */
  mountOpen?: boolean;
  mountOpenDelay?: number;
  disabled?: boolean;
};

const placementOf = (
  attachment: Point = 'top right',
  targetAttachment: Point = 'bottom right',
): Placement => {
  const side = targetAttachment.startsWith('top') ? 'top' : 'bottom';
  if (attachment.endsWith('center')) return side;
  return `${side} ${attachment.endsWith('left') ? 'start' : 'end'}`;
};

/** What the accessible widgets send from where they are about to put the focus back. */
const FOCUS_RETURNS = 'react-aria-focus-scope-restore';

/**
 * Something to press and what it opens:
 *
 *   <PopoverAnchor>
 *     <IconButton icon="ellipsis-h" label={say('buttons.more')} />
 *     <Menu>…</Menu>
 *   </PopoverAnchor>
 */
export function PopoverAnchor({
  children,
  attachment,
  targetAttachment,
  placement = placementOf(attachment, targetAttachment),
  targetClass,
  targetProps,
  targetAriaLabel,
  outsideClickIgnoreClass,
  onClick,
  preventDefault = false,
  open,
  onOpenChange,
  mountOpen = false,
  mountOpenDelay = 0,
  disabled = false,
}: Props) {
  const ownId = useId();
  const triggerRef = useRef<HTMLSpanElement>(null);
  const [isOpen, setOpen] = useState(open ?? false);
  const [given, setGiven] = useState(open);
  if (given !== open) {
    setGiven(open);
    if (open !== undefined) setOpen(open);
  }

  // When the popover closes, a long list around would take the focus to its row instead of back to the trigger.
  useEffect(() => {
    const trigger = triggerRef.current;
    const keep = (event: Event) => event.stopPropagation();
    trigger?.addEventListener(FOCUS_RETURNS, keep);
    return () => trigger?.removeEventListener(FOCUS_RETURNS, keep);
  }, []);

  useEffect(() => {
    if (!mountOpen) return;
    const timer = setTimeout(() => setOpen(true), mountOpenDelay);
    return () => clearTimeout(timer);
  }, [mountOpen, mountOpenDelay]);

  const [trigger, popover] = Children.toArray(children) as [ReactElement<TriggerProps>, ReactNode];
  const triggerId = trigger.props.id ?? ownId;
  const turn = (next: boolean) => {
    setOpen(next);
    onOpenChange?.(next);
  };
  const close = useRef(() => {});
  close.current = () => turn(false);

  const anchor = useMemo(
    () => ({
      triggerRef,
      triggerId,
      isOpen,
      close: () => close.current(),
      placement,
      outsideClickIgnoreClass,
    }),
    [triggerId, isOpen, placement, outsideClickIgnoreClass],
  );

  const press = (event: MouseEvent<HTMLElement>) => {
    trigger.props.onClick?.(event);
    onClick?.(event);
    if (!preventDefault) turn(!isOpen);
  };
  const action = { disabled: disabled || Boolean(trigger.props.disabled), onClick: press };

  return (
    <>
      <span ref={triggerRef} className={classes('popover-anchor', targetClass)}>
        {isValidElement(trigger) &&
          cloneElement(trigger, {
            ...targetProps?.(isOpen),
            id: triggerId,
            // the kit's buttons do the same by themselves
            ...(typeof trigger.type === 'string' ? { disabled: undefined, ...pressable(action) } : action),
            'aria-expanded': isOpen,
            'aria-haspopup': trigger.props['aria-haspopup'] ?? true,
            ...(targetAriaLabel && { 'aria-label': targetAriaLabel }),
          })}
      </span>
      <AnchorContext value={anchor}>{popover}</AnchorContext>
    </>
  );
}

import {
  cloneElement,
  createElement,
  isValidElement,
  type ReactElement,
  type ReactNode,
  useEffect,
  useId,
  useRef,
  useState,
} from 'react';
import type { Message, PlainValue } from '@/locales';
import { classes } from '../classes';
import { late } from '../loading/late';
import { Text } from '../text';
import './tooltip.css';

const TooltipBubble = late(async () => (await import('./TooltipBubble')).TooltipBubble, { failed: null });

type Props = {
  text?: Message;
  /** A text with marks and values. The marks are the text's own; the values are shown as they stand. */
  html?: { id: Message; values?: Readonly<Record<string, PlainValue>> };
  component?: ReactNode;
  placement?: 'top' | 'bottom' | 'left' | 'right';
  disabled?: boolean;
  /** Fingers don't hover: only with this it also shows where there is no mouse. */
  enableOnMobile?: boolean;
  /** False keeps it open when the child is clicked. */
  hideOnClick?: boolean;
  /** The child says it already. */
  ariaHidden?: boolean;
  displayStyle?: 'inline' | 'block';
  elementType?: 'span' | 'div' | 'li';
  className?: string;
  children: ReactNode;
};

const canHover = () => globalThis.matchMedia?.('(hover: hover)').matches ?? true;

/** A short text beside its child while that is pointed at or has the keyboard's focus. */
export function Tooltip({
  text,
  html,
  component,
  placement,
  disabled,
  enableOnMobile = false,
  hideOnClick = true,
  ariaHidden,
  displayStyle = 'inline',
  elementType = 'span',
  className,
  children,
}: Props) {
  const id = useId();
  const target = useRef<HTMLElement>(null);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  const [open, setOpen] = useState(false);
  useEffect(() => () => clearTimeout(timer.current), []);

  const message = text ?? html?.id;
  const content = component ?? (message && <Text id={message} values={html?.values} />);
  const shows = open && !disabled && Boolean(content);

  const turn = (next: boolean, after: number) => {
    clearTimeout(timer.current);
    timer.current = setTimeout(() => setOpen(next), after);
  };
  const stay = () => turn(true, 0);
  const leave = () => turn(false, 120);

  const child =
    shows && !ariaHidden && isValidElement(children)
      ? cloneElement(children as ReactElement<{ 'aria-describedby'?: string }>, { 'aria-describedby': id })
      : children;

  return (
    <>
      {createElement(
        elementType,
        {
          ref: target as never,
          className: classes(`tooltip--${displayStyle}`, className),
          onPointerEnter: () => (canHover() || enableOnMobile) && turn(true, 300),
          onPointerLeave: leave,
          onFocus: (event: React.FocusEvent) => event.target.matches(':focus-visible') && turn(true, 0),
          onBlur: leave,
          onClick: () => hideOnClick && turn(false, 0),
          onKeyDown: (event: React.KeyboardEvent) => {
            if (event.key !== 'Escape' || !open) return;
            event.stopPropagation();
            turn(false, 0);
          },
        },
        child,
      )}
      {shows && (
        <TooltipBubble
          id={id}
          target={target}
          placement={placement}
          ariaHidden={ariaHidden}
          onEnter={stay}
          onLeave={leave}
          onClose={() => setOpen(false)}
        >
          {content}
        </TooltipBubble>
      )}
    </>
  );
}

import {
  createContext,
  createElement,
  type MouseEvent,
  type ReactNode,
  useEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import { PointerIdle } from '@/ui/layout/PointerIdle';

/** Handlers for a control bar: it stays while the pointer rests on it. */
export const MouseIdleControlsContext = createContext<{ onMouseEnter?(): void; onMouseLeave?(): void }>({});

type Props = {
  elementType?: 'div' | 'section';
  /** Without it nothing is watched. */
  active?: boolean;
  timeout?: number;
  throttle?: number;
  minMoveDistance?: number;
  /** Controls inside may hold the rest off. */
  canHoverLock?: boolean;
  className?: string;
  onMouseMove?: () => void;
  onMouseIdle?: () => void;
  onMouseDown?: (event: MouseEvent) => void;
  onClick?: (event: MouseEvent) => void;
  children?: ReactNode;
};

const NOTHING = {};

/** Tells when the pointer moves on its content, and when it has come to rest. */
export function MouseIdle({
  elementType = 'div',
  active = true,
  timeout,
  throttle,
  minMoveDistance,
  canHoverLock = false,
  className,
  children,
  ...events
}: Props) {
  const calls = useRef(events);
  calls.current = events;
  const [idle] = useState(
    () =>
      new PointerIdle(
        { onMove: () => calls.current.onMouseMove?.(), onIdle: () => calls.current.onMouseIdle?.() },
        { timeout, throttle, minMoveDistance },
      ),
  );
  useEffect(() => () => idle.end(), [idle]);
  const lock = useMemo(
    () => (canHoverLock ? { onMouseEnter: idle.hold, onMouseLeave: idle.release } : NOTHING),
    [idle, canHoverLock],
  );
  if (!active) return <div className={className}>{children}</div>;
  return (
    <MouseIdleControlsContext value={lock}>
      {createElement(
        elementType,
        {
          className,
          onMouseMove: ({ clientX: x, clientY: y }: MouseEvent) => idle.move({ x, y }),
          onMouseDown: events.onMouseDown,
          onTouchStart: () => idle.touch(true),
          onTouchEnd: () => idle.touch(false),
          onClick: (event: MouseEvent) => {
            idle.restart();
            events.onClick?.(event);
          },
        },
        children,
      )}
    </MouseIdleControlsContext>
  );
}

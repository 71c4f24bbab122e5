import { type ContextType, type ReactNode, type RefObject, useMemo } from 'react';
import { Tooltip, type TooltipProps, TooltipTriggerStateContext } from 'react-aria-components/Tooltip';

type Props = {
  id: string;
  target: RefObject<HTMLElement | null>;
  placement?: TooltipProps['placement'];
  ariaHidden?: boolean;
  onEnter: () => void;
  onLeave: () => void;
  onClose: () => void;
  children: ReactNode;
};

/** The bubble itself, loaded with the first one that shows. */
export function TooltipBubble({
  id,
  target,
  placement = 'top',
  ariaHidden,
  onEnter,
  onLeave,
  onClose,
  children,
}: Props) {
  const state = useMemo(
    () =>
      ({ isOpen: true, open: () => {}, close: onClose }) as unknown as ContextType<
        typeof TooltipTriggerStateContext
      >,
    [onClose],
  );
  // The library lays it over all else. Only what is explained in a menu needs that: news stay in sight.
  const isInMenu = target.current?.closest('.popover, .combo__menu');
  return (
    <TooltipTriggerStateContext value={state}>
      <Tooltip
        triggerRef={target}
        placement={placement}
        offset={8}
        className="tooltip__bubble"
        {...(!isInMenu && { style: { zIndex: 12 } })}
      >
        <div id={id} aria-hidden={ariaHidden || undefined} onPointerEnter={onEnter} onPointerLeave={onLeave}>
          {children}
        </div>
      </Tooltip>
    </TooltipTriggerStateContext>
  );
}

import { type MouseEvent, type ReactNode, useEffect, useMemo, useRef, useState } from 'react';
import { CALL_CONTROLS_IDLE_MS } from '@/core/constants';
import { Platform } from '@/core/platform';
import { ConferenceCall, ConferenceCallActions } from '@/meeting/state';
import { PointerIdle } from '@/ui/layout/PointerIdle';
import { HoverLockContext } from './HoverLockContext';
import './call-main-area.css';

const { setControlsVisible } = ConferenceCallActions;

/** What stands in the way of a plain press on the pictures. */
const CONTROLS =
  'button, a, input, select, textarea, [role="separator"], .popover, .nav, .control-bar, .room__head';
const IN_USE = ':is(.control-bar, .room__head) :is([aria-expanded="true"], :focus-visible)';

type Props = {
  /** Somebody draws: nothing may come between. */
  isDrawing?: () => boolean;
  children: ReactNode;
};

const nobodyDraws = () => false;

/** The room's pictures with their controls, which come when somebody looks for them and go when nobody does. */
export function CallMainArea({ isDrawing = nobodyDraws, children }: Props) {
  const area = useRef<HTMLDivElement>(null);
  const hasMoved = useRef(false);
  const draws = useRef(isDrawing);
  draws.current = isDrawing;
  const [idle] = useState(
    () =>
      new PointerIdle(
        {
          onMove: () => {
            hasMoved.current = true;
            if (!Platform.isIOSApp() && !draws.current()) setControlsVisible(true);
          },
          onIdle: () => setControlsVisible(false),
          isInUse: () => Boolean(area.current?.querySelector(IN_USE)),
        },
        { timeout: CALL_CONTROLS_IDLE_MS, minMoveDistance: 20 },
      ),
  );
  useEffect(() => {
    // whoever walks through the controls by keyboard needs them there
    const show = ({ key }: KeyboardEvent) => {
      if (key !== 'Tab') return;
      setControlsVisible(true);
      idle.restart();
    };
    window.addEventListener('keydown', show);
    return () => {
      window.removeEventListener('keydown', show);
      idle.end();
    };
  }, [idle]);

  const press = ({ target }: MouseEvent) => {
    idle.restart();
    const isPlain = !(target as Element).closest(CONTROLS);
    if (isPlain && !hasMoved.current) setControlsVisible(!ConferenceCall.isControlsVisible());
  };
  const lock = useMemo(() => ({ onMouseEnter: idle.hold, onMouseLeave: idle.release }), [idle]);
  return (
    <HoverLockContext value={lock}>
      {/* biome-ignore lint/a11y/useKeyWithClickEvents lint/a11y/noStaticElementInteractions: the keyboard brings the controls by itself */}
      <div
        ref={area}
        className="call-main"
        onMouseMove={({ clientX: x, clientY: y }) => idle.move({ x, y })}
        onMouseDown={() => {
          hasMoved.current = false;
        }}
        onTouchStart={() => idle.touch(true)}
        onTouchEnd={() => idle.touch(false)}
        onClick={press}
      >
        {children}
      </div>
    </HoverLockContext>
  );
}

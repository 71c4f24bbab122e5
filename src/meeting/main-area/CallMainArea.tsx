import {
  type MouseEvent,
  type PointerEvent,
  type ReactNode,
  useEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import { CALL_CONTROLS_IDLE_MS } from '@/core/constants';
import { Platform } from '@/core/platform';
import { ConferenceCall, ConferenceCallActions } from '@/meeting/state';
import { useOwnWindow } from '@/ui/contexts';
import { PointerIdle } from '@/ui/layout/PointerIdle';
import { HoverLockContext } from './HoverLockContext';
import './call-main-area.css';

const { setControlsVisible } = ConferenceCallActions;

/** What stands in the way of a plain press on the pictures. */
const CONTROLS =
  'button, a, input, select, textarea, [role="separator"], .popover, .call-card, .nav, .control-bar, .room__head';
const OPEN_CARD = '.call-card > *';
const IS_OPEN = `:is(.control-bar, .room__head) [aria-expanded="true"], ${OPEN_CARD}`;
const HAS_FOCUS = ':is(.control-bar, .room__head) :focus-visible';

type Props = {
  /** Whether the viewer is drawing: nothing may come between. */
  isDrawing?: () => boolean;
  children: ReactNode;
};

const nobodyDraws = () => false;

/** The room's pictures with their controls, which come when somebody looks for them and go when nobody does. */
export function CallMainArea({ isDrawing = nobodyDraws, children }: Props) {
  const view = useOwnWindow();
  const area = useRef<HTMLDivElement>(null);
  const hasMoved = useRef(false);
  /** A dialog that was closed by hand leaves the focus with its button, where nobody needs it. */
  const usesKeys = useRef(false);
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
          isInUse: () =>
            Boolean(
              // a dialog lies over the room, and gives the focus back to what opened it
              area.current?.closest('[inert]') ??
                area.current?.querySelector(IS_OPEN) ??
                (usesKeys.current && area.current?.querySelector(HAS_FOCUS)),
            ),
        },
        { timeout: CALL_CONTROLS_IDLE_MS, minMoveDistance: 20 },
      ),
  );
  useEffect(() => {
    // whoever walks through the controls by keyboard needs them there
    const show = ({ key }: KeyboardEvent) => {
      usesKeys.current = true;
      if (key !== 'Tab') return;
      setControlsVisible(true);
      idle.restart();
    };
    const point = () => {
      usesKeys.current = false;
    };
    view.addEventListener('keydown', show);
    view.addEventListener('pointerdown', point, true);
    return () => {
      view.removeEventListener('keydown', show);
      view.removeEventListener('pointerdown', point, true);
      idle.end();
    };
  }, [idle, view]);

  const press = ({ target }: MouseEvent) => {
    idle.restart();
    // whoever closes a panel with the bar's button, or a card by a press beside it, still has the bar under the pointer
    const isPlain = !(target as Element).closest(CONTROLS) && !area.current?.querySelector(OPEN_CARD);
    if (!isPlain) setControlsVisible(true);
    else if (!hasMoved.current) setControlsVisible(!ConferenceCall.isControlsVisible());
  };
  const lock = useMemo(() => {
    // a finger that is gone doesn't say so
    const ofMouse = (act: () => void) => (event: PointerEvent) => event.pointerType === 'mouse' && act();
    return { onPointerEnter: ofMouse(idle.hold), onPointerLeave: ofMouse(idle.release) };
  }, [idle]);
  return (
    <HoverLockContext value={lock}>
      {/* biome-ignore lint/a11y/useKeyWithClickEvents lint/a11y/noStaticElementInteractions: the keyboard brings the controls by itself */}
      <div
        ref={area}
        className="call-main"
        onPointerMove={({ pointerType, clientX: x, clientY: y }) => {
          // a finger taps; the mouse that browsers invent for it moves nothing
          if (pointerType !== 'touch') idle.move({ x, y });
        }}
        onMouseDown={() => {
          hasMoved.current = false;
        }}
        onClick={press}
      >
        {children}
      </div>
    </HoverLockContext>
  );
}

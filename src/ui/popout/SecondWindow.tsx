import { type ReactNode, useEffect, useMemo, useRef, useState } from 'react';
import { UNSAFE_PortalProvider as Overlays } from 'react-aria/PortalProvider';
import { createPortal } from 'react-dom';
import { page } from '@/core/platform';
import { PopoutContext } from '../contexts';
import { isForText } from '../layout/keyboard';
import { mirrorLook } from './mirrorLook';

type Props = {
  title: string;
  /** Takes the whole screen, where the browser allows that without a press in the new window. */
  fullScreen?: boolean;
  /** Called when the window was closed. */
  onClose: () => void;
  /** The browser didn't let it open. */
  onBlocked: () => void;
  children: ReactNode;
};

type View = Window & typeof globalThis;

/** Most of the screen, in its middle. */
function place(): string {
  const { availWidth, availHeight } = page.screen;
  const [width, height] = [Math.round(availWidth * 0.7), Math.round(availHeight * 0.7)];
  const [left, top] = [Math.round((availWidth - width) / 2), Math.round((availHeight - height) / 2)];
  return `popup,width=${width},height=${height},left=${left},top=${top}`;
}

/** The page's own shortcuts work from here too. All other keys stay in the window in which they are pressed. */
function passShortcuts(child: View): void {
  const pass = (event: KeyboardEvent) => {
    const { type, altKey, ctrlKey, metaKey, shiftKey } = event;
    if (event.defaultPrevented || !((altKey && !ctrlKey) || (metaKey && shiftKey)) || isForText(event))
      return;
    const isTaken = !page.dispatchEvent(new page.KeyboardEvent(type, event));
    if (isTaken) event.preventDefault();
  };
  child.addEventListener('keydown', pass);
  child.addEventListener('keyup', pass);
}

/** Draws its children in a window of their own, for as long as it is there. Open it right after a press. */
export function SecondWindow({ title, fullScreen = false, onClose, onBlocked, children }: Props) {
  const [child, setChild] = useState<View>();
  const events = useRef({ onClose, onBlocked });
  events.current = { onClose, onBlocked };

  // biome-ignore lint/correctness/useExhaustiveDependencies: it opens once
  useEffect(() => {
    const opened = page.open('', '', place()) as View | null;
    if (!opened) {
      events.current.onBlocked();
      return undefined;
    }
    const look = mirrorLook(opened.document);
    let isWanted = true;
    const close = () => opened.close();
    // not before its sheets are there, or everything would jump
    void look.ready.then(() => isWanted && setChild(opened));
    passShortcuts(opened);
    const closed = () => isWanted && events.current.onClose();
    opened.addEventListener('pagehide', closed);
    page.addEventListener('pagehide', close);
    if (fullScreen) void opened.document.documentElement.requestFullscreen?.().catch(() => undefined);
    return () => {
      isWanted = false;
      look.end();
      page.removeEventListener('pagehide', close);
      close();
    };
  }, []);
  useEffect(() => {
    if (child) child.document.title = title;
  }, [child, title]);

  const popout = useMemo(() => ({ child, isInPopout: true }), [child]);
  if (!child) return null;
  return createPortal(
    <PopoutContext value={popout}>
      <Overlays getContainer={() => child.document.body}>{children}</Overlays>
    </PopoutContext>,
    child.document.body,
  );
}

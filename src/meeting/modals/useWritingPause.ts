import { useEffect } from 'react';
import { dispatch, useStore } from '@/core/dispatcher';
import { InCallModalsStore } from '@/meeting/state';
import { isInField } from '@/ui/layout/keyboard';

/** The time without a key after which a sentence counts as written. */
const PAUSE_MS = 5_000;
const EVENTS = ['keydown', 'focusin', 'focusout'] as const;

/** A dialog that nobody has asked for waits until the viewer has stopped writing, and would otherwise swallow their words. */
export function useWritingPause(): void {
  const isAwaited = useStore(InCallModalsStore, InCallModalsStore.isAwaitingPause);
  useEffect(() => {
    if (!isAwaited) return undefined;
    let timer: ReturnType<typeof setTimeout>;
    const wait = () => {
      clearTimeout(timer);
      timer = setTimeout(() => dispatch({ type: 'WRITING_PAUSED' }), isInField() ? PAUSE_MS : 0);
    };
    wait();
    for (const event of EVENTS) document.addEventListener(event, wait);
    return () => {
      clearTimeout(timer);
      for (const event of EVENTS) document.removeEventListener(event, wait);
    };
  }, [isAwaited]);
}

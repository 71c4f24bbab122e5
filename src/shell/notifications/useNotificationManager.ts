import { useEffect, useRef } from 'react';
import { Platform } from '@/core/platform';
import { SOON_MS } from '@/ui/loading/useFetchSoon';
import { useMessage } from '@/ui/text';
import { useVisitor } from '../routes/useVisitor';

/**
 * Keeps one notification manager alive while an account is signed in. It comes after the first screen, but in the phone
 * app at once: the press on a notice may have opened that.
 */
export function useNotificationManager(): void {
  const { isLoggedIn } = useVisitor();
  const say = useMessage();
  const latest = useRef(say);
  latest.current = say;
  useEffect(() => {
    if (!isLoggedIn) return undefined;
    let isOver = false;
    let end = () => {};
    const begin = async () => {
      const { createNotificationManager } = await import('./index');
      if (isOver) return;
      const manager = createNotificationManager((...asked) => latest.current(...asked));
      end = () => manager.teardown();
    };
    // Without notices the client works on.
    const timer = setTimeout(() => begin().catch(() => undefined), Platform.isPhoneShell() ? 0 : SOON_MS);
    return () => {
      clearTimeout(timer);
      isOver = true;
      end();
    };
  }, [isLoggedIn]);
}

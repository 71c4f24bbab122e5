import { useEffect } from 'react';
import { useVisitor } from './useVisitor';

/** What tells a signed-in person of news while no screen shows them. */
interface NotificationManager {
  teardown(): void;
}

/** Browser, phone and desktop each have a manager of their own; the notifications' room will bring them. */
const loadManager = async (): Promise<NotificationManager> => ({ teardown: () => undefined });

/** Keeps one notification manager alive while an account is signed in. */
export function useNotificationManager(): void {
  const { isLoggedIn } = useVisitor();
  useEffect(() => {
    if (!isLoggedIn) return undefined;
    const manager = loadManager();
    return () => void manager.then((loaded) => loaded.teardown());
  }, [isLoggedIn]);
}

import { useEffect, useEffectEvent } from 'react';

/** Does something each time the browser has a line again. */
export function useWhenOnline(callback: (() => unknown) | undefined): void {
  const goOn = useEffectEvent(() => void callback?.());
  useEffect(() => {
    const listen = () => goOn();
    window.addEventListener('online', listen);
    return () => window.removeEventListener('online', listen);
  }, []);
}

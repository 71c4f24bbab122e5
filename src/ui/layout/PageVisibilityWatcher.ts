import { useEffect } from 'react';
import { Logger } from '@/core/errors';

interface Props {
  onVisible?: () => void;
  onHidden?: () => void;
}

/** Tells when the page goes to the background and when it comes back: another tab, another app, a locked screen. */
export function PageVisibilityWatcher({ onVisible, onHidden }: Props): null {
  useEffect(() => {
    const follow = () => {
      Logger.info('visibilitychange', document.visibilityState);
      if (document.visibilityState === 'hidden') onHidden?.();
      else onVisible?.();
    };
    document.addEventListener('visibilitychange', follow);
    return () => document.removeEventListener('visibilitychange', follow);
  }, [onVisible, onHidden]);
  return null;
}

import { useEffect, useState } from 'react';
import { SESSION_FLAG_VALUES } from '@/core/constants';
import { Platform } from '@/core/platform';

const KEY = 'toggleParticipantsCtavvBeenSeen';
const SHOWN_MS = 3_000;
const { TRUE } = SESSION_FLAG_VALUES;

/** Whether the way to hide the tiles is still to be pointed out: once on each device, for a moment. */
export function useToggleHint(): boolean {
  const [isShown, setShown] = useState(() => Platform.getLocalValue(KEY, '', TRUE) !== TRUE);
  useEffect(() => {
    if (!isShown) return undefined;
    const remember = () => Platform.setLocalValue(KEY, TRUE);
    const timer = setTimeout(() => setShown(false), SHOWN_MS);
    return () => {
      clearTimeout(timer);
      remember();
    };
  }, [isShown]);
  return isShown;
}

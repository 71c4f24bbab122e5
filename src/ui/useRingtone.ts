import { useEffect } from 'react';
import { page } from '@/core/platform';
import { RequestHelper } from '@/core/requests';

const RINGTONE = '/sounds/one_on_one_meeting_ringtone.mp3';

/** Rings for as long as somebody waits for an answer. One window of the browser does it for all. */
export function useRingtone(isRinging: boolean): void {
  useEffect(() => {
    if (!isRinging) return undefined;
    const sound = new page.Audio(RequestHelper.prefixApiUrl(RINGTONE));
    sound.loop = true;
    const over = new AbortController();
    const ring = () => {
      if (over.signal.aborted) return undefined;
      // before the first press on a page browsers keep it silent
      sound.play().catch(() => undefined);
      return new Promise((resolve) => over.signal.addEventListener('abort', resolve));
    };
    if (navigator.locks)
      navigator.locks.request('ringtone', { signal: over.signal }, ring).catch(() => undefined);
    else void ring();
    return () => {
      over.abort();
      sound.pause();
    };
  }, [isRinging]);
}

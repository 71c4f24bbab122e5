/*
 * Keeps one switch in component state and in IndexedDB, so it outlasts the page. The buttons count
 * as hidden until the stored value has been read.
 */
import { get, set } from 'idb-keyval';
import { useEffect, useState } from 'react';
import { KeyValueKeys } from '@/core/constants';
import { sendError } from '@/core/errors';
import { Platform } from '@/core/platform';

/** Whether the formatting buttons are hidden, as they were left last time on this device. */
export function useToolbarPreference(): [isHidden: boolean, toggle: () => void] {
  const [isHidden, setHidden] = useState(true);
  useEffect(() => {
    if (Platform.local.isBlocked()) return;
    // Nothing is stored before the first toggle; the starting value stays then.
    get<boolean>(KeyValueKeys.HIDE_RICH_TEXT_TOOLBAR).then(
      (stored) => stored !== undefined && setHidden(stored),
      (error) => sendError('ChatFooter localForage.getItem', error),
    );
  }, []);
  const toggle = () => {
    // The screen changes without waiting for the write, so a failed one is only reported.
    setHidden(!isHidden);
    set(KeyValueKeys.HIDE_RICH_TEXT_TOOLBAR, !isHidden).catch((error) =>
      sendError('ChatFooter localForage.setItem', error),
    );
  };
  return [isHidden, toggle];
}

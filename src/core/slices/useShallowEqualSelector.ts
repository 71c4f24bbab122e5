import { useRef, useSyncExternalStore } from 'react';
import { shallowEqual } from 'react-redux';
import type { Selector } from './SliceSelectors';
import { sliceStore } from './sliceStore';

/**
 * What a selector of the slices gives; a result that holds the same as the last draws nothing again. It reads the
 * store itself, so that screens without slices need neither the store nor a provider.
 */
export function useShallowEqualSelector<T>(selector: Selector<T>): T {
  const last = useRef<{ value: T }>(undefined);
  return useSyncExternalStore(sliceStore.subscribe, () => {
    const value = selector(sliceStore.getState());
    if (!last.current || !shallowEqual(last.current.value, value)) last.current = { value };
    return last.current.value;
  });
}

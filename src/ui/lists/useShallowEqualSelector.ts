import { shallowEqual, useSelector } from 'react-redux';
import type { Selector } from '@/core/slices';

/** What a selector of the slices gives; a result that holds the same as the last draws nothing again. */
export const useShallowEqualSelector = <T>(selector: Selector<T>): T =>
  useSelector(selector as (state: unknown) => T, shallowEqual);

// @vitest-environment jsdom
import { act, renderHook } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { useTimedFlag } from './useTimedFlag';

it('goes off after its time, counted from the last switching on', () => {
  vi.useFakeTimers();
  const { result } = renderHook(() => useTimedFlag(300));
  const states = [result.current[0]];
  // Switched on at 0 and 200 ms. The first clock alone would end at 300, yet 400 still reads true;
  // the second ends at 500, so 600 reads false.
  for (const wait of [200, 200, 200]) {
    if (states.length < 3) act(() => result.current[1]());
    act(() => vi.advanceTimersByTime(wait));
    states.push(result.current[0]);
  }
  expect(states).toEqual([false, true, true, false]);
  vi.useRealTimers();
});

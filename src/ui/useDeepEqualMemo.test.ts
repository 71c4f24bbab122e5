// @vitest-environment jsdom
import { renderHook } from '@testing-library/react';
import { expect, it } from 'vitest';
import { useDeepEqualMemo } from './useDeepEqualMemo';

it('keeps one object for equal values, and follows a real change at once', () => {
  const first = { ids: [1] };
  const { result, rerender } = renderHook((value) => useDeepEqualMemo(value), { initialProps: first });
  // Equal content in a new object: toBe passes only when the first reference is handed back, while
  // toEqual would accept a copy too.
  rerender({ ids: [1] });
  expect(result.current).toBe(first);
  rerender({ ids: [2] });
  expect(result.current).toEqual({ ids: [2] });
});

// @vitest-environment jsdom
import { renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { useAwake } from './useAwake';

test('takes the lock on the screen again when the page is looked at again', async () => {
  // Locks held now: a request adds one, a release takes one away.
  let held = 0;
  const request = async () => {
    held += 1;
    const release = async () => {
      held -= 1;
    };
    return { release };
  };
  vi.stubGlobal('navigator', Object.assign(Object.create(navigator), { wakeLock: { request } }));
  const look = (state: DocumentVisibilityState) => {
    vi.spyOn(document, 'visibilityState', 'get').mockReturnValue(state);
    // the browser's doing
    if (state === 'hidden') held = 0;
    document.dispatchEvent(new Event('visibilitychange'));
  };
  look('visible');
  // The effect requests the lock right away, so the count is 1 without waiting.
  const { unmount } = renderHook(() => useAwake());
  expect(held).toBe(1);
  look('hidden');
  expect(held).toBe(0);
  look('visible');
  expect(held).toBe(1);
  unmount();
  // The release hangs on the promise of the lock and so comes a little after the unmount.
  await vi.waitFor(() => expect(held).toBe(0));
  // The listener is gone by now, so a visible page takes no new lock.
  look('visible');
  expect(held).toBe(0);
});

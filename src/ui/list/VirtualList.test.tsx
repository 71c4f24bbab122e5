// @vitest-environment jsdom
import { render } from '@testing-library/react';
import { type Ref, useImperativeHandle } from 'react';
import { expect, it, vi } from 'vitest';
import { VirtualList } from './VirtualList';

/**
 * `vi.mock` is moved above the imports, so the spy its factory uses must be hoisted too.
 */
const scrollToIndex = vi.hoisted(() => vi.fn());
vi.mock('react-virtuoso', () => ({
  Virtuoso({ ref }: { ref: Ref<unknown> }) {
    useImperativeHandle(ref, () => ({ scrollToIndex }));
    return null;
  },
}));

it('goes on to the row that was wanted last, also when the wish is taken back meanwhile', async () => {
  const frames = async (count: number) => {
    // Calls made before the counting are dropped, so the set holds the rows sought during these
    // frames alone.
    scrollToIndex.mockClear();
    for (let turn = 0; turn < count; turn++) await new Promise(requestAnimationFrame);
    return new Set(scrollToIndex.mock.calls.map(([{ index }]) => index));
  };
  const list = (wanted?: number) => (
    <VirtualList rowCount={500} rowRenderer={() => null} scrollToIndex={wanted} />
  );
  const { rerender, unmount } = render(list(100));
  rerender(list());
  expect(await frames(3)).toEqual(new Set([100]));
  rerender(list(400));
  expect(await frames(3)).toEqual(new Set([400]));
  unmount();
  // Unmounting must cancel the pending frame, or the search for 400 would go on.
  expect(await frames(3)).toEqual(new Set());
});

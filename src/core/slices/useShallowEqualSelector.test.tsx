// @vitest-environment jsdom
import { act, render } from '@testing-library/react';
import { expect, it } from 'vitest';
import { ResourceSlice, sliceStore, useShallowEqualSelector } from './index';

// Each drawing calls `where` again, so the selector's own memory is lost and only the hook's
// comparison can prevent needless drawings.
it('draws again only when the selected records changed, also with a selector made anew for each drawing', () => {
  const slice = new ResourceSlice<{ id: number; kind: string }>('testKinds');
  let draws = 0;
  const Reader = ({ kind }: { kind: string }) => {
    draws++;
    return <p>{useShallowEqualSelector(slice.where({ kind })).map(({ id }) => id)}</p>;
  };
  const { container, rerender } = render(<Reader kind="a" />);
  const add = (id: number, kind: string) => act(() => sliceStore.dispatch(slice.addRecords([{ id, kind }])));
  add(1, 'a');
  add(2, 'b');
  // One drawing at first and one for record 1. Record 2 gives a new array with the same content
  // for kind a, so no third follows.
  expect([container.textContent, draws]).toEqual(['1', 2]);
  rerender(<Reader kind="b" />);
  expect(container.textContent).toBe('2');
});

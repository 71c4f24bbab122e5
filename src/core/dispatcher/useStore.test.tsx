// @vitest-environment jsdom
import { act, render } from '@testing-library/react';
import { expect, it } from 'vitest';
import { Emitter, type StoreEvents, useStore } from './index';

interface Events extends StoreEvents {
  SAVED: [name: string];
}

it('redraws only for a value that changed, follows the latest selector, and hears events until it is gone', () => {
  const store = new Emitter<Events>();
  const values: Record<string, number> = { a: 1, b: 5 };
  const saved: string[] = [];
  let draws = 0;
  const Reader = ({ name }: { name: string }) => {
    draws++;
    // The selector builds a new list on each call. The hook compares the items and keeps the old
    // list, so the first CHANGE, with the value still 1, draws nothing.
    const [value] = useStore(store, () => [values[name]]);
    useStore(store, null, { event: 'SAVED', onEvent: (text) => saved.push(`${name} ${text.toUpperCase()}`) });
    return <p>{value}</p>;
  };
  const { container, rerender, unmount } = render(<Reader name="a" />);
  act(() => store.emit('CHANGE'));
  expect([container.textContent, draws]).toEqual(['1', 1]);
  values.a = 2;
  act(() => store.emit('CHANGE'));
  expect([container.textContent, draws]).toEqual(['2', 2]);
  rerender(<Reader name="b" />);
  act(() => store.emit('SAVED', 'x'));
  unmount();
  store.emit('SAVED', 'late');
  // The three draws are the mount, the change from 1 to 2 and the new name. SAVED adds none, and
  // "late" finds no listener after the unmount.
  expect([saved, draws]).toEqual([['b X'], 3]);
});

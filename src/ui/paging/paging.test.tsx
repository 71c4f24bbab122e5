// @vitest-environment jsdom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { ActionDispatcher } from '@/core/dispatcher';
import { PaginatedResourceStore, ResourceServerActions } from '@/core/resources';
import texts from '@/locales/en/common/shell.json';
import { InLanguage } from '@/ui/text/InEnglish';
import { StorePagination } from './index';
import { pageLinks } from './pageLinks';

declare module '@/core/resources' {
  interface ListResources {
    TEST_SHOWS: { id: number };
  }
}

afterEach(cleanup);

function setUp() {
  const dispatcher = new ActionDispatcher();
  const store = new PaginatedResourceStore('TEST_SHOWS', dispatcher);
  const actions = new ResourceServerActions('TEST_SHOWS', dispatcher);
  const index = (page: number, total?: number, ids = [1, 2]) =>
    actions.indexSuccess({
      data: ids.map((id) => ({ id })),
      page: String(page),
      per_page: '2',
      ...(total !== undefined && { total: String(total) }),
    } as never);
  return { store, actions, index };
}

it('follows what is created and removed, and keeps the list it was asked for', () => {
  const { store, actions, index } = setUp();
  actions.requestStarting('INDEX', { query: 'night' });
  index(1, 4);
  const counts = [store.getPages()];
  for (const id of [9, 1]) {
    actions.requestStarting('CREATE');
    actions.createSuccess({ id });
    counts.push(store.getCount());
  }
  actions.destroySuccess(2);
  actions.destroySuccess(77);
  expect([...counts, store.getCount(), store.getLastRequestArgs()]).toEqual([2, 5, 5, 4, { query: 'night' }]);
  index(2);
  expect([store.getPage(), store.getCount(), store.isLastPage()]).toEqual([2, 4, true]);
});

it('asks for the chosen page as for the last list', () => {
  const { store, actions, index } = setUp();
  const fetch = vi.fn();
  render(
    <InLanguage messages={texts}>
      <StorePagination store={store} actions={{ index: fetch }} />
    </InLanguage>,
  );
  expect(screen.queryByRole('navigation')).toBeNull();
  act(() => {
    actions.requestStarting('INDEX', { query: 'night', page: 1 });
    index(1, 5000);
  });
  fireEvent.click(screen.getByRole('button', { name: 'Last' }));
  expect(fetch).toHaveBeenCalledExactlyOnceWith({ query: 'night', page: 2500, per_page: 2 });
});

it.each([
  [20, 10, '1 2 3 … 9 10 11 … 18 19 20'],
  [20, 1, '1 2 3 … 18 19 20'],
  [20, 20, '1 2 3 … 18 19 20'],
  [2, 1, '1 2'],
  [7, 4, '1 2 3 4 5 6 7'],
])('offers, of %i pages at page %i, %s', (pages, page, expected) =>
  expect(pageLinks(pages, page, 2, 3).join(' ').replaceAll('break', '…')).toBe(expected),
);

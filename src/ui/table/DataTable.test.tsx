// @vitest-environment jsdom
import { cleanup, fireEvent, render, screen, within } from '@testing-library/react';
import { createRef } from 'react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import texts from '@/locales/en/common/shell.json';
import { InLanguage } from '@/ui/text/InEnglish';
import { DataTable, type DataTableHandle, type DataTableProps } from './DataTable';

interface Host {
  id: number;
  name: string;
}
/**
 * Each id is the name's place in this list, 0 to 3. The names stand out of order on purpose of the
 * sorting tests: ascending they read Åsa, Bo, host 9, Host 10.
 */
const hosts: Host[] = ['Host 10', 'Åsa', 'host 9', 'Bo'].map((name, id) => ({ id, name }));
/**
 * With `id` hidden each row has one cell, which `names` relies on; rules may still refer to the
 * hidden column.
 */
const columns = [
  { id: 'id', Header: 'ID', show: false },
  { id: 'name', Header: 'Name' },
];

// jsdom has no ResizeObserver, so constructing one would throw. This one accepts the calls and
// never reports a size.
beforeEach(() =>
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe() {}
      disconnect() {}
    },
  ),
);
afterEach(cleanup);

/**
 * `properties` come last, so a test can replace the data, the columns or `filterable`.
 */
const show = (properties: Partial<DataTableProps<Host>>) =>
  render(
    <InLanguage messages={texts}>
      <DataTable data={hosts} columns={columns} filterable {...properties} />
    </InLanguage>,
  );
/**
 * Throws when there is no cell at all, so an empty table has to be recognised by its text instead.
 */
const names = () => screen.getAllByRole('cell').map((cell) => cell.textContent);
const sortByName = () => fireEvent.click(screen.getByRole('button', { name: 'Name' }));
const filterNames = (value: string) =>
  fireEvent.change(screen.getByLabelText('Filter by Name'), { target: { value } });
/**
 * Looks the button up anew on each call, so its state is the current one.
 */
const next = () => screen.getByRole('button', { name: 'Next' });

it('sorts as people do, filters, and pages what it holds', () => {
  // A page size below 10 keeps the footer in place, even though four rows would otherwise need
  // none.
  show({ defaultPageSize: 3 });
  sortByName();
  expect(names()).toEqual(['Åsa', 'Bo', 'host 9']);
  fireEvent.click(next());
  // The second page holds the one row left: 3 * 1 + 1 is not less than 4, so there is no next
  // page.
  expect([names(), next().ariaDisabled]).toEqual([['Host 10'], 'true']);
  // Filtering ignores case and returns to the first page; the ascending order stays.
  filterNames('HOST');
  // The second press turns the order to descending, which puts Host 10 before host 9.
  sortByName();
  expect(names()).toEqual(['Host 10', 'host 9']);
  filterNames('nobody');
  expect(screen.queryByText('No data')).not.toBeNull();
  // Clearing brings back all four rows, of which the first page shows three.
  fireEvent.click(screen.getByRole('button', { name: 'Clear filters' }));
  expect(names()).toHaveLength(3);
});

it('turns the order with each press, and with Shift sorts what is equal by another column', () => {
  const columns = [
    { id: 'team', Header: 'Team' },
    { id: 'seats', Header: 'Seats' },
  ];
  // Each team occurs twice, so sorting by team alone leaves ties, which keep the order of the
  // data.
  const data = [
    { team: 'B', seats: 10 },
    { team: 'A', seats: 9 },
    { team: 'B', seats: null },
    { team: 'A', seats: 10 },
  ];
  render(
    <InLanguage messages={texts}>
      <DataTable data={data} columns={columns} />
    </InLanguage>,
  );
  const press = (name: string, shiftKey = false) => {
    fireEvent.click(screen.getByRole('button', { name }), { shiftKey });
    // Row 0 holds the headings and is dropped. The cells' texts run together, so team B without
    // seats reads "B".
    return screen.getAllByRole('row').flatMap((row, place) => (place ? row.textContent : []));
  };
  expect(press('Team')).toEqual(['A9', 'A10', 'B10', 'B']);
  // Team still decides first; within B the missing number comes before 10.
  expect(press('Seats', true)).toEqual(['A9', 'A10', 'B', 'B10']);
  expect(press('Seats', true)).toEqual(['A10', 'A9', 'B10', 'B']);
  // A rule that is pressed again with Shift turns in its place, so Team remains the first to
  // decide.
  expect(press('Team', true)).toEqual(['B10', 'B', 'A10', 'A9']);
  // Without Shift the rule for Team is dropped. Seats was descending and turns to ascending, and
  // the two tens keep their order in the data.
  expect(press('Seats')).toEqual(['B', 'A9', 'B10', 'A10']);
  expect(screen.getAllByRole('columnheader').map(({ ariaSort }) => ariaSort)).toEqual([null, 'ascending']);
});

it('goes back to the last page that is left when the rows in sight went away', () => {
  const page = (data: Host[]) => (
    <InLanguage messages={texts}>
      <DataTable data={data} columns={columns} defaultPageSize={3} />
    </InLanguage>
  );
  const { rerender } = render(page(hosts));
  fireEvent.click(next());
  expect(names()).toEqual(['Bo']);
  // Three rows fill one page, so index 1 is past the end and the table falls back to index 0.
  rerender(page(hosts.slice(0, 3)));
  expect(names()).toEqual(['Host 10', 'Åsa', 'host 9']);
});

it('asks the service for that page, where it has the rows', () => {
  const onFetchData = vi.fn();
  const page = (data: Host[], total: number) => (
    <InLanguage messages={texts}>
      <DataTable {...{ data, total, columns, onFetchData }} manual defaultPageSize={3} />
    </InLanguage>
  );
  const { rerender } = render(page(hosts.slice(0, 3), 4));
  fireEvent.click(next());
  // New rows alone cause no request; only a change of sorting, filters or paging does.
  rerender(page(hosts.slice(3), 4));
  // No rows and a total of 3 leave one page, so the table moves from index 1 to 0 and asks again.
  rerender(page([], 3));
  expect(onFetchData.mock.calls.map(([{ page }]) => page)).toEqual([0, 1, 0]);
});

it('leaves sorting, filtering and paging to the service, and asks it anew after each change', () => {
  const onFetchData = vi.fn();
  const ref = createRef<DataTableHandle>();
  // No total is given, so four rows on a page of four count as full and Next stays enabled.
  show({ manual: true, onFetchData, ref, defaultPageSize: 4, defaultSorted: [{ id: 'id', desc: true }] });
  const asked = { page: 0, pageSize: 4, sorted: [{ id: 'id', desc: true }], filtered: [] as object[] };
  expect(onFetchData).toHaveBeenCalledExactlyOnceWith(asked);

  fireEvent.click(next());
  expect(onFetchData).toHaveBeenLastCalledWith({ ...asked, page: 1 });
  // The filter and the return to page 0 change together, which makes one request and not two.
  filterNames('bo');
  const filtered = [{ id: 'name', value: 'bo' }];
  expect(onFetchData).toHaveBeenLastCalledWith({ ...asked, filtered });
  sortByName();
  ref.current?.fetchData();
  expect(onFetchData).toHaveBeenLastCalledWith({ ...asked, filtered, sorted: [{ id: 'name', desc: false }] });
  // The five calls are the start, Next, the filter, the sorting and the handle. All four names
  // remain, because a manual table doesn't apply the filter itself.
  expect([onFetchData.mock.calls.length, names().length]).toEqual([5, 4]);
});

// "3" becomes index 2, as a full page allows going on. "0" becomes -1 and is raised to 0. "9" is
// refused, since three rows don't fill a page of four. An empty field stays where it is.
it.each([
  ['3', 4, 2],
  ['0', 4, 0],
  ['9', 3, 0],
  ['', 4, 0],
])('a jump to page "%s", with %i of 4 rows here, leads to page %i, counted from 0', (value, rows, page) => {
  const onFetchData = vi.fn();
  show({ manual: true, onFetchData, defaultPageSize: 4, data: hosts.slice(0, rows) });
  const jump = within(screen.getByText('Page').closest('label') as HTMLElement).getByRole('spinbutton');
  fireEvent.change(jump, { target: { value } });
  // Typing only stores the text; leaving the field makes the jump.
  fireEvent.blur(jump);
  expect(onFetchData.mock.lastCall?.[0].page).toBe(page);
});

// @vitest-environment jsdom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { dayjs } from '@/core/formats';
import { RequestError, RequestHelper } from '@/core/requests';
import { listResource } from '@/core/resources';
import texts from '@/locales/en/common/shell.json';
import { InLanguage } from '@/ui/text/InEnglish';
import { DataTable } from './DataTable';
import { DateRangeFilter } from './DateRangeFilter';
import type { Column } from './tableColumns';
import { filtersIn, queryOf } from './tableQuery';
import { useServerTable } from './useServerTable';

interface Guest {
  id: number;
  name: string;
}
declare module '@/core/resources' {
  interface ListResources {
    TEST_GUESTS: Guest;
  }
}

/**
 * Spread into the hook below, this gives the store and the actions it needs, as a screen would
 * pass them.
 */
const guests = listResource('TEST_GUESTS', '/guests');
/**
 * The second id is a single column whose name an address nests, and the third holds a range of
 * days, so both special cases of `filtersIn` are covered.
 */
const columns: Column<Guest>[] = [
  { id: 'name', Header: 'Name' },
  { id: 'people[email]', Header: 'Email' },
  { id: 'left_at', Header: 'Left', Filter: DateRangeFilter },
];

function Guests() {
  const { table } = useServerTable({ ...guests, columns, keeps: ['company'], defaultPageSize: 2 });
  return <DataTable {...table} filterable />;
}

type Answer = (answer: Guest[] | Error) => Promise<void>;
/**
 * Requests in the order they were made, each with the function that settles it, so a test decides
 * when and in which order answers arrive.
 */
let asked: { query: unknown; answer: Answer }[];

beforeEach(() => {
  // The pause after typing is stepped through by hand, so the fake clock has to be there before
  // the table sets a timer.
  vi.useFakeTimers();
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe() {}
      disconnect() {}
    },
  );
  asked = [];
  // A request stays pending until its `answer` is called. Nothing resolves on its own.
  vi.spyOn(RequestHelper, 'getJSON').mockImplementation(
    (_, query) =>
      new Promise((resolve, reject) => {
        // The async `act` lets the state changes that follow the answer finish before the test
        // looks at the screen.
        const answer: Answer = (it) =>
          act(async () =>
            it instanceof Error ? reject(it) : resolve({ data: it, page: '1', per_page: '2' } as never),
          );
        asked.push({ query, answer });
      }),
  );
});
afterEach(() => {
  // Unmounting comes before the real clock returns, so that the hook's cleanup clears its timer on
  // the clock that set it.
  cleanup();
  vi.useRealTimers();
  vi.restoreAllMocks();
  // The hook takes its first filters from the address, so one left behind would filter the next
  // test's table.
  RequestHelper.navigationReplace('/');
});

/**
 * The address has to be set before rendering, because the hook reads its filters only once, in its
 * initial state.
 */
const open = (address: string) => {
  RequestHelper.navigationReplace(address);
  return render(
    <InLanguage messages={texts}>
      <Guests />
    </InLanguage>,
  );
};
const type = (value: string) =>
  fireEvent.change(screen.getByLabelText('Filter by Name'), { target: { value } });
const wait = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));
/**
 * Empty cells are dropped, as these guests have only names to show.
 */
const names = () =>
  screen
    .queryAllByRole('cell')
    .map((cell) => cell.textContent)
    .filter(Boolean);
const address = () => decodeURIComponent(location.pathname + location.search);
const people = (...all: string[]) => all.map((name, id) => ({ id, name }));

it('asks once for what is typed, at once for a page, and keeps the filters in the address', async () => {
  // `company` is kept through `keeps`, while `bogus` is neither kept nor a column and so falls out
  // of both the request and the address.
  open('/guests?company=42&name=An&bogus=1&people%5Bemail%5D=x');
  const paged = { page: 1, per_page: 2, sorted: [], company: '42' };
  expect(asked.map(({ query }) => query)).toEqual([{ ...paged, name: 'An', 'people[email]': 'x' }]);
  expect(address()).toBe('/guests?company=42&name=An&people[email]=x');
  await asked[0]?.answer(people('Ana', 'Anton'));
  expect(names()).toEqual(['Ana', 'Anton']);

  fireEvent.click(screen.getByRole('button', { name: 'Next' }));
  expect(asked[1]?.query).toMatchObject({ page: 2, name: 'An' });
  // Each change starts the 500 ms anew, so 400 ms after every one of them nothing has been asked
  // for. The last 100 ms complete the pause after "Bo", and the four changes make one request, for
  // the first page again.
  for (const text of ['A', '', 'B', 'Bo']) {
    type(text);
    await wait(400);
  }
  expect(asked).toHaveLength(2);
  await wait(100);
  expect(asked.slice(2).map(({ query }) => query)).toEqual([{ ...paged, 'people[email]': 'x', name: 'Bo' }]);
  expect(address()).toBe('/guests?company=42&people[email]=x&name=Bo');
  // The newer answer comes first.
  await asked[2]?.answer(people('Bo'));
  // This answers the second request after the third was made: its turn, 2, is no longer the
  // latest, 3, so `ask` leaves the phase alone. The rows must stay those of "Bo".
  await asked[1]?.answer(people('Antje'));
  expect(names()).toEqual(['Bo']);
});

it('says why there are no rows, and tries again where that helps', async () => {
  open('/guests');
  // A failure must not read as an empty list, hence the check that "No data" is absent too.
  await asked[0]?.answer(new RequestError('Broken', 500));
  expect([names(), screen.queryByText('No data')]).toEqual([[], null]);
  fireEvent.click(screen.getByRole('button', { name: 'Retry' }));
  await asked[1]?.answer(people('Ana'));
  expect([names(), screen.queryByRole('alert')]).toEqual([['Ana'], null]);
  type('x');
  await wait(500);
  // Asking again wouldn't change a refusal, so no button is offered, and the text is the table's
  // own, not the one that came with the error.
  await asked[2]?.answer(new RequestError('Only for administrators', 403));
  expect(screen.getByRole('alert').textContent).toBe(texts['errors.unauthorized']);
  expect(screen.queryByRole('button', { name: 'Retry' })).toBeNull();
});

it('drops what was still to be asked for when the screen is left', async () => {
  // The one request is the opening one. The typed filter was still waiting, and unmounting clears
  // its timer.
  const { unmount } = open('/guests');
  type('x');
  unmount();
  await wait(500);
  expect(asked).toHaveLength(1);
});

it('writes days in English whatever the page speaks, and reads the same days back', async () => {
  // dayjs can switch only to a locale that has been loaded, so the import comes first.
  await import('dayjs/locale/de');
  dayjs.locale('de');
  const value = { start_range: '2027-03-01', end_range: '2027-12-31' };
  const query = queryOf([{ id: 'left_at', value }]);
  expect(query).toEqual({
    left_at: {
      start_range: expect.stringMatching(/^March 1, 2027 \S+$/),
      end_range: expect.stringMatching(/^December 31, 2027 \S+$/),
    },
  });
  // `readDay` cuts off the last word, the zone, before parsing, so "March 1, 2027" becomes
  // 2027-03-01 again without shifting to a neighbouring day.
  expect(filtersIn(query, columns)).toEqual([{ id: 'left_at', value }]);
  // A range needs both its days. If either can't be read, the whole filter is dropped.
  expect(filtersIn({ left_at: { start_range: 'soon', end_range: '' } }, columns)).toEqual([]);
  dayjs.locale('en');
});

// @vitest-environment jsdom
import { act, cleanup, render, screen } from '@testing-library/react';
import { MemoryRouter } from 'react-router';
import { afterEach, expect, it, vi } from 'vitest';
import { dispatch } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { RequestHelper } from '@/core/requests';
import { InEnglish } from '@/ui/text/InEnglish';
import { PastConferences } from './PastConferences';

afterEach(cleanup);

/**
 * The meeting's id stands in three places, as it does in a real hit: the store's type wants `id`
 * beside `_id`.
 */
const ended = (id: number, subject: string) => ({
  id,
  _id: id,
  highlight: {},
  _source: {
    id,
    subject,
    start_time: '2027-01-05T10:00:00Z',
    end_time: '2027-01-05T11:00:00Z',
    organizer: 'Ana Silva',
    participants: [],
  },
});
const page = (...data: object[]) =>
  ({ data, page: '1', per_page: '20', total: String(data.length) }) as never;

it('takes in a meeting that has ended in another window, and keeps what it shows when it can’t', async () => {
  vi.spyOn(Features, 'enabled').mockReturnValue(false);
  // Each answer is good for one request. An answer has to be queued before the event that asks for
  // it, since a spy without one would call the real method.
  const get = vi.spyOn(RequestHelper, 'getJSON').mockResolvedValueOnce(page(ended(1, 'Budget')));
  render(
    <MemoryRouter>
      <InEnglish>
        <PastConferences />
      </InEnglish>
    </MemoryRouter>,
  );
  await screen.findByText('Budget');
  get.mockResolvedValueOnce(page(ended(2, 'Standup'), ended(1, 'Budget')));
  dispatch({ type: 'UPCOMING_CONFERENCES_UDPATED', month: 0 });
  // Nothing is awaited before this check: the old list must stay while the new one is still
  // loading.
  expect(screen.getByText('Budget')).toBeTruthy();
  await screen.findByText('Standup');
  get.mockRejectedValueOnce(new Error('offline'));
  dispatch({ type: 'UPCOMING_CONFERENCES_UDPATED', month: 0 });
  // Without waiting for the third request, the last check could pass before anything had failed.
  await vi.waitFor(() => expect(get).toHaveBeenCalledTimes(3));
  // The last of these promises rejects, so they are awaited with `allSettled`; `act` lets React
  // finish what follows from them.
  await act(() => Promise.allSettled(get.mock.results.map(({ value }) => value)));
  expect(screen.getByText('Standup')).toBeTruthy();
});

// @vitest-environment jsdom
import { act, render, screen } from '@testing-library/react';
import { MemoryRouter, Route, Routes } from 'react-router';
import { afterEach, it, vi } from 'vitest';
import { RequestError, RequestHelper } from '@/core/requests';
import { InEnglish } from '@/ui/text/InEnglish';
import { WebinarPage } from './WebinarPage';

// Fake timers and spies outlast a test unless they are undone, and would then reach into the next
// one.
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

it('lets those who wait in, also after the service was away, and says when there is nothing to wait for', async () => {
  // Has to come before the render, so that timers set by the page are fake as well.
  vi.useFakeTimers();
  const webinar = { id: 1, subject: 'Open studio', is_webinar: true, is_past: false, is_active: false };
  const get = vi.spyOn(RequestHelper, 'getJSON').mockResolvedValue(webinar);
  render(
    <InEnglish>
      <MemoryRouter initialEntries={['/webinar/123?participant_key=k']}>
        <Routes>
          <Route path="/webinar/:pin" element={<WebinarPage />} />
        </Routes>
      </MemoryRouter>
    </InEnglish>,
  );
  // The async variant also lets promises settle between timers, and `act` has React apply the
  // resulting updates before the next lookup.
  const later = () => act(() => vi.advanceTimersByTimeAsync(10_000));
  await later();
  // Holds for a single call; after it the lasting answer from above applies again.
  get.mockRejectedValueOnce(new TypeError('Failed to fetch'));
  await later();
  // `getByText` throws when nothing matches, so the lookup is itself the assertion.
  screen.getByText('Open studio');
  get.mockResolvedValueOnce({ ...webinar, subject: 'Open studio, moved' });
  await later();
  screen.getByText('Open studio, moved');
  // Without "Once" this refusal stays for all later calls.
  get.mockRejectedValue(new RequestError('There is no such meeting.', 404));
  await later();
  screen.getByText('Live stream is offline...');
});

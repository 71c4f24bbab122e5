// @vitest-environment jsdom
import { act, render, screen } from '@testing-library/react';
import { MemoryRouter, Route, Routes } from 'react-router';
import { afterEach, it, vi } from 'vitest';
import { RequestError, RequestHelper } from '@/core/requests';
import { ConferenceCallActions } from '@/meeting/state';
import { InEnglish } from '@/ui/text/InEnglish';
import { LiveStreamPage } from './LiveStreamPage';

// Fake timers and spies would otherwise leak into the next test.
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

it('tells those who wait how things stand, also after the service was away, and when there is nothing to wait for', async () => {
  vi.useFakeTimers();
  const webinar = {
    id: 1,
    subject: 'Open studio',
    agenda: 'Ten rooms in forty minutes',
    organizer: 'Hanna Berg',
    is_webinar: true,
    is_past: false,
    is_active: false,
  };
  // Both ends of the subscription are stubbed, so what the page shows here comes from the answers
  // of getJSON alone.
  vi.spyOn(ConferenceCallActions, 'subscribe').mockReturnValue(undefined);
  vi.spyOn(ConferenceCallActions, 'unsubscribe').mockReturnValue(undefined);
  // This answer holds for every request that has no answer of its own: the Once variants below
  // replace it for a single request.
  const get = vi.spyOn(RequestHelper, 'getJSON').mockResolvedValue(webinar);
  render(
    <InEnglish>
      <MemoryRouter initialEntries={['/webinar/123?participant_key=k']}>
        <Routes>
          <Route path="/webinar/:pin" element={<LiveStreamPage />} />
        </Routes>
      </MemoryRouter>
    </InEnglish>,
  );
  // Ten seconds pass within act, so that the state changes they cause are rendered before the next
  // check.
  const later = () => act(() => vi.advanceTimersByTimeAsync(10_000));
  await later();
  get.mockRejectedValueOnce(new TypeError('Failed to fetch'));
  await later();
  // getByText throws when the text is absent, so these calls are the assertions: one failed
  // request leaves the details on the page.
  for (const text of ['Open studio', 'Ten rooms in forty minutes', 'Hanna Berg']) screen.getByText(text);
  get.mockResolvedValueOnce({ ...webinar, subject: 'Open studio, moved' });
  await later();
  screen.getByText('Open studio, moved');
  // From here on each request fails with a 404, which, unlike the failed fetch above, puts an end
  // to the waiting.
  get.mockRejectedValue(new RequestError('There is no such meeting.', 404));
  await later();
  screen.getByText('Live stream is offline...');
});

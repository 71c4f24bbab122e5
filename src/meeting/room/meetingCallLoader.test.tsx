// @vitest-environment jsdom
import { act, cleanup, render, screen } from '@testing-library/react';
import { MemoryRouter, Route, Routes } from 'react-router';
import { afterEach, expect, it, onTestFinished, vi } from 'vitest';
import { dispatch } from '@/core/dispatcher';
import { applyDefaultFeatureFlags } from '@/core/features';
import { RequestError, RequestHelper } from '@/core/requests';
import { ConferenceCallActions } from '@/meeting/state';
import { InEnglish } from '@/ui/text/InEnglish';
import { MeetingCallLoader } from './MeetingCallLoader';

// Media stays out of these tests, which are about the request for the call and the address.
vi.mock('./connectMedia', () => ({ connectMedia: () => undefined }));
// This text marks that the loader has got its call and handed over to MeetingApp, so the tests
// below wait for it.
vi.mock('./MeetingApp', () => ({ MeetingApp: () => 'At the door' }));

afterEach(cleanup);

const AtTheDoor = () => (
  <InEnglish>
    <MemoryRouter initialEntries={['/conf/call/123']}>
      <Routes>
        <Route path="/conf/call/:pin" element={<MeetingCallLoader />} />
      </Routes>
    </MemoryRouter>
  </InEnglish>
);

// The last column is what remains of the query. From a link, skipJoin is taken out and the name
// stays; after goToCall for the same call it is kept. In the third row the button led to 1234, so
// the link to 123 gains nothing from it and loses all three parameters.
it.each([
  ['a link', () => RequestHelper.navigate('/conf/call/123?skipJoin=true&name=Ana'), '?name=Ana'],
  ['a button', () => RequestHelper.goToCall(123, { skipJoin: true }), '?skipJoin=true'],
  [
    'a link, after a button that led elsewhere',
    () => {
      RequestHelper.goToCall(1234, { skipJoin: true });
      RequestHelper.navigate('/conf/call/123?skip_join=true&computerAudio=true&joinViewOnly=true');
    },
    '',
  ],
])('lets %s say of joining at once what it may: %#', async (_, go, search) => {
  applyDefaultFeatureFlags();
  // The history outlives a single row, so each one starts from an address outside the call.
  RequestHelper.navigate('/conf');
  vi.spyOn(RequestHelper, 'getJSON').mockResolvedValue({ id: 1, is_active: false });
  go();
  render(<AtTheDoor />);
  await screen.findByText('At the door');
  // The search is read from RequestHelper's history, because the MemoryRouter above keeps a
  // location of its own that go() doesn't touch.
  expect(RequestHelper.history.location.search).toBe(search);
});

it('has nobody wait for a meeting that was called off', async () => {
  const get = vi.spyOn(RequestHelper, 'getJSON').mockResolvedValue({ id: 1, is_active: false });
  render(<AtTheDoor />);
  const reloadWith = async (error: Error) => {
    // Only the next request fails; those after it get the resolved call again.
    get.mockRejectedValueOnce(error);
    await act(async () => ConferenceCallActions.reload());
  };
  await screen.findByText('At the door');
  // A failed connection says nothing about the meeting, so it stays on the screen. The 404 below
  // is an answer about the meeting itself and replaces it.
  await reloadWith(new TypeError('Failed to fetch'));
  expect(screen.queryByText('At the door')).not.toBeNull();
  await reloadWith(new RequestError('There is no such meeting.', 404));
  await screen.findByText('Oops, incorrect access code');
});

it('says that the service can’t be reached, and opens the meeting once it can', async () => {
  // The clock is replaced before the loader mounts, so that the timers it sets can be moved on by
  // hand. The real one comes back even if an expectation fails.
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  act(() => dispatch({ type: 'RESET_CONFERENCE_CALL_STORES' }));
  const get = vi.spyOn(RequestHelper, 'getJSON').mockRejectedValue(new TypeError('Failed to fetch'));
  render(<AtTheDoor />);
  await act(() => vi.advanceTimersByTimeAsync(4_000));
  expect(document.body.textContent).toContain('We can’t reach the service.');
  get.mockResolvedValue({ id: 1, is_active: false });
  // Nothing but time passes between the mock's new answer and this check, so the loader has to ask
  // again by itself within four seconds.
  await act(() => vi.advanceTimersByTimeAsync(4_000));
  expect(document.body.textContent).toBe('At the door');
});

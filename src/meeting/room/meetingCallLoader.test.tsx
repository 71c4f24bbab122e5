// @vitest-environment jsdom
import { act, render, screen } from '@testing-library/react';
import { MemoryRouter, Route, Routes } from 'react-router';
import { expect, it, vi } from 'vitest';
import { RequestError, RequestHelper } from '@/core/requests';
import { ConferenceCallActions } from '@/meeting/state';
import { InEnglish } from '@/ui/text/InEnglish';
import { MeetingCallLoader } from './MeetingCallLoader';

vi.mock('./connectMedia', () => ({ connectMedia: () => undefined }));
vi.mock('./MeetingApp', () => ({ MeetingApp: () => 'At the door' }));

it('has nobody wait for a meeting that was called off', async () => {
  const get = vi.spyOn(RequestHelper, 'getJSON').mockResolvedValue({ id: 1, is_active: false });
  render(
    <InEnglish>
      <MemoryRouter initialEntries={['/conf/call/123']}>
        <Routes>
          <Route path="/conf/call/:pin" element={<MeetingCallLoader />} />
        </Routes>
      </MemoryRouter>
    </InEnglish>,
  );
  const reloadWith = async (error: Error) => {
    get.mockRejectedValueOnce(error);
    await act(async () => ConferenceCallActions.reload());
  };
  await screen.findByText('At the door');
  await reloadWith(new TypeError('Failed to fetch'));
  expect(screen.queryByText('At the door')).not.toBeNull();
  await reloadWith(new RequestError('There is no such meeting.', 404));
  await screen.findByText('Oops, incorrect access code');
});

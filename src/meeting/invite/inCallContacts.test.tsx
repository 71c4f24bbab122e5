// @vitest-environment jsdom
import { act, cleanup, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { ContactStore } from '@/addressbook';
import { dispatch } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { RequestHelper } from '@/core/requests';
import { ParticipantActions } from '@/meeting/state';
import { InEnglish } from '@/ui/text/InEnglish';
import { InviteButtons } from './InCallContactList';

// The order counts: the stores are reset before the meeting and Kim are put in, and rendering
// comes last because the contact is looked up in the store at that moment.
beforeEach(() => {
  // Turns on every feature that is asked about, so the buttons depend on Kim's data alone.
  vi.spyOn(Features, 'enabled').mockReturnValue(true);
  dispatch({ type: 'RESET_CONFERENCE_CALL_STORES' });
  dispatch({ type: 'RECEIVE_CONFERENCE_CALL', conferenceCall: { id: 7 } });
  dispatch({
    type: 'RECEIVE_CONTACTS',
    contacts: [
      { id: 5, name: 'Kim', email: 'kim@x.example', home_phone: '4930555010', mobile_phone: '46405550' },
    ],
  });
  render(<InviteButtons contact={ContactStore.find(5)!} />, { wrapper: InEnglish });
});
afterEach(cleanup);

/** How the call to Kim goes. */
const dialled = (dialout_status: 'dialed' | 'noanswer') =>
  act(() =>
    dispatch({
      type: 'RECEIVE_PARTICIPANTS',
      participants: [
        {
          id: 9,
          meeting_id: 7,
          person_id: 5,
          name: 'Kim',
          dialout_phone_number: '+46405550',
          dialout_status,
        },
      ],
    }),
  );
const button = (name: string) => screen.getByRole('button', { name });

it('calls somebody once, and again as the same participant', async () => {
  const dialOut = vi.spyOn(ParticipantActions, 'dialOut').mockResolvedValue(undefined);
  await userEvent.dblClick(button('Call by phone'));
  const target = { country_code: 'SE', phone_number: '46405550' };
  // Kim has two numbers, and the mobile one is expected. Nobody was dialled yet, so no
  // participant_id is in the request.
  expect(dialOut.mock.calls[0]).toEqual([{ contact_id: 5, target }]);

  // While the call is 'dialed' the status replaces the buttons; 'noanswer' brings them back, which
  // the next click relies on.
  dialled('dialed');
  expect(screen.getByRole('status').textContent).toBe('Calling...');
  dialled('noanswer');
  await userEvent.click(button('Call by phone'));
  expect(dialOut.mock.lastCall).toEqual([{ participant_id: 9, contact_id: 5, target }]);
});

it('invites by mail, and says so only when it was sent', async () => {
  // The first request fails and later ones succeed, so one test covers both outcomes.
  const put = vi
    .spyOn(RequestHelper, 'putJSON')
    .mockRejectedValueOnce(new Error('away'))
    .mockResolvedValue(null);
  await userEvent.click(button('Invite by email'));
  expect(screen.queryByRole('status')).toBeNull();
  await userEvent.dblClick(button('Invite by email'));
  // One failed request and one from the double click make two: the second press of the pair must
  // not send again.
  expect(put).toHaveBeenCalledTimes(2);
  expect(put.mock.lastCall).toEqual([
    '/conf/add_participants',
    expect.objectContaining({ participants: [5] }),
  ]);
  // The notice stands in place of the buttons, so none of them can be found beside it.
  expect(screen.getByRole('status').textContent).toBe('Sent');
  expect(screen.queryByRole('button', { name: 'Call into this meeting' })).toBeNull();
});

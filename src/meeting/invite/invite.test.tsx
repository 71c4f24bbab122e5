// @vitest-environment jsdom
import { cleanup, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ContactActions, ContactStore } from '@/addressbook';
import { dispatch } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import { ParticipantActions } from '@/meeting/state';
import { openMeeting, person, receive } from '@/meeting/state/testMeeting';
import { InEnglish } from '@/ui/text/InEnglish';
import { AddedContactsActions, AddedContactsStore } from './AddedContactsStore';
import { DialOutForm } from './DialOutForm';
import { InviteContactsForm } from './InviteContactsForm';

// Gives both tests an open meeting that allows dialling to two countries, one participant, and Ada
// as contact 5. Console errors are silenced because a request is made to fail on purpose below.
beforeEach(() => {
  openMeeting({ dialout_country_codes: ['GB', 'US'] });
  receive(person(1));
  dispatch({ type: 'RECEIVE_CONTACTS', contacts: [{ id: 5, name: 'Ada', email: 'ada@example.com' }] });
  vi.spyOn(console, 'error').mockImplementation(() => undefined);
});
afterEach(() => {
  cleanup();
  // Puts the spied methods back, so that the answers prepared in one test don't reach into the
  // next.
  vi.restoreAllMocks();
});

test('calls the number that was there at the press, and keeps what is typed meanwhile', async () => {
  const user = userEvent.setup();
  const dialled = vi.spyOn(ParticipantActions, 'dialOut').mockResolvedValue(undefined);
  // Holds the resolve function of the pending request, so the test itself decides when the service
  // answers.
  let answer = (_: unknown) => {};
  vi.spyOn(RequestHelper, 'postJSON').mockReturnValue(new Promise((resolve) => (answer = resolve)) as never);
  render(<DialOutForm isGuest={false} />, { wrapper: InEnglish });
  const [field, call] = [screen.getByLabelText('Phone number'), screen.getByText('Call now')];
  await user.type(field, '41555');
  expect(screen.getByRole('alert').textContent).toBe('Please enter a valid phone number');
  // The number is still incomplete here, and this press must dial nobody: the list of calls at the
  // end holds a single entry.
  await user.click(call);
  await user.type(field, '50147');
  expect(screen.queryByRole('alert')).toBeNull();
  await user.click(call);
  // Typed after the press and before the answer: the field goes from 4155550147 to 4155550148. The
  // call must still go to the number ending in 7, while the field keeps the 8.
  await user.type(field, '{Backspace}8');
  answer([{ id: 9, name: '+14155550147', mobile_phone: '+14155550147' }]);
  await vi.waitFor(() => expect(dialled).toHaveBeenCalled());
  expect(dialled.mock.calls).toEqual([
    [{ contact_id: 9, target: { country_code: 'us', phone_number: '+14155550147' } }],
  ]);
  expect((field as HTMLInputElement).value).toBe('4155550148');
});

test('keeps whom it could not invite, and waits for those who are still being created', async () => {
  const user = userEvent.setup();
  // A breakout room, 50, inside meeting 7. The invitation is expected to name the main meeting,
  // which the check for id 7 below confirms.
  openMeeting({ id: 50, is_breakout: true, primary_conference_call_id: 7 });
  receive(person(1, { meeting_id: 50 }));
  const sent = vi
    .spyOn(RequestHelper, 'putJSON')
    .mockRejectedValueOnce(new Error('away'))
    .mockResolvedValue(null);
  let answer = (_: unknown) => {};
  vi.spyOn(RequestHelper, 'postJSON').mockReturnValue(new Promise((resolve) => (answer = resolve)) as never);
  render(<InviteContactsForm isGuest={false} autoFocus={false} />, { wrapper: InEnglish });
  AddedContactsActions.add(5);
  const send = await screen.findByText('Send invitations');
  await user.click(send);
  expect((await screen.findByRole('alert')).textContent).toContain('error communicating');
  expect(AddedContactsStore.getAddedContacts()).toEqual([5]);

  // Bo exists only locally at this point, since the request that creates him is held open. He is
  // chosen under his provisional id.
  const { created } = ContactActions.begin({ name: 'Bo', email: 'bo@example.com' });
  AddedContactsActions.add(ContactStore.findCreated(created!._uuid)!.id);
  await user.click(screen.getByText('Send invitations'));
  // Still only the failed request: the second sending waits until Bo is created. His answer then
  // brings number 6, and both contacts go out together.
  expect(sent).toHaveBeenCalledTimes(1);
  answer([{ id: 6, name: 'Bo', email: 'bo@example.com' }]);
  await vi.waitFor(() => expect(sent).toHaveBeenCalledTimes(2));
  expect(sent.mock.calls[1]?.[1]).toMatchObject({ id: 7, participants: [5, 6] });
  await vi.waitFor(() => expect(AddedContactsStore.getAddedContacts()).toEqual([]));
});

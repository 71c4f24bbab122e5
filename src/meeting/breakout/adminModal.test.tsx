// @vitest-environment jsdom
import { act, cleanup, render, screen, within } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { afterEach, expect, test, vi } from 'vitest';
import { dispatch } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import { InCallModalActions, InCallModalsStore } from '@/meeting/state';
import { openMeeting, person, receive, update } from '@/meeting/state/testMeeting';
import { InEnglish } from '@/ui/text/InEnglish';
import { BreakoutAdminModal } from './BreakoutAdminModal';
import { BreakoutStore } from './BreakoutStore';

// Takes the rendered dialog out of the page, so that the next test doesn't find its buttons twice.
afterEach(cleanup);

/**
 * Searches within one room only. The section's `aria-label` makes it a region with the room's
 * name.
 */
const column = (name: string) => within(screen.getByRole('region', { name }));

test('spreads everybody but the host who does it, and follows what other hosts change', async () => {
  // No room is open at first, so the dialog begins with the question of how many.
  const rooms = vi.spyOn(RequestHelper, 'getJSON').mockResolvedValue([]);
  openMeeting();
  receive(
    person(1, { person_id: 11, role: 'moderator', name: 'Hanna' }),
    person(2, { person_id: 12, name: 'Ines' }),
    person(3, { person_id: 13, name: 'Kwame' }),
  );
  InCallModalActions.showBreakoutAdmin();
  render(<BreakoutAdminModal />, { wrapper: InEnglish });
  // The form is left as it stands: two rooms, filled automatically.
  await userEvent.click(await screen.findByRole('button', { name: 'Next' }));
  // `getByText` throws when nothing matches, so this line is a check without an `expect`.
  column('Main room').getByText('Hanna');
  // Absence needs `queryByText`, which gives null instead of throwing.
  expect(column('Main room').queryByText('Ines')).toBeNull();
  await userEvent.click(screen.getByRole('button', { name: 'Start over' }));

  // another host opens a room
  const prices = { id: 50, name: 'Prices', person_ids: [12], locked_person_ids: [] };
  // Set before the update below, because that update is what makes the dialog ask for the rooms
  // again.
  rooms.mockResolvedValue([prices]);
  act(() => update({ id: 2, msg_type: 'partial', breakout_invitation_conference_call_id: 50 }));
  // The answer comes asynchronously, so the test has to wait for the column.
  await screen.findByRole('region', { name: 'Prices' });
  column('Prices').getByText('Ines');

  // and has everybody back
  expect(InCallModalsStore.getActive()).toBe('IN_CALL_MODALS_BREAKOUT_ADMIN');
  // With its only room closed, the dialog is expected to go by itself.
  act(() => dispatch({ type: 'BREAKOUT_CLOSED', breakoutId: 50 }));
  expect(InCallModalsStore.getActive()).toBeFalsy();
  // an answer from before is late
  act(() => dispatch({ type: 'BREAKOUT_ROOMS_RECEIVED', rooms: [prices] }));
  // The store keeps 50 among the closed rooms and filters it out of the late list.
  expect(BreakoutStore.getRooms()).toEqual([]);
});

test('a plan whose window was closed while its rooms opened is no plan any more', async () => {
  vi.spyOn(RequestHelper, 'getJSON').mockResolvedValue([]);
  // Stands in until the promise below is made, which at once puts its own `resolve` here. The test
  // thereby chooses when the request is answered.
  let open = (_rooms: object[]) => {};
  vi.spyOn(RequestHelper, 'postJSON').mockReturnValue(
    new Promise((resolve) => {
      open = resolve;
    }),
  );
  openMeeting();
  receive(person(1, { person_id: 11, role: 'moderator' }), person(2, { person_id: 12 }));
  const { unmount } = render(<BreakoutAdminModal />, { wrapper: InEnglish });
  await userEvent.click(await screen.findByRole('button', { name: 'Next' }));
  await userEvent.click(screen.getByRole('button', { name: 'Open rooms' }));
  // The request is still pending here, so the window goes before any room is open.
  unmount();
  // The plan has the two rooms that the form suggests, and it is kept because nothing has opened
  // yet.
  expect(BreakoutStore.getPlan()).toHaveLength(2);
  open([{ id: 50, name: 'Room 1', person_ids: [12] }]);
  // The answer reaches the store even though the dialog is gone, but only after the promise has
  // settled.
  await vi.waitFor(() => expect(BreakoutStore.getRooms()).toHaveLength(1));
  // A list with at least one room empties the plan; an empty list would have left it.
  expect(BreakoutStore.getPlan()).toEqual([]);
});

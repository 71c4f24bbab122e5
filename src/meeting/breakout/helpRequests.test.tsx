// @vitest-environment jsdom
import { act, cleanup, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { afterEach, expect, test } from 'vitest';
import { dispatch } from '@/core/dispatcher';
import { InCallModalActions, InCallModalsStore } from '@/meeting/state';
import { openMeeting, person, receive } from '@/meeting/state/testMeeting';
import { InEnglish } from '@/ui/text/InEnglish';
import { BreakoutHelpRequestModal } from './BreakoutHelpRequestModal';
import './BreakoutStore';

afterEach(cleanup);

/**
 * No open dialog reads as null here, also where the store gives undefined, so `toBeNull` covers
 * both.
 */
const active = () => InCallModalsStore.getActive() ?? null;
const ask = (id: number, name: string) =>
  act(() =>
    dispatch({
      type: 'BREAKOUT_HELP_REQUEST',
      data: { breakout: { id, subject: `Room ${id}` }, person: { name } },
    }),
  );
const takeBack = (breakoutId: number) =>
  act(() => dispatch({ type: 'BREAKOUT_CANCEL_HELP_REQUEST', breakoutId }));

test('calls for help wait in a line, and one that was taken back is gone everywhere', async () => {
  openMeeting();
  receive(person(1, { role: 'moderator' }));
  ask(1, 'Ines');
  ask(2, 'Kwame');
  ask(3, 'Yuki');
  render(<BreakoutHelpRequestModal />, { wrapper: InEnglish });
  await screen.findByText('Ines in Room 1 asked for help.');
  // Kwame's call is second in line behind the dialog for Ines, so it has to leave the queue
  // itself: "Not now" must lead from Ines straight to Yuki.
  takeBack(2);
  await userEvent.click(screen.getByRole('button', { name: 'Not now' }));
  await screen.findByText('Yuki in Room 3 asked for help.');
  // This one is on screen, so taking it back must close the dialog, and nobody is left in line.
  takeBack(3);
  expect(active()).toBeNull();

  // also one that still waits behind another dialog
  act(InCallModalActions.showBreakoutAdmin);
  ask(1, 'Ines');
  // The call is taken back while the admin window is still active, so hiding that window must not
  // bring it up.
  takeBack(1);
  act(InCallModalActions.hideBreakoutAdmin);
  expect(active()).toBeNull();
});

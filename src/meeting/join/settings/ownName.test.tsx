// @vitest-environment jsdom
import { render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { expect, it, vi } from 'vitest';
import { openMeeting, person, receive } from '@/meeting/state/testMeeting';
import { Account } from '@/session/account';
import { InEnglish } from '@/ui/text/InEnglish';
import { OwnName } from './OwnName';

it('says at the field why a name is refused', async () => {
  // The component renders nothing for anybody but guests.
  vi.spyOn(Account, 'isGuest').mockReturnValue(true);
  openMeeting();
  receive(person(1, { name: 'Ada' }));
  render(<OwnName onChanged={() => {}} />, { wrapper: InEnglish });
  const user = userEvent.setup();
  await user.click(screen.getByText('Change'));
  const field = screen.getByRole('textbox');
  // The field starts with Ada, and typing would add to it.
  await user.clear(field);
  // Enter submits the form. `updateName` isn't mocked, so the refusal takes its real way through
  // the store's ERROR event.
  await user.type(field, 'Guest 7{Enter}');
  expect(screen.getByRole('alert').textContent).toContain('name');
  // Looked up anew, so it holds whether the form stayed or was built again.
  expect(document.activeElement).toBe(screen.getByRole('textbox'));
});

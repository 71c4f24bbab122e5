// @vitest-environment jsdom
import { act, cleanup, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { dispatch } from '@/core/dispatcher';
import { RequestError, RequestHelper } from '@/core/requests';
import { InEnglish } from '@/ui/text/InEnglish';
import { TwoFactorSettings } from './security/TwoFactorSettings';

/**
 * Both ends of the promise that the latest `putJSON` call returned. Each test decides through them
 * when and how the request ends.
 */
let answer: { give: (account: object) => void; refuse: (error: Error) => void };

// Every test starts with a save under way: the account is in the store, the form is drawn, and its
// button has been pressed.
beforeEach(async () => {
  vi.spyOn(RequestHelper, 'putJSON').mockImplementation(
    () =>
      new Promise((give, refuse) => {
        answer = { give: give as never, refuse };
      }),
  );
  // The id matters: an answer for account 1 counts as saved, one for account 2 as failed.
  dispatch({ type: 'RECEIVE_ACCOUNT', account: { id: 1, otp_enabled: false } });
  render(
    <InEnglish>
      <TwoFactorSettings />
    </InEnglish>,
  );
  await userEvent.click(screen.getByRole('button', { name: 'Save' }));
});

afterEach(cleanup);

it('says saved of what was saved, though another request about the account failed meanwhile', async () => {
  // Arrives while the save is still waiting, and must not be taken for its result.
  act(() => dispatch({ type: 'RECEIVE_ACCOUNT_ERROR', error: 'errors.sign_in.request_failure' }));
  await act(async () => answer.give({ id: 1, otp_enabled: false }));
  expect(screen.getByRole('alert').textContent).toBe('Your settings have been saved');
});

it.each([
  ['was refused', () => answer.refuse(new RequestError('no', 422))],
  ['changed somebody else', () => answer.give({ id: 2, otp_enabled: false })],
])('says that it failed when it %s, and lets one try again', async (_, settle) => {
  // The async `act` lets the promise's followers run and React draw again before the alert is
  // read.
  await act(async () => settle());
  expect(screen.getByRole('alert').textContent).toMatch(/unexpected error/);
  expect((screen.getByRole('button', { name: 'Save' }) as HTMLButtonElement).disabled).toBe(false);
});

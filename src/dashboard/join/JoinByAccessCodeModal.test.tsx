// @vitest-environment jsdom
import { act, cleanup, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { afterEach, beforeEach, expect, it, type MockInstance, vi } from 'vitest';
import { applyDefaultFeatureFlags } from '@/core/features';
import { Platform } from '@/core/platform';
import { RequestError, RequestHelper } from '@/core/requests';
import { ModalActions, ModalHost } from '@/ui/modal';
import { InEnglish } from '@/ui/text/InEnglish';
import { JoinByAccessCodeModal } from './JoinByAccessCodeModal';

/**
 * Settles the check that was asked for last. The tests call it themselves, so they can act while a
 * check is still pending.
 */
let answer: { give: () => void; refuse: (error: Error) => void };
let check: MockInstance;
let goToCall: MockInstance;

beforeEach(() => {
  // Without screen sharing the dialog leaves out its options button, which keeps these tests to
  // the field and the main button.
  vi.spyOn(Platform, 'canShareScreen').mockReturnValue(false);
  vi.spyOn(Platform, 'supportsVideo').mockReturnValue(true);
  // Replaced so that a successful join records its arguments instead of leaving the page.
  goToCall = vi.spyOn(RequestHelper, 'goToCall').mockReturnValue();
  check = vi.spyOn(RequestHelper, 'putJSON').mockImplementation(
    () =>
      new Promise((resolve, reject) => {
        // Each new request overwrites the handle, so an earlier promise can no longer be settled
        // once a second one has begun.
        answer = { give: () => resolve({} as never), refuse: reject };
      }),
  );
  applyDefaultFeatureFlags();
  render(
    <InEnglish>
      <ModalHost />
    </InEnglish>,
  );
  act(() => ModalActions.show(<JoinByAccessCodeModal />));
});
afterEach(() => {
  // The failure cases end with the dialog still open, so it is hidden before the tree is
  // unmounted.
  act(() => ModalActions.hide());
  cleanup();
});
const field = () => screen.getByLabelText('Enter access code');

it('joins with the digits that were checked, whatever the field holds by then', async () => {
  const user = userEvent.setup();
  // Spaces and the hyphen must go, while the leading zeros and all 20 digits must stay. Read as a
  // number, the code would lose both its zeros and its precision.
  await user.type(field(), '0012 345-678 901 234 5678{Enter}');
  expect(check).toHaveBeenCalledWith('/login/verify_pin', { pin: '00123456789012345678' });
  // Typed while the first check is pending: the second Enter must not send another request, and
  // the added 99 must not reach the call.
  await user.type(field(), '99{Enter}');
  await act(async () => answer.give());
  expect([check.mock.calls.length, goToCall.mock.calls, screen.queryByRole('dialog')]).toEqual([
    1,
    [['00123456789012345678', { skipJoin: true }]],
    null,
  ]);
});

// Only the refusal with status 404 counts as a wrong code here; a failure to connect gets words
// that don't blame the code.
it.each([
  ['that a code is wrong', new RequestError('no', 404), 'The access code entered is not valid.'],
  [
    'that it could not be checked',
    new TypeError('offline'),
    "The access code couldn't be checked. Please try again.",
  ],
])('says %s, and lets one try again', async (_, error, words) => {
  const user = userEvent.setup();
  await user.type(field(), '123{Enter}');
  await act(async () => answer.refuse(error));
  expect([screen.getByRole('alert').textContent, goToCall.mock.calls.length]).toEqual([words, 0]);
  // The field keeps 123 after the failure, so adding 4 must send 1234.
  await user.type(field(), '4{Enter}');
  expect(check.mock.lastCall?.[1]).toEqual({ pin: '1234' });
});

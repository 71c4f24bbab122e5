// @vitest-environment jsdom
import { act, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { expect, it, vi } from 'vitest';
import { RequestHelper } from '@/core/requests';
import { InEnglish } from '@/ui/text/InEnglish';
import { AccessCodeForm } from './AccessCodeForm';

it('goes to the meeting whose code was checked, whatever the field holds by then', async () => {
  // Takes its real value as soon as the promise below is made. Until the test calls it, the check
  // stays pending.
  let answer = () => {};
  vi.spyOn(RequestHelper, 'putJSON').mockReturnValue(
    new Promise((resolve) => {
      answer = () => resolve({} as never);
    }),
  );
  const goToCall = vi.spyOn(RequestHelper, 'goToCall').mockReturnValue();
  const user = userEvent.setup();
  render(
    <InEnglish>
      <AccessCodeForm />
    </InEnglish>,
  );
  // Enter submits "123 456"; the "99" is typed while the check is still pending.
  await user.type(screen.getByRole('textbox'), '123 456{Enter}99');
  await act(async () => answer());
  // The space is gone, and so is what was typed after submitting.
  expect(goToCall.mock.calls).toEqual([['123456']]);
});

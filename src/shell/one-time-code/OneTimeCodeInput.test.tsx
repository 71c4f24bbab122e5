// @vitest-environment jsdom
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { afterEach, expect, it, vi } from 'vitest';
import { InEnglish } from '@/ui/text/InEnglish';
import { OneTimeCodeInput } from './OneTimeCodeInput';

afterEach(cleanup);

/**
 * Draws a row of six and hands back ways to read it. `code` writes an underscore for an empty box,
 * so gaps stay visible, and `sent` keeps just the codes that were reported as complete.
 */
function show() {
  const onChange = vi.fn();
  render(<OneTimeCodeInput length={6} allowedCharacters="numeric" onChange={onChange} />, {
    wrapper: InEnglish,
  });
  const boxes = screen.getAllByRole<HTMLInputElement>('textbox');
  return {
    user: userEvent.setup(),
    boxes,
    code: () => boxes.map((box) => box.value || '_').join(''),
    sent: () => onChange.mock.calls.filter(([, complete]) => complete).map(([code]) => code),
  };
}

it('moves on from box to box, and is complete with the last one alone', async () => {
  // The `x` doesn't fit, so the third box stays empty and keeps the focus, and the 3 lands there.
  const { user, boxes, code, sent } = show();
  await user.keyboard('12x3456');
  expect([code(), sent()]).toEqual(['123456', ['123456']]);

  // The code is full after this change too, but box 1 isn't the last, so nothing more is sent.
  await user.click(boxes[1]!);
  await user.keyboard('9');
  expect([code(), sent()]).toEqual(['193456', ['123456']]);

  // The first Backspace empties box 5 itself. The next two each find an empty box, step back and
  // empty the one before: 5 to 4, then 4 to 3.
  await user.click(boxes[5]!);
  await user.keyboard('{Backspace}{Backspace}{Backspace}');
  expect(code()).toBe('193___');
  expect(boxes[3]).toHaveProperty('value', '');
  expect(document.activeElement).toBe(boxes[3]);
});

it('takes a code that is pasted or filled in, over an earlier one too', async () => {
  const { user, boxes, code, sent } = show();
  // A paste fills from the first box, whichever box receives it.
  await user.click(boxes[3]!);
  await user.paste('12 34 56');
  await user.paste('654-321');
  expect(code()).toBe('654321');
  // A part doesn't overwrite what is there.
  await user.paste('00');
  expect(code()).toBe('654321');
  // The browser's own filling-in of a code from a message.
  fireEvent.change(boxes[0]!, { target: { value: '111222' } });
  expect([code(), sent().at(-1)]).toEqual(['111222', '111222']);
});

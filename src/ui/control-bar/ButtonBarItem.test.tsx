// @vitest-environment jsdom
import { cleanup, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { afterEach, expect, it, vi } from 'vitest';
import { InEnglish } from '../text/InEnglish';
import { ButtonBarItem } from './index';

// The queries on `screen` search the whole page, so a button left over from one test could be
// found by the next.
afterEach(cleanup);

it('says why it can not be pressed, and is not', async () => {
  const press = vi.fn();
  const props = {
    label: 'button_bar.audio',
    icon: 'microphone-slash',
    state: 'off',
    onClick: press,
  } as const;
  const { rerender } = render(<ButtonBarItem {...props} />, { wrapper: InEnglish });
  // The state "off" on a real button gives aria-pressed "false", which this query asks for; this
  // press is the one counted below.
  await userEvent.click(screen.getByRole('button', { name: 'Audio', pressed: false }));
  rerender(<ButtonBarItem {...props} disabled tooltip="button_bar.hard_muted_tooltip" />);
  const button = screen.getByRole('button', { name: 'Audio' });
  // A disabled item carries only aria-disabled, so the click still reaches its handler, which then
  // leaves `onClick` uncalled: the count stays 1.
  await userEvent.click(button);
  expect(press).toHaveBeenCalledTimes(1);
  expect([button.getAttribute('aria-disabled'), button.getAttribute('aria-description')]).toEqual([
    'true',
    'Muted by the moderator',
  ]);
});

// Zero must leave neither a badge nor a stray "0", and true draws a dot without text.
it.each([
  [0, 0, ''],
  [3, 1, '3'],
  [true, 1, ''],
])('shows a badge of %s', (badge, badges, text) => {
  const { container } = render(<ButtonBarItem badge={badge} icon="comments" />, { wrapper: InEnglish });
  const found = container.querySelectorAll('.badge');
  expect([found.length, container.textContent]).toEqual([badges, text]);
});

it('works the field inside when its words are pressed', async () => {
  render(
    <ButtonBarItem elementType="label" labelText="Captions">
      <input type="checkbox" />
    </ButtonBarItem>,
    { wrapper: InEnglish },
  );
  // The words and the checkbox share one label element, so a click on the words is passed on to
  // the checkbox.
  await userEvent.click(screen.getByText('Captions'));
  expect(screen.getByRole<HTMLInputElement>('checkbox').checked).toBe(true);
});

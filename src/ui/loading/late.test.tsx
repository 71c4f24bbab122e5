// @vitest-environment jsdom
import { act, cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { errorReporter } from '@/core/errors';
import { late } from './late';

afterEach(cleanup);

const Greeting = ({ name }: { name: string }) => <p>Hello {name}</p>;
const shown = () => document.body.textContent;

it('stands in until the code is there, and shows the part at once from then on', async () => {
  const LateGreeting = late(async () => Greeting, { meanwhile: 'wait' });
  const first = render(<LateGreeting name="Ann" />);
  expect(shown()).toBe('wait');
  await screen.findByText('Hello Ann');
  first.rerender(<LateGreeting name="Bob" />);
  expect(shown()).toBe('Hello Bob');
  first.unmount();
  render(<LateGreeting name="Eve" />);
  expect(shown()).toBe('Hello Eve');
});

it('harms nothing around it when the code doesn’t come, and asks again the next time', async () => {
  const report = vi.spyOn(errorReporter, 'sendError').mockReturnValue();
  const load = vi.fn(async () => Greeting).mockRejectedValueOnce(new TypeError('network'));
  const LateGreeting = late(load, { failed: 'sorry' });
  const first = render(<LateGreeting name="Ann" />);
  await act(async () => undefined);
  expect([shown(), report.mock.calls.length]).toEqual(['sorry', 1]);
  first.unmount();
  render(<LateGreeting name="Ann" />);
  await screen.findByText('Hello Ann');
});

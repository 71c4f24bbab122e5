// @vitest-environment jsdom
import { act, cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, it, vi } from 'vitest';
import { errorReporter } from '@/core/errors';
import { Platform } from '@/core/platform';
import { ErrorBoundary } from '../error/ErrorBoundary';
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
  // A new mount starts with the component kept by `late`, so its text is there without waiting.
  render(<LateGreeting name="Eve" />);
  expect(shown()).toBe('Hello Eve');
});

it('harms nothing around it when the code doesn’t come, and asks again the next time', async () => {
  const report = vi.spyOn(errorReporter, 'sendError').mockReturnValue();
  // The first call fails and later ones fall back to the function that gives `Greeting`.
  const load = vi.fn(async () => Greeting).mockRejectedValueOnce(new TypeError('network'));
  const LateGreeting = late(load, { failed: 'sorry' });
  const first = render(<LateGreeting name="Ann" />);
  // Lets the rejected promise settle and React draw the outcome before the check.
  await act(async () => undefined);
  expect([shown(), report.mock.calls.length]).toEqual(['sorry', 1]);
  // Unmounting clears that timer, so the greeting below comes from the new mount's own request.
  first.unmount();
  render(<LateGreeting name="Ann" />);
  await screen.findByText('Hello Ann');
});

it('asks again for what an outage kept away, with its styles, and gives up in the end', async () => {
  vi.useFakeTimers();
  // The link has no `sheet` here, which is how `fetchLostStyles` tells a lost style sheet.
  document.head.innerHTML = '<link rel="stylesheet" href="/lost.css">';
  const lost = document.querySelector('link');
  const hasCome = vi.fn();
  lost?.addEventListener('load', hasCome);
  const load = vi.fn(async () => Greeting).mockRejectedValueOnce(new TypeError('network'));
  const LateGreeting = late(load, { meanwhile: 'wait' });
  render(<LateGreeting name="Ann" />);
  // The first retry is due after 1,000 ms. Without `failed`, the `meanwhile` content stays until
  // then.
  await act(() => vi.advanceTimersByTimeAsync(500));
  expect(shown()).toBe('wait');
  await act(() => vi.advanceTimersByTimeAsync(1_000));
  expect(shown()).toBe('Hello Ann');
  // The retry follows a failure, so it first puts a clone in the link's place.
  expect(document.querySelector('link')).not.toBe(lost);
  // another part may have waited for it all the time
  document.querySelector('link')?.dispatchEvent(new Event('load'));
  // The clone passes its event on to the replaced link, where the listener still sits.
  expect(hasCome).toHaveBeenCalledOnce();

  const never = vi.fn().mockRejectedValue(new TypeError('network'));
  const Lost = late(never);
  // React logs errors that a boundary catches, which would clutter the output.
  vi.spyOn(console, 'error').mockReturnValue();
  render(
    <ErrorBoundary errorPage="sorry">
      <Lost />
    </ErrorBoundary>,
  );
  // The five pauses add up to 1 + 2 + 4 + 8 + 15 = 30 seconds, so 31 cover the last try.
  await act(() => vi.advanceTimersByTimeAsync(31_000));
  // One request and five retries make 6. The first greeting is still mounted, hence both texts in
  // a row.
  expect([document.body.textContent, never.mock.calls.length]).toEqual(['Hello Annsorry', 6]);
  vi.useRealTimers();
});

it('asks for no part during an outage where the browser would remember for good that it didn’t come', async () => {
  vi.useFakeTimers();
  vi.spyOn(Platform, 'isFirefox').mockReturnValue(true);
  // Answers come in order: a network error, then a 502, then plain responses with status 200.
  const answer = vi.fn(async () => new Response());
  answer.mockRejectedValueOnce(new TypeError('NetworkError'));
  answer.mockResolvedValueOnce(new Response(null, { status: 502 }));
  vi.stubGlobal('fetch', answer);
  await vi.advanceTimersByTimeAsync(60_000);
  const load = vi.fn(async () => Greeting);
  const LateGreeting = late(load);
  render(<LateGreeting name="Ann" />);
  await act(() => vi.advanceTimersByTimeAsync(2_000));
  // Two seconds in, the part itself must not have been requested, since a failed import would be
  // remembered.
  expect(load).not.toHaveBeenCalled();
  await act(() => vi.advanceTimersByTimeAsync(2_000));
  expect([shown(), load.mock.calls.length]).toEqual(['Hello Ann', 1]);
  // The stubbed `fetch`, the spies and the fake clock outlive a test unless they are undone.
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  vi.useRealTimers();
});

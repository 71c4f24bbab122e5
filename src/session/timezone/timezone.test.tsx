// @vitest-environment jsdom
import { act, render, screen } from '@testing-library/react';
import { expect, it, vi } from 'vitest';
import { errorReporter } from '@/core/errors';
import { TimezoneProvider } from './TimezoneProvider';
import { TimezoneReport } from './TimezoneReport';

// The first check sends, the sign-in makes the second send the same zone again, and the third
// finds nothing new: two calls.
it('reports the zone again for whoever signs in', async () => {
  const send = vi.fn(async () => undefined);
  const report = new TimezoneReport(() => 'Europe/Stockholm', send);
  await report.check();
  report.signedIn();
  await report.check();
  await report.check();
  expect(send).toHaveBeenCalledTimes(2);
});

it('reports each zone once, and a failure to nobody but the log', async () => {
  const reported = vi.spyOn(errorReporter, 'sendError').mockReturnValue();
  let zone = 'Europe/Stockholm';
  const send = vi.fn((sent: string) =>
    sent === 'Asia/Tokyo' ? Promise.reject(new Error('away')) : Promise.resolve(),
  );
  const report = new TimezoneReport(() => zone, send);
  // Both checks start before an answer is in. The zone is noted before it is sent, so the second
  // check shares the first one's promise.
  await Promise.all([report.check(), report.check()]);
  zone = 'Asia/Tokyo';
  await report.check();
  // The failed zone counts as reported, so this check sends nothing and the error count stays at
  // one.
  await report.check();
  expect([send.mock.calls, reported.mock.calls.length]).toEqual([[['Europe/Stockholm'], ['Asia/Tokyo']], 1]);
});

it('shows the client after the first report or two seconds, and never takes it away again', async () => {
  vi.useFakeTimers();
  // The resolvers are collected but not called, so only the time limit can bring the client up.
  const answers: (() => void)[] = [];
  const report = { check: vi.fn(() => new Promise<void>((resolve) => answers.push(resolve))) };
  render(
    <TimezoneProvider loading="Loading" report={report}>
      Client
    </TimezoneProvider>,
  );
  const shown = () => [screen.queryByText('Loading') !== null, screen.queryByText('Client') !== null];
  expect(shown()).toEqual([true, false]);
  await act(() => vi.advanceTimersByTimeAsync(2000));
  expect(shown()).toEqual([false, true]);
  await act(() => vi.advanceTimersByTimeAsync(10_000));
  // Twelve seconds have passed: one check at the start, then one at 5 and one at 10 seconds.
  expect([report.check.mock.calls.length, shown()]).toEqual([3, [false, true]]);
  vi.useRealTimers();
});

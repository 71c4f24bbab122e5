/*
 * Checks the bandwidth store together with the real probe, on a fake clock and with stubbed
 * requests. The first two tests feed reports straight into the store to pin down its limits and
 * its gauge. The last two let the clock run and record which actions the probe dispatches. Store
 * and probe are shared between the tests, so each test begins with setTesting, which clears the
 * state.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { type AnyAction, Dispatcher } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import { BandwidthProbe } from './BandwidthProbe';
import { BandwidthServerActions as tell } from './BandwidthServerActions';
import { BandwidthTestActions } from './BandwidthTestActions';
import { BandwidthTestStore as store } from './BandwidthTestStore';

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(RequestHelper, 'getJSON').mockResolvedValue({ video: {} });
});
afterEach(() => {
  // The probe outlives a single test, so it is stopped here before the real clock returns.
  BandwidthProbe.stop();
  vi.useRealTimers();
});

// The first row lies just above both limits, the next two each sit exactly on one of them, and the
// last leaves the download at 0.
test.each([
  ['0.51', '0.26', true],
  ['0.50', '9.00', false],
  ['100.00', '0.25', false],
  [undefined, '9.00', false],
])('rates %s Mbps down and %s up', (down, up, isSuccessful) => {
  BandwidthTestActions.setTesting();
  if (down) tell.downloadTestProgress(down);
  tell.uploadTestProgress(up);
  tell.uploadTestDone();
  expect([store.isSuccessful(), store.isFailed()]).toEqual([isSuccessful, !isSuccessful]);
});

test('turns the needle from the lower left to the lower right, for the direction that is measured', () => {
  // The calls run in the order of the array and build on each other, so each angle follows from
  // all the reports before it.
  const degrees = (report: () => void) => {
    report();
    return store.getSpeedometerDegrees();
  };
  BandwidthTestActions.setTesting();
  expect([
    degrees(tell.downloadTestStarted),
    degrees(() => tell.downloadTestProgress('25.00')),
    degrees(() => tell.downloadTestProgress('50.00')),
    degrees(() => tell.downloadTestProgress('900.00')),
    degrees(tell.uploadTestWaiting),
    degrees(tell.uploadTestStarted),
    degrees(() => tell.uploadTestProgress('25.00')),
    degrees(tell.uploadTestDone),
  ]).toEqual([-135, 0, 135, 135, -135, -135, 0, -135]);
});

/** What the probe tells from now on. */
function listen() {
  const told: string[] = [];
  const token = Dispatcher.register(({ type }: AnyAction) => void told.push(type));
  return { told, end: () => Dispatcher.unregister(token) };
}

test('a service that refuses is no slow connection: the probe ends there', async () => {
  vi.stubGlobal('fetch', async () => new Response('Not found', { status: 404 }));
  const { told, end } = listen();
  BandwidthTestActions.setTesting();
  // Long enough to show that nothing follows the error: no further attempt and no upload.
  await vi.advanceTimersByTimeAsync(30_000);
  end();
  expect(told).toEqual([
    'BANDWIDTH_TEST_TESTING',
    'DOWNLOAD_TEST_WAITING',
    'DOWNLOAD_TEST_STARTED',
    'DOWNLOAD_TEST_ERROR',
  ]);
  expect([store.isFailed(), store.failedWithNetworkError()]).toEqual([true, true]);
});

test('a probe that was stopped, or begun anew, says nothing into the next run', async () => {
  // As the browser's own: it ends with its signal.
  const fetch = vi.fn(
    (_: string, { signal }: RequestInit) =>
      new Promise<Response>((_resolve, reject) => {
        // This request never answers. It ends only by being aborted, so an outdated run that still
        // spoke would show up in the record.
        signal?.addEventListener('abort', () => reject(signal.reason));
      }),
  );
  vi.stubGlobal('fetch', fetch);
  BandwidthTestActions.setTesting();
  await vi.advanceTimersByTimeAsync(3_000);
  BandwidthTestActions.setTesting();
  // Listening begins after the second start, so what that start dispatches at once isn't counted.
  const { told, end } = listen();
  await vi.advanceTimersByTimeAsync(2_000);
  BandwidthProbe.stop();
  await vi.advanceTimersByTimeAsync(30_000);
  end();
  // The one request belongs to the first run. The second is stopped after two seconds, before it
  // has sent any.
  expect([told, fetch.mock.calls.length]).toEqual([[], 1]);
});

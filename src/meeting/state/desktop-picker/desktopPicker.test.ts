// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Dispatcher } from '@/core/dispatcher';
import { errorReporter, Logger } from '@/core/errors';
import type { Page } from '@/core/platform';
import { DesktopPickerPoller } from './DesktopPicker';

/**
 * Holds the types of the actions dispatched, without the prefix, so DESKTOP_PICKER_RECEIVE_SOURCES
 * is kept as RECEIVE_SOURCES. The listener is registered once for the whole file, which is why the
 * list is emptied before each test.
 */
const heard: string[] = [];
const reported = vi.fn();
Dispatcher.register(({ type }) => void heard.push(type.replace('DESKTOP_PICKER_', '')));

beforeEach(() => {
  vi.useFakeTimers();
  heard.length = 0;
  vi.spyOn(Logger, 'error').mockReturnValue();
  vi.spyOn(errorReporter, 'sendError').mockImplementation(reported);
});
afterEach(() => void vi.useRealTimers());

const ASKED = 'API_REQUEST_STARTING';
const SCREENS = [{ id: 'screen:1' }];

// Asking once by hand dispatches nothing here; polling asks at once and again after a second. The
// answer that comes after the stop is still let in, but the five seconds that follow bring no
// further question.
test('asks every second while somebody chooses, and lets the last answer in', () => {
  let answer = (_: typeof SCREENS): void => {};
  const obtainDesktopStreams = vi.fn((onSources: typeof answer) => {
    answer = onSources;
  });
  const picker = new DesktopPickerPoller({ desktopShell: { obtainDesktopStreams } } as unknown as Page);
  picker.getSources();
  expect(heard).toEqual([]);
  picker.startPollingSources(['screen']);
  answer(SCREENS);
  vi.advanceTimersByTime(1_000);
  expect(heard).toEqual([ASKED, 'RECEIVE_SOURCES', ASKED]);
  picker.stopPollingSources();
  answer(SCREENS);
  vi.advanceTimersByTime(5_000);
  expect(heard).toEqual([ASKED, 'RECEIVE_SOURCES', ASKED, 'RECEIVE_SOURCES']);
});

test.each([
  ['a missing shell', undefined, 'RECEIVE_SOURCES_ERROR', 1],
  ['a refusal', Object.assign(new Error('no'), { name: 'AbortedByUser' }), 'HIDE', 0],
])('stops after %s', (_, error, said, reports) => {
  // The mock is shared by both rows, so its count has to start at zero in each.
  reported.mockClear();
  // The row's error serves twice: undefined leaves the page without a shell, and an error gives a
  // shell that refuses with it.
  const desktopShell = error && {
    obtainDesktopStreams: (_: unknown, onError: (e: Error) => void) => onError(error),
  };
  new DesktopPickerPoller({ desktopShell } as unknown as Page).startPollingSources(['window']);
  // Time for five more rounds, so a poller that went on would add to the list.
  vi.advanceTimersByTime(5_000);
  expect(heard).toEqual([ASKED, said]);
  expect(reported).toHaveBeenCalledTimes(reports);
});

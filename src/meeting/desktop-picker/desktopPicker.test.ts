// @vitest-environment jsdom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Dispatcher, dispatch } from '@/core/dispatcher';
import { errorReporter, Logger } from '@/core/errors';
import type { Page } from '@/core/platform';
import { DesktopPickerPoller } from './DesktopPicker';
import { DesktopPickerActions, DesktopPickerStore } from './index';

const heard: string[] = [];
const reported = vi.fn();
// Stays registered for all tests here and hears the actions of every picker. The prefix is cut
// off, so DESKTOP_PICKER_HIDE is heard as HIDE.
Dispatcher.register(({ type }) => void heard.push(type.replace('DESKTOP_PICKER_', '')));

// With fake timers the seconds of polling pass at once. The list is emptied in place because the
// listener above keeps writing to the same array.
beforeEach(() => {
  vi.useFakeTimers();
  heard.length = 0;
  vi.spyOn(Logger, 'error').mockReturnValue();
  vi.spyOn(errorReporter, 'sendError').mockImplementation(reported);
});
afterEach(() => void vi.useRealTimers());

const ASKED = 'API_REQUEST_STARTING';
const SCREENS = [{ id: 'screen:1' }];

test('asks every second while somebody chooses, and lets the last answer in', () => {
  // Replaced by each request with its own callback, so the test decides when the latest one is
  // answered.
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
  // The first request is answered at once and the tick after 1,000 ms asks again: two requests,
  // one answer.
  expect(heard).toEqual([ASKED, 'RECEIVE_SOURCES', ASKED]);
  picker.stopPollingSources();
  // The second request is still open when polling stops. Its answer is let in, but the five
  // seconds that follow bring no third request.
  answer(SCREENS);
  vi.advanceTimersByTime(5_000);
  expect(heard).toEqual([ASKED, 'RECEIVE_SOURCES', ASKED, 'RECEIVE_SOURCES']);
});

// A missing shell is an error and is reported once; a refusal by the user closes the picker and is
// not reported. Either way a single request is heard in five seconds, which shows that polling has
// ended.
test.each([
  ['a missing shell', undefined, 'RECEIVE_SOURCES_ERROR', 1],
  ['a refusal', Object.assign(new Error('no'), { name: 'AbortedByUser' }), 'HIDE', 0],
])('stops after %s', (_, error, said, reports) => {
  reported.mockClear();
  // Without an error there is no shell either, which makes the first case.
  const desktopShell = error && {
    obtainDesktopStreams: (_: unknown, onError: (e: Error) => void) => onError(error),
  };
  new DesktopPickerPoller({ desktopShell } as unknown as Page).startPollingSources(['window']);
  vi.advanceTimersByTime(5_000);
  expect(heard).toEqual([ASKED, said]);
  expect(reported).toHaveBeenCalledTimes(reports);
});

test('takes no screens for windows when the answer comes after the question has changed', () => {
  const answers: ((_: typeof SCREENS) => void)[] = [];
  const obtainDesktopStreams = (onSources: (typeof answers)[0]) => void answers.push(onSources);
  const picker = new DesktopPickerPoller({ desktopShell: { obtainDesktopStreams } } as unknown as Page);
  picker.startPollingSources(['screen']);
  picker.startPollingSources(['window']);
  // Answers the request for screens after windows were asked for. Two requests and no received
  // sources mean that it was dropped.
  answers[0]?.(SCREENS);
  expect(heard).toEqual([ASKED, ASKED]);
});

test('answers whoever asked for a source once, however the choice ends', () => {
  const { getSelectedSource } = DesktopPickerStore;
  const receive = (...ids: string[]) =>
    dispatch({ type: 'DESKTOP_PICKER_RECEIVE_SOURCES', sources: ids.map((id) => ({ id })) });
  const chosen = vi.fn();
  const show = () => DesktopPickerActions.show({ sourceTypes: ['screen', 'window'] }, chosen);
  show();
  receive('a', 'b');
  expect(getSelectedSource()).toBe('a');
  DesktopPickerActions.setSelectedSource('b');
  // The same list comes again, as it does with each poll, and must not move the mark back to a.
  receive('a', 'b');
  expect(getSelectedSource()).toBe('b');
  DesktopPickerActions.setType('window');
  DesktopPickerActions.setScreenShareAudio(true);
  // Changing the type has emptied the list, and the store passes on an id without looking for it
  // there.
  DesktopPickerActions.selectSource('w');
  DesktopPickerActions.hide();
  show();
  // Ends the second choice without a source. The hiding before it and the sources after it find
  // the picker closed, so neither adds a call or a source.
  dispatch({ type: 'RESET_CONFERENCE_CALL_STORES' });
  receive('a');
  expect([chosen.mock.calls, DesktopPickerStore.isVisible(), DesktopPickerStore.getSources()]).toEqual([
    [
      ['w', 'window', true],
      ['', 'screen', false],
    ],
    false,
    [],
  ]);
});

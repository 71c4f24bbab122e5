// @vitest-environment jsdom
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { dispatch } from '@/core/dispatcher';
import { VideoActions } from '@/media';
import { hearCommands, openMeeting, person, receive } from '@/meeting/state/testMeeting';
import { PushToTalk } from './PushToTalk';

let heard: string[];
let pushToTalk: PushToTalk;
const onEnd = vi.fn();
// Fake timers let the tests cross the 200 ms of holding without waiting for them.
beforeEach(() => {
  vi.useFakeTimers();
  onEnd.mockReset();
  openMeeting();
  dispatch({ type: 'PHONE_CALL_ACCEPTED' });
  receive(person(1));
  heard = hearCommands();
  vi.spyOn(VideoActions, 'stopAudio').mockResolvedValue(true);
  pushToTalk = new PushToTalk(onEnd);
});
afterEach(() => {
  // Takes the listeners off the window; otherwise this instance would answer the next test's keys
  // too.
  pushToTalk.end();
  vi.useRealTimers();
});

/**
 * Has to bubble, since PushToTalk listens on the window while the key is pressed on the body or in
 * a field.
 */
const key = (type: 'keydown' | 'keyup', more: KeyboardEventInit = {}, target: EventTarget = document.body) =>
  target.dispatchEvent(new KeyboardEvent(type, { key: ' ', bubbles: true, cancelable: true, ...more }));
/**
 * The one millisecond lets pending promises settle, and it counts towards the holding time. Only
 * the first word of each command is kept.
 */
const said = async () => {
  await vi.advanceTimersByTimeAsync(1);
  return heard.map((command) => command.split(' ')[0]);
};

it.each<[string, () => void]>([
  ['the space bar is let go', () => key('keyup')],
  ['it is let go with Shift held', () => key('keyup', { shiftKey: true })],
  ['somebody looks at another window', () => window.dispatchEvent(new Event('blur'))],
  ['the page is hidden', () => document.dispatchEvent(new Event('visibilitychange'))],
])('opens the microphone while the space bar is held, until %s', async (_, letGo) => {
  key('keydown');
  // 199 here and 1 in said make 200, the moment at which the microphone opens.
  await vi.advanceTimersByTimeAsync(199);
  expect(await said()).toEqual(['request_unmute_participant']);
  // A held key repeats itself; the list below would show a second request if that started
  // anything.
  key('keydown', { repeat: true });
  letGo();
  expect(await said()).toEqual(['request_unmute_participant', 'mute_participant']);
  expect(onEnd).toHaveBeenCalledOnce();
});

it.each<[string, () => void]>([
  [
    'a short press',
    () => {
      key('keydown');
      // 50 ms short of the limit, so letting go clears the timer before it fires.
      vi.advanceTimersByTime(150);
      key('keyup');
    },
  ],
  [
    'a space in a text',
    () => void key('keydown', {}, document.body.appendChild(document.createElement('textarea'))),
  ],
  [
    'somebody who may not speak',
    () => {
      // Replaces the meeting from beforeEach. The same PushToTalk notices, because it asks the
      // stores at each press.
      openMeeting({ muted: true });
      receive(person(1));
      key('keydown');
    },
  ],
  ['another shortcut', () => void key('keydown', { ctrlKey: true })],
])('leaves the microphone alone for %s', async (_, press) => {
  press();
  // Far beyond the 200 ms, so a timer started by mistake would have fired.
  await vi.advanceTimersByTimeAsync(500);
  expect(await said()).toEqual([]);
});

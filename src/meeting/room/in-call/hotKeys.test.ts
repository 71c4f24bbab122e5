// @vitest-environment jsdom
import { cleanup, fireEvent, renderHook } from '@testing-library/react';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Platform } from '@/core/platform';
import { Phone } from '@/media';
import { hotKeyCommands } from '@/meeting/commands';
import { useHotKeys } from './useHotKeys';

/**
 * Keys left out of an event count as not pressed, so this is exactly the chord that useHotKeys
 * wants on a Mac.
 */
const commands = { shiftKey: true, metaKey: true };
const alt = { altKey: true };

const pressed: unknown[] = [];
beforeEach(() => {
  pressed.length = 0;
  vi.spyOn(Phone, 'isOnCall').mockReturnValue(true);
  // The mocked press notes its letter and returns true, as push gives the new length of the list.
  for (const command of hotKeyCommands)
    vi.spyOn(command, 'press').mockImplementation(() => pressed.push(command.hotKey) > 0);
  renderHook(useHotKeys);
});
// Unmounting takes the listeners off the window; otherwise the next case would be heard twice.
afterEach(() => {
  cleanup();
  vi.restoreAllMocks();
  document.body.replaceChildren();
});

/** What a press does, and whether the browser goes on with it. */
function press(place: Element, keys: KeyboardEventInit) {
  pressed.length = 0;
  // False as soon as a listener has called preventDefault.
  const goesOn = fireEvent.keyDown(place, keys);
  return [pressed[0], goesOn];
}

// The last two columns are the letter whose command runs in a text field and outside one.
// Shift+⌘+V on a Mac, for instance, is left to the field but runs "v" elsewhere.
it.each<[string, string, KeyboardEventInit, unknown, unknown]>([
  ['mac', 'mutes', { ...commands, key: 'A', code: 'KeyA' }, 'a', 'a'],
  ['mac', 'pastes', { ...commands, key: 'V', code: 'KeyV' }, undefined, 'v'],
  ['mac', 'writes å', { ...alt, key: 'å', code: 'KeyA' }, undefined, undefined],
  ['ios', 'writes ˆ', { ...alt, key: 'Dead', code: 'KeyI' }, undefined, 'i'],
  ['windows', 'mutes', { ...alt, key: 'a', code: 'KeyA' }, 'a', 'a'],
  ['windows', 'mutes in French', { ...alt, key: 'a', code: 'KeyQ' }, 'a', 'a'],
  ['windows', 'does nothing in French', { ...alt, key: 'q', code: 'KeyA' }, undefined, undefined],
  ['linux', 'mutes in Greek', { ...alt, key: 'α', code: 'KeyA' }, 'a', 'a'],
  ['windows', 'pastes', { ctrlKey: true, shiftKey: true, key: 'V', code: 'KeyV' }, undefined, undefined],
])('on %s a shortcut %s where somebody writes', (system, _, keys, inField, outside) => {
  vi.spyOn(Platform, 'os').mockReturnValue(system as never);
  vi.spyOn(Platform, 'isOnMac').mockReturnValue(system === 'mac');
  vi.spyOn(Platform, 'isMobileOrTablet').mockReturnValue(system === 'ios');
  const field = document.body.appendChild(document.createElement('textarea'));
  // A command that runs must also stop the browser, and a press without one must not: "a" expects
  // ["a", false], undefined expects [undefined, true].
  expect([press(field, keys), press(document.body, keys)]).toEqual(
    [inField, outside].map((command) => [command, command === undefined]),
  );
});

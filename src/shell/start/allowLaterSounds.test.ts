/*
 * Runs allowLaterSounds on a fake page whose listener is caught and called by hand, so the test
 * decides when a press happens and whether it is trusted.
 */
import { expect, test } from 'vitest';
import type { Page } from '@/core/platform';
import { allowLaterSounds } from './allowLaterSounds';

test('a sound that comes by itself takes an element that a press has begun', () => {
  let isPressed = false;
  class FakeAudio {
    src = '';
    paused = true;
    mayPlay = false;
    async play() {
      this.mayPlay ||= isPressed;
      this.paused = false;
    }
    pause() {
      this.paused = true;
    }
  }
  let press: (event: { isTrusted: boolean }) => void = () => undefined;
  const page = {
    Audio: FakeAudio,
    addEventListener: (_: string, listener: typeof press) => {
      press = listener;
    },
  };
  allowLaterSounds(page as unknown as Page);
  const next = () => {
    const { src, paused, mayPlay } = new page.Audio(...(['/ring.mp3'] as unknown as []));
    return [src, paused, mayPlay];
  };
  // a click that a script makes allows nothing
  press({ isTrusted: false });
  expect(next()).toEqual(['/ring.mp3', true, false]);
  isPressed = true;
  press({ isTrusted: true });
  isPressed = false;
  // Both come from the elements begun during the press: one made now would have mayPlay false.
  // They are paused because each is stopped right after it has begun.
  expect([next(), next()]).toEqual(Array(2).fill(['/ring.mp3', true, true]));
});

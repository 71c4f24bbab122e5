// @vitest-environment jsdom
import { cleanup, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { InEnglish } from '@/ui/text/InEnglish';
import { Toasts } from '@/ui/toast';
import { AudioLevel } from './AudioLevel';

/** What the microphone hears, in each of its 16 bins. */
let loudness = 0;
/**
 * Every fake context adds itself here, so the length tells how many were opened, and the first
 * one's close can be checked.
 */
const contexts: { close: ReturnType<typeof vi.fn> }[] = [];

/**
 * The track is a real event target, so a test can change its muted state and then dispatch the
 * matching event.
 */
function fakeStream(): MediaStream & { track: EventTarget & { muted: boolean } } {
  const track = Object.assign(new EventTarget(), { muted: false });
  return { active: true, getAudioTracks: () => [track], track } as never;
}

beforeEach(() => {
  vi.useFakeTimers();
  loudness = 0;
  contexts.length = 0;
  vi.stubGlobal(
    'AudioContext',
    class {
      /**
       * A running context keeps the analyser from waiting for a touch before it resumes.
       */
      state = 'running';
      close = vi.fn(async () => {});
      createMediaStreamSource = () => ({ connect() {} });
      createAnalyser = () => ({
        frequencyBinCount: 16,
        getByteFrequencyData: (bins: Uint8Array) => void bins.fill(loudness),
      });
      constructor() {
        contexts.push(this);
      }
    },
  );
});
afterEach(() => {
  // Unmounting comes first, while the fake clock that made the intervals is still there to clear
  // them.
  cleanup();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const value = () => screen.getByRole('meter').style.getPropertyValue('--value');

test('several meters of one stream share one analyser, which ends with the last', () => {
  const stream = fakeStream();
  const draw = (bar: boolean, mark: boolean) => (
    <InEnglish>
      {bar && <AudioLevel audioStream={stream} />}
      {mark && <AudioLevel audioStream={stream} audioLevelOnly />}
    </InEnglish>
  );
  const { rerender, container } = render(draw(true, true));
  loudness = 255;
  // Exactly one sample: 16 bins of 255 add up to 4080, the loudest sum, hence 100%.
  vi.advanceTimersByTime(200);
  expect(value()).toBe('100%');
  expect(container.querySelector<HTMLElement>('.audio-level')?.style.getPropertyValue('--value')).toBe(
    '100%',
  );
  rerender(draw(true, false));
  // 16 bins of 128 make 2048 of 4080, or 50.2%, which is rounded down to 50.
  loudness = 128;
  vi.advanceTimersByTime(200);
  expect([value(), contexts.length]).toEqual(['50%', 1]);
  expect(contexts[0]?.close).not.toHaveBeenCalled();
  // The first removal left one watcher, so the context stayed open; this one takes the count to
  // zero and closes it.
  rerender(draw(false, false));
  expect(contexts[0]?.close).toHaveBeenCalledOnce();
});

test('warns for as long as the system keeps the microphone muted', () => {
  vi.spyOn(Toasts, 'warn').mockReturnValue('notice');
  const dismiss = vi.spyOn(Toasts, 'dismiss').mockReturnValue();
  const stream = fakeStream();
  stream.track.muted = true;
  const { unmount } = render(
    <InEnglish>
      <AudioLevel audioStream={stream} warnSystemMuted />
    </InEnglish>,
  );
  expect(Toasts.warn).toHaveBeenCalledOnce();
  stream.track.muted = false;
  stream.track.dispatchEvent(new Event('unmute'));
  unmount();
  // The warning could end by the unmute as well as by the unmount, yet one dismissal is expected,
  // with the id that the mocked warning returned.
  expect(dismiss).toHaveBeenCalledExactlyOnceWith('notice');
});

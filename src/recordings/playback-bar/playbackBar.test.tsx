// @vitest-environment jsdom
import { act, cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { InEnglish } from '@/ui/text/InEnglish';
import { Toasts } from '@/ui/toast';
import { RecordingPlayback } from './index';

/** The page's audio elements, which jsdom doesn't play. */
const sounds: HTMLAudioElement[] = [];
/**
 * Read at each `play`, so a test can let the first try fail and a later one succeed.
 */
let refusal: Error | undefined;

beforeEach(() => {
  vi.useFakeTimers();
  sounds.length = 0;
  refusal = undefined;
  // Taken before the stub is in place; inside it, `Audio` would be the stub itself and call itself
  // without end.
  const RealAudio = Audio;
  // A plain function, since the hook calls it with `new`, which an arrow function doesn't allow.
  // The element it returns takes the place of the new object.
  vi.stubGlobal('Audio', function made() {
    const sound = new RealAudio();
    // `duration` has only a getter, so it is defined on the element. `seek` does nothing without a
    // finite one.
    Object.defineProperty(sound, 'duration', { value: 200 });
    sound.play = async () => {
      if (refusal) throw refusal;
    };
    // Sends the event by hand, because the hook learns from it that the sound no longer plays.
    sound.pause = () => void sound.dispatchEvent(new Event('pause'));
    sound.load = () => {};
    sounds.push(sound);
    return sound;
  });
});
afterEach(() => {
  // Unmounts first, while the fake timers that the hook's cleanup has to clear are still in place.
  cleanup();
  vi.unstubAllGlobals();
  vi.useRealTimers();
});

const show = (props: Partial<Parameters<typeof RecordingPlayback>[0]> = {}) =>
  render(
    <InEnglish>
      <RecordingPlayback url="/one.mp3" {...props} />
    </InEnglish>,
  );
/**
 * Icon buttons are known by their label, the others by their words.
 */
const buttons = () =>
  screen.queryAllByRole('button').map((one) => one.getAttribute('aria-label') ?? one.textContent);
/**
 * The async `act` waits for the promise of `play` and the state that follows from it.
 */
const press = (name: string) => act(async () => fireEvent.click(screen.getByRole('button', { name })));
const hear = (event: string) => act(async () => sounds[0]!.dispatchEvent(new Event(event)));

test('grows while it plays, goes to another place, and folds up at the end', async () => {
  const onAudioFinished = vi.fn();
  show({ onAudioFinished });
  expect(sounds[0]!.src).toBe('');
  await press('Play');
  expect(buttons()).toEqual(['Pause', 'Stop']);
  // 61 of 200 seconds are 30.5 percent, rounded to 31. Moving the slider to 50 then leads to
  // second 100.
  sounds[0]!.currentTime = 61;
  await hear('timeupdate');
  const position = screen.getByRole('slider');
  expect([position.getAttribute('aria-valuetext'), (position as HTMLInputElement).value]).toEqual([
    '00:01:01',
    '31',
  ]);
  await act(async () => fireEvent.change(position, { target: { value: '50' } }));
  expect(sounds[0]!.currentTime).toBe(100);
  await press('Pause');
  expect(buttons()).toEqual(['Play', 'Stop']);
  await hear('ended');
  expect([buttons(), onAudioFinished.mock.calls.length]).toEqual([['Play'], 1]);
});

test('begins by itself, and offers to begin by hand where the browser refuses', async () => {
  const onPlaySuccess = vi.fn();
  const error = vi.spyOn(Toasts, 'error').mockReturnValue(1);
  refusal = new DOMException('', 'NotAllowedError');
  show({ autoplay: true, autoplayTimeout: 3_000, ignoreError: true, minimal: true, onPlaySuccess });
  await act(async () => vi.advanceTimersByTime(2_999));
  expect([buttons(), onPlaySuccess.mock.calls.length]).toEqual([[], 0]);
  await act(async () => vi.advanceTimersByTime(1));
  // With `ignoreError` a refused start still counts as handled: `onPlaySuccess` is called, no
  // toast appears, and the play button comes.
  expect([buttons(), onPlaySuccess.mock.calls.length, error.mock.calls.length]).toEqual([['Play'], 1, 0]);
  refusal = undefined;
  await press('Play');
  expect(buttons()).toEqual(['Pause']);
});

test('says why it is silent, unless nobody wants to know', async () => {
  const error = vi.spyOn(Toasts, 'error').mockReturnValue(1);
  // The hooks above don't restore spies, so calls from an earlier test could be counted here.
  error.mockClear();
  refusal = new DOMException('', 'NotSupportedError');
  show();
  await press('Play');
  // jsdom knows no sounds at all
  expect([error.mock.calls.length, buttons()]).toEqual([1, []]);
});

test('offers films in place of the sound', async () => {
  const onViewVideo = vi.fn();
  const film = { filename: 'Talk.MP4' };
  show({ recordingExtras: [film, { filename: 'notes.txt' }], onViewVideo });
  await press('Play');
  // The one button belongs to the film: its ending is recognised in capitals too, and the text
  // file gets none.
  expect([buttons(), onViewVideo.mock.calls]).toEqual([['Play'], [[film]]]);
});

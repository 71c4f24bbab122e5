// @vitest-environment jsdom
import 'fake-indexeddb/auto';
import { act, cleanup, render, screen } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { type ComponentProps, Suspense } from 'react';
import { afterEach, expect, test, vi } from 'vitest';
import { InEnglish } from '@/ui/text/InEnglish';
import { DeviceErrorAlert } from '../device-settings/DeviceErrorAlert';
import { AudioInputStore } from '../devices/AudioInputStore';
import { MediaDeviceActions } from '../devices/MediaDeviceActions';
import { VideoPreview } from './VideoPreview';

// The tests search the whole document, where anything left from an earlier one would be found as
// well.
afterEach(cleanup);

/**
 * Sets the choice before the first render reads it. The props are spread last, so a case can undo
 * the defaults, as with joinUX: false.
 */
function show(props: ComponentProps<typeof VideoPreview>, joinWithMic = true, joinWithCamera = true) {
  MediaDeviceActions.initJoinSettings({ joinWithMic, joinWithCamera });
  return render(
    <InEnglish>
      <Suspense>
        <VideoPreview joinUX showVideoPreviewToolbar {...props} />
      </Suspense>
    </InEnglish>,
  );
}

// Each row holds the props, the choices for microphone and camera, and the text. Two reasons stand
// in spans of their own, so their texts meet without a space, as in 'browser.No microphone'. An
// empty object will do as the forbidden camera's stream, because no video element is drawn for it.
test.each<[string, ComponentProps<typeof VideoPreview>, boolean, boolean, string]>([
  ['camera off', {}, true, false, 'Camera is off'],
  ['both off', {}, false, false, 'Mic & camera are off.'],
  [
    'both refused',
    { videoInputError: 'permission_denied', audioInputError: 'permission_denied' },
    true,
    true,
    'Microphone and camera have been blocked by the browser.',
  ],
  [
    'two errors',
    { videoInputError: 'permission_denied', audioInputError: 'not_found' },
    true,
    true,
    'Camera has been blocked by the browser.No microphone detected.',
  ],
  [
    'a busy camera, and the microphone off',
    { videoInputError: 'not_readable' },
    false,
    true,
    'Camera is being used by another application.Mic is off',
  ],
  [
    'an error where nobody joins',
    { videoInputError: 'not_found', joinUX: false },
    true,
    true,
    'Camera is off',
  ],
  [
    'a host who forbids cameras',
    { muteMode: 'PRESENTATION_MODE', videoStream: {} as MediaStream },
    true,
    true,
    'The moderator has turned off your mic and camera for this meeting.',
  ],
])('says why there is no picture: %s', (_case, props, joinWithMic, joinWithCamera, text) => {
  const { container } = show(props, joinWithMic, joinWithCamera);
  expect(container.querySelector('.video-preview__reasons')?.textContent).toBe(text);
});

test('keeps the switches while the background of an open camera loads, and asks for no permission', () => {
  vi.useFakeTimers();
  show({ isBackgroundLoading: true });
  // Passes the 1,500 ms after which OpeningDevices says what it waits for.
  act(() => void vi.advanceTimersByTime(2_000));
  expect(screen.getByText('Your background is loading…')).toBeTruthy();
  // The camera counts as open while only its background is missing, so the bar must not look as if
  // it waited for the device.
  expect(document.querySelector('.video-preview__bar--waiting')).toBeNull();
  // The next tests click with userEvent, which waits on real timers.
  vi.useRealTimers();
});

test('switches only what may be switched', async () => {
  show({ conferenceIsMuted: true }, true, false);
  const microphone = screen.getByRole('button', { name: 'Audio' });
  // The microphone is chosen, yet it must show as not pressed and disabled. The attribute is the
  // fallback where the DOM doesn't offer ariaPressed as a property.
  expect([
    microphone.ariaPressed ?? microphone.getAttribute('aria-pressed'),
    microphone.getAttribute('aria-disabled'),
  ]).toEqual(['false', 'true']);
  await userEvent.click(microphone);
  // The press had no effect: the viewer's choice outlasts the ban.
  expect(AudioInputStore.joinWithMic()).toBe(true);
  // Without this there would be two buttons named 'Audio', and getByRole throws when it finds more
  // than one.
  cleanup();
  show({ conferenceIsMuted: true, isModerator: true }, true, false);
  await userEvent.click(screen.getByRole('button', { name: 'Audio' }));
  // The same ban doesn't bind a moderator. show() has set the choice to true again, so one press
  // turns it to false.
  expect(AudioInputStore.joinWithMic()).toBe(false);
});

// An empty name stands for a microphone without an error. Equal errors share one text, different
// ones get a text each, and an unknown name such as 'Strange' gets the general one.
test.each([
  ['NotAllowedError', 'NotAllowedError', [/^Microphone and camera have been blocked.* Press the icon/]],
  ['NotFoundError', 'NotReadableError', [/^Microphone not detected.* Plug it in/, /^Camera is being used/]],
  ['', 'Strange', [/^Camera could not be accessed/]],
])('tells what to do about "%s" and "%s"', async (microphone, camera, texts) => {
  const onRetry = vi.fn();
  render(
    <InEnglish>
      <DeviceErrorAlert
        audioInputError={microphone && new DOMException('', microphone)}
        videoInputError={new DOMException('', camera)}
        onRetry={onRetry}
      />
    </InEnglish>,
  );
  const said = [...screen.getByRole('alert').querySelectorAll('p:not(.line)')].map((one) => one.textContent);
  // Compares the whole list, so a missing, additional or swapped text fails as well.
  expect(said).toEqual(texts.map((text) => expect.stringMatching(text)));
  await userEvent.click(screen.getByRole('button', { name: 'Retry' }));
  expect(onRetry).toHaveBeenCalledOnce();
});

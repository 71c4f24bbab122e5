// @vitest-environment jsdom
import { render } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { InEnglish } from '@/ui/text/InEnglish';
import { MediaActions } from '../actions/MediaActions';
import type { PresentableFile } from '../actions/mediaPayloads';
import { VideoActions } from '../engine/VideoActions';
import { MediaStreamStore } from '../streams/MediaStreamStore';
import { ScreenShareListener } from './ScreenShareListener';

// The order under test is the one in the listener's stop: the engine reports the end first, and
// only then are the shared tracks ended. A file presented in between must survive that last step.
test('a film that waits for the end of what else is shared isn’t taken away by that', async () => {
  const { screenSharingStarted, screenSharingStopped } = MediaActions;
  vi.spyOn(VideoActions, 'startScreenSharing').mockImplementation(async () =>
    screenSharingStarted('SECOND_CAMERA_SHARING_STARTED'),
  );
  vi.spyOn(VideoActions, 'stopScreenSharing').mockImplementation(async () => screenSharingStopped());
  render(<ScreenShareListener />, { wrapper: InEnglish });

  // An EventTarget with a spied `stop` serves as the only track, because jsdom has no media
  // streams.
  const picture = Object.assign(new EventTarget(), { stop: vi.fn() });
  const camera = { active: true, getTracks: () => [picture], getVideoTracks: () => [picture] };
  MediaActions.startMediaSharing({ mediaStream: camera as unknown as MediaStream, secondCamera: true });
  await vi.waitFor(() => expect(MediaStreamStore.isSharing2ndCamera()).toBe(true));

  // It unsubscribes before presenting, so a later status change can't present the file a second
  // time.
  const stopWaiting = MediaStreamStore.listen('SCREEN_SHARING_STATUS_CHANGE', () => {
    stopWaiting();
    MediaActions.presentMediaFile({ id: 5, isAVFile: true } as PresentableFile);
  });
  MediaActions.stopScreenSharing();
  // Once the track is stopped the closing step has run, so the file is checked after it and not
  // too early.
  await vi.waitFor(() => expect(picture.stop).toHaveBeenCalled());
  expect(MediaStreamStore.getMediaFileBeingPresented()?.id).toBe(5);
});

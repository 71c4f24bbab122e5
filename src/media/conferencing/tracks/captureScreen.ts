/*
 * Gets a stream of the screen, with getDisplayMedia in a browser or with the shell's picker and
 * then getUserMedia in the desktop shell. Either way a failed browser call becomes a library error
 * named by TrackErrors, with the first error passed along. Of the frame rate only max has an
 * effect.
 */
import { page } from '@/core/platform';
import { SCREEN_PICKER_GLOBAL, TrackErrors } from '../constants';
import { libraryError } from '../errors';
import type { ScreenPicker } from '../types';

type FrameRate = { min?: number; max?: number } | undefined;

/** Asks the person for a screen, window or tab: through the browser, or the desktop shell's own picker. */
export function captureScreen(frameRate: FrameRate): Promise<MediaStream> {
  return page.desktopShell ? fromPicker(frameRate) : fromBrowser(frameRate);
}

async function fromBrowser(frameRate: FrameRate): Promise<MediaStream> {
  const options = {
    video: { frameRate: frameRate?.max === undefined ? undefined : { max: frameRate.max } },
    audio: { echoCancellation: false, noiseSuppression: false, autoGainControl: false },
    systemAudio: 'include',
    surfaceSwitching: 'include',
  };
  try {
    return await navigator.mediaDevices.getDisplayMedia(options);
  } catch (error) {
    const { name, message } = error as DOMException;
    // a closed chooser and a refusal by system or policy carry the same name
    if (name !== 'NotAllowedError') throw libraryError(TrackErrors.SCREEN_GENERIC, message, error);
    // Only the text tells them apart: "Permission denied by system" counts as a refusal, plain
    // "Permission denied" as cancelled by the person.
    const refused = /system|policy/i.test(message);
    throw libraryError(
      refused ? TrackErrors.SCREEN_PERMISSION_DENIED : TrackErrors.SCREEN_USER_CANCELLED,
      message,
      error,
    );
  }
}

async function fromPicker(frameRate: FrameRate): Promise<MediaStream> {
  const picker = (page as unknown as Record<string, ScreenPicker | undefined>)[SCREEN_PICKER_GLOBAL];
  if (!picker) throw libraryError(TrackErrors.SCREEN_PICKER_NOT_FOUND);
  // The picker answers through a callback, so this waits until it is called. An answer without a
  // source id counts as cancelled.
  const { sourceId, withAudio } = await new Promise<{ sourceId: string; withAudio: boolean }>((resolve) =>
    picker.openDesktopPicker({ sourceTypes: ['screen', 'window'] }, (id, _type, audio = false) =>
      resolve({ sourceId: id, withAudio: audio }),
    ),
  );
  if (!sourceId) throw libraryError(TrackErrors.SCREEN_USER_CANCELLED);
  const source = { chromeMediaSource: 'desktop', chromeMediaSourceId: sourceId };
  // Without a max the limit is 30. Sound is asked for only where the picker's answer says so;
  // otherwise audio is false.
  const constraints = {
    video: { mandatory: { ...source, maxFrameRate: frameRate?.max ?? 30 } },
    audio: withAudio && { mandatory: { chromeMediaSource: 'desktop' } },
  } as MediaStreamConstraints;
  try {
    return await navigator.mediaDevices.getUserMedia(constraints);
  } catch (error) {
    throw libraryError(TrackErrors.SCREEN_PICKER_ERROR, (error as Error).message, error);
  }
}

/*
 * Gets the tracks of a screen, from an active stream or by a new capture, and hands them to the
 * caller's send function. A failed capture is explained to the user in its own step and never
 * reaches the sending. When anything fails after that, the tracks are disposed first, and then the
 * error is reported and thrown on.
 */
import { MediaKind, TrackFlag, VideoType } from '@/core/constants';
import { Logger } from '@/core/errors';
import { Platform } from '@/core/platform';
import { RequestHelper } from '@/core/requests';
import { MediaActions } from '../../actions/MediaActions';
import { VideoServerActions } from '../../actions/VideoServerActions';
import { conferencingLibrary, type LocalTrack, TrackErrors } from '../../conferencing';
import { VideoConfiguration } from '../VideoConfiguration';
import { reportVideoError, StoppedError } from '../VideoHelpers';
import { disposeTracks } from './disposeTracks';
import { flagsOf } from './LocalMedia';

/** A screen is captured slowly at first: most of them stand still. */
const CAPTURE_RATE = 10;

/** Captures a screen, or takes the stream that is there, and sends it on a connection of its own. */
export async function startDesktopSharing(
  tag: string,
  stream: MediaStream | null,
  send: (tracks: LocalTrack[]) => Promise<void>,
): Promise<void> {
  VideoServerActions.clearScreenSharingErrors();
  const rate = captureRate();
  // Stays outside the try, because a failed capture has already been explained and would otherwise
  // be reported twice.
  const tracks = stream?.active ? tracksOf(stream) : await capture(rate);
  try {
    const video = tracks.find(({ kind }) => kind === MediaKind.VIDEO);
    if (!video) throw new Error('Video track is required');
    const { max } = VideoConfiguration.tracks.desktopSharingFrameRate;
    const isPlainScreen = tracks.length === 1 && !flagsOf(video)[TrackFlag.SOURCE_MEDIA];
    // Lifts a capture that began slowly: started at 10 with 30 configured, it may now go up to 30.
    // A refusal is ignored, and sharing goes on at the old rate.
    if (isPlainScreen && rate.max !== max)
      await video.mediaTrack.applyConstraints?.({ frameRate: { max } }).catch(() => undefined);
    await send(tracks);
  } catch (error) {
    // nobody sees the screen: it must not go on being captured, and the viewer must know
    await disposeTracks(...tracks).catch(() => undefined);
    // A deliberate stop still reaches the caller, but no failure is shown for it.
    if (error instanceof StoppedError) throw error;
    MediaActions.screenSharingFailed();
    reportVideoError(tag, error);
    throw error;
  }
  Logger.info(tag, 'Done switching.');
}

function captureRate(): { min: number; max: number } {
  // A copy, because the maximum may be overwritten below. Changing the shared configuration would
  // also hide the difference that the caller compares.
  const rate = { ...VideoConfiguration.tracks.desktopSharingFrameRate };
  // A value of 15 gives 15; a missing, zero or non-numeric one gives 10.
  if (Platform.isChrome() && !Platform.isOnIos())
    rate.max = Number(RequestHelper.getQueryStringValue('fps')) || CAPTURE_RATE;
  return rate;
}

/** Each track by itself. */
function tracksOf(stream: MediaStream): LocalTrack[] {
  const descriptions = stream.getTracks().map((track) => {
    const isVideo = track.kind === MediaKind.VIDEO;
    // The flag's presence on the track decides, not its value. The hint tells the encoder to
    // favour smooth movement or sharp detail.
    if (isVideo && 'contentHint' in track)
      track.contentHint = TrackFlag.SOURCE_MEDIA in track ? 'motion' : 'detail';
    return {
      stream: new MediaStream([track]),
      sourceType: 'orvik' as const,
      mediaType: track.kind as MediaKind,
      ...(isVideo && { videoType: VideoType.DESKTOP }),
    };
  });
  // Without the library the list is empty, which the caller turns into its missing video error.
  return conferencingLibrary()?.createLocalTracksFromStreams(descriptions) ?? [];
}

async function capture(desktopSharingFrameRate: { min: number; max: number }): Promise<LocalTrack[]> {
  try {
    const library = conferencingLibrary();
    if (!library) throw new Error('There is no conferencing library.');
    // The await matters: without it a rejection would slip past this catch unexplained.
    return await library.createLocalTracks({ devices: ['desktop'], desktopSharingFrameRate });
  } catch (error) {
    explain(error);
    throw error;
  }
}

function explain(error: unknown): void {
  const { name } = error as Error;
  // Closing the picker is a choice, so nothing is shown, though the caller still gets the error.
  if (name === TrackErrors.SCREEN_USER_CANCELLED) return;
  if (name === TrackErrors.SCREEN_PICKER_ERROR || name === TrackErrors.SCREEN_PICKER_NOT_FOUND)
    VideoServerActions.desktopShellScreenSharingError();
  else if (name === TrackErrors.SCREEN_PERMISSION_DENIED || name === TrackErrors.PERMISSION_DENIED)
    MediaActions.screenSharingPermissionDenied();
  else {
    MediaActions.screenSharingFailed();
    reportVideoError('createLocalTracks', error);
  }
}

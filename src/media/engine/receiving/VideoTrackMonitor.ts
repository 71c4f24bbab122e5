/*
 * Attaches a shared screen to a video element of its own, outside the page, and reports the track
 * if that element can't play within five seconds. Whatever ends a watch, be it playback, the end
 * of the track, the timeout, a new check or `stop`, goes through the same `end` function.
 */
import { Logger } from '@/core/errors';
import { NativeShellHelpers, page } from '@/core/platform';
import type { RemoteTrack } from '../../conferencing';
import { Meeting } from '../../MeetingLink';

const PATIENCE_MS = 5_000;
const LABEL = 'api/Video#VideoTrackMonitor';

/** Tells the service when somebody's shared screen never begins to play here. */
class ScreenWatches {
  /** What ends the watch on each participant. */
  readonly #ends = new Map<string, () => void>();

  check(participantId: string, track: RemoteTrack, ownerId: string): void {
    if (track.kind !== 'video') return;
    // Comes before the test for muted or camera, so such a change ends a running watch. The old
    // `end` also deletes its map entry before the new one is set.
    this.#ends.get(participantId)?.();
    if (track.muted || track.videoType !== 'desktop') return;

    const element = page.document.createElement('video');
    // iPhones begin no other video by themselves
    Object.assign(element, { muted: true, playsInline: true, autoplay: true });
    const end = () => {
      Logger.debug(LABEL, 'Cleanup');
      clearTimeout(timer);
      element.oncanplay = null;
      element.onended = null;
      track.detach(element);
      this.#ends.delete(participantId);
    };
    const timer = setTimeout(() => {
      if (track.active) this.#complain(participantId, track, ownerId);
      end();
    }, PATIENCE_MS);
    element.oncanplay = end;
    element.onended = end;
    this.#ends.set(participantId, end);
    NativeShellHelpers.observeIosWebRtcVideo(element);
    track.attach(element);
  }

  /** Without a call there is nothing to watch. */
  stop(): void {
    // `end` deletes from the map, so the loop runs over a copy.
    for (const end of [...this.#ends.values()]) end();
  }

  #complain(participantId: string, track: RemoteTrack, ownerId: string): void {
    // The size is read now, and the report follows in a task of its own after the watch has been
    // cleaned up.
    const { width = 0, height = 0 } = track.mediaTrack.getSettings();
    const type = track.videoType ?? 'desktop';
    setTimeout(() => {
      Meeting.log.videoTrackNotStarting(ownerId, type);
      const size = `${width}x${height}`;
      Logger.warn(LABEL, `${type} track from ${participantId} (${size}) failed to play in ${PATIENCE_MS}ms`);
    });
  }
}

export const VideoTrackMonitor = new ScreenWatches();

/*
 * Disposes the given tracks side by side, skipping gaps and tracks already disposed, and takes
 * their listeners off even when disposal fails.
 */
import { Logger } from '@/core/errors';
import { type LocalTrack, TrackErrors } from '../../conferencing';
import { detachTrackListeners } from '../trackListeners';

/** Releases tracks, and the devices behind them. */
export async function disposeTracks(...tracks: readonly (LocalTrack | undefined)[]): Promise<void> {
  await Promise.all(
    tracks.map(async (track) => {
      if (!track || track.disposed) return;
      Logger.info('Dispose', track.label);
      try {
        await track.dispose();
      } catch (error) {
        // Another caller may have disposed it meanwhile, which is no failure.
        if ((error as Error).name !== TrackErrors.TRACK_IS_DISPOSED) throw error;
      } finally {
        detachTrackListeners(track);
      }
    }),
  );
}

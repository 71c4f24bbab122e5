/*
 * Turns the events of one remote video into calls for the screens. The handlers share one pending
 * notice, which delays the news that a track has become a screen. Changes of type or mute also
 * start the playback check anew, since they decide whether there is a screen to watch.
 */
import { MediaChannelType, VideoType } from '@/core/constants';
import { Logger } from '@/core/errors';
import { VideoServerActions } from '../../actions/VideoServerActions';
import { type RemoteTrack, StreamingStatus, TrackEvents } from '../../conferencing';
import { attachTrackListeners } from '../trackListeners';
import { VideoTrackMonitor } from './VideoTrackMonitor';

/** A track that becomes a screen sends a few frames of the camera first. */
const NOTICE_MS = 500;

/** Follows a remote video. `ownerId` is set when it shows somebody's screen. */
export function attachRemoteTrackListeners(
  participantId: string,
  ownerId: string | undefined,
  track: RemoteTrack,
): void {
  // Reports go out under the sharer's id for a screen, while the playback check is kept under
  // `participantId`.
  const id = ownerId || participantId;
  const options = ownerId ? { channel: MediaChannelType.CONTENT } : {};

  let notice: ReturnType<typeof setTimeout> | undefined;
  const tellType = () => {
    // Asked when the notice fires, as the track may have been muted during the wait.
    if (!track.muted) VideoServerActions.trackVideoTypeChanged(id, track, options);
  };

  const followStatus = (_: RemoteTrack, status: string) => {
    Logger.info('TRACK_STREAMING_STATUS_CHANGED', id, track.getSourceName(), status);
    const { conference, videoType } = track;
    if (!conference) {
      const owner = track['source-participant-id'] || track['quenzo-id'];
      if (status === StreamingStatus.ACTIVE && owner)
        VideoServerActions.mediaTrackUnmuted(owner, VideoType.CAMERA, options);
      return;
    }
    // what isn't forwarded stands still on purpose
    if (!conference.forwardedSources.includes(track.getSourceName())) return;
    if (status === StreamingStatus.ACTIVE) VideoServerActions.mediaTrackUnmuted(id, videoType, options);
    else if (status === StreamingStatus.INACTIVE) VideoServerActions.mediaTrackMuted(id, videoType, options);
    else VideoServerActions.mediaTrackLost(id, videoType, options);
  };

  const followType = (type: VideoType) => {
    Logger.debug('TRACK_VIDEOTYPE_CHANGED', id, type);
    VideoTrackMonitor.check(participantId, track, id);
    // A change to screen at 0 ms and back to camera at 300 ms drops the first notice, and the
    // camera is told at once.
    clearTimeout(notice);
    if (type === VideoType.DESKTOP) notice = setTimeout(tellType, NOTICE_MS);
    else tellType();
  };

  const followMute = () => {
    Logger.debug('TRACK_MUTE_CHANGED', id, track.muted);
    VideoTrackMonitor.check(participantId, track, id);
    if (track.muted) {
      // A muted track leaves the screen, so a type still waiting to be told is dropped.
      clearTimeout(notice);
      VideoServerActions.conferenceTrackRemoved(id, track, options);
    } else VideoServerActions.conferenceTrackAdded(id, track, options);
  };

  attachTrackListeners(track, {
    // Otherwise a waiting notice could still speak for a track that is no longer followed.
    __cleanup: () => clearTimeout(notice),
    [TrackEvents.TRACK_STREAMING_STATUS_CHANGED]: followStatus,
    [TrackEvents.TRACK_OWNER_CHANGED]: (endpointId: string) =>
      Logger.info('TRACK_OWNER_CHANGED', id, endpointId),
    [TrackEvents.TRACK_VIDEOTYPE_CHANGED]: followType,
    [TrackEvents.TRACK_MUTE_CHANGED]: followMute,
  });
}

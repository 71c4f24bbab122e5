/*
 * Hangs listeners on a local track and reacts when it ends, mutes or runs dry. Library events
 * change something only while the track is still the one in use, so a replaced track can end
 * without touching its successor. A stopped microphone or camera leads to a delayed device update.
 * Outside the content channel a microphone's system mutes are followed too, and in an iOS browser
 * a lasting one takes the same path as a stop.
 */
import { debounce } from 'es-toolkit';
import { MediaKind, VideoType } from '@/core/constants';
import { Logger } from '@/core/errors';
import { Platform } from '@/core/platform';
import { MediaActions } from '../../actions/MediaActions';
import { VideoServerActions } from '../../actions/VideoServerActions';
import { type LocalTrack, TrackEvents } from '../../conferencing';
import { Meeting } from '../../MeetingLink';
import { PhoneActions } from '../../phone/PhoneActions';
import type { ConferenceStay } from '../conference/ConferenceStay';
import type { Listeners } from '../EventManager';
import { attachTrackListeners, detachTrackListeners } from '../trackListeners';
import type { LocalMedia } from './LocalMedia';

/** The system takes the microphone for a phone call and should give it back within this time. */
const RECHECK_MS = 2_500;
/** Devices that are plugged out and in settle first. */
const SETTLE_MS = 500;

/** Keeps the call going when a camera, microphone or screen ends or falls silent by itself. */
export function followLocalTrack(owner: ConferenceStay, local: LocalMedia, track: LocalTrack): void {
  const { api, isContentChannel } = owner;
  const isAudio = track.kind === MediaKind.AUDIO;
  // Compared anew at each event, since the current track may have changed after the listeners were
  // attached.
  const isCurrent = () => track === (isAudio ? local.localAudioTrack : local.localVideoTrack);

  const stopped = () => {
    const what = isAudio ? ['audio'] : [owner.channelInfo, track.videoType];
    Logger.info('LOCAL_TRACK_STOPPED', ...what, isCurrent() ? 'clean-up' : 'ignore');
    track.off(TrackEvents.LOCAL_TRACK_STOPPED, stopped);
    if (!isCurrent()) return;
    if (isAudio) api.updateDevice(false, true, SETTLE_MS);
    else if (isContentChannel) void api.stopScreenSharing();
    else if (track.videoType === VideoType.CAMERA) {
      VideoServerActions.localVideoTrackStopped();
      api.updateDevice(true, false, SETTLE_MS);
    } else void local.useVideoStream().then(MediaActions.screenSharingStopped);
  };

  const muteChanged = () => {
    if (!isCurrent()) return;
    Logger.info('LOCAL_TRACK_MUTE_CHANGED', { isMuted: track.muted });
    if (track.muted) VideoServerActions.localVideoTrackStopped();
    else VideoServerActions.receivedLocalVideoTrack(track, {});
  };
  const noData = () => {
    if (isCurrent()) Logger.info('LOCAL_TRACK_NO_DATA_FROM_SOURCE');
  };

  // Attaching replaces the track's stored listeners without cleaning them up, so earlier ones must
  // go first or they would keep firing.
  detachTrackListeners(track);
  const onTrack: Listeners = {
    [TrackEvents.LOCAL_TRACK_STOPPED]: stopped,
    ...(!isAudio &&
      !isContentChannel && {
        [TrackEvents.TRACK_MUTE_CHANGED]: muteChanged,
        [TrackEvents.LOCAL_TRACK_NO_DATA_FROM_SOURCE]: noData,
      }),
  };
  if (isAudio && !isContentChannel) attachTrackListeners(track, onTrack, followSystemMute(track, stopped));
  else attachTrackListeners(track, onTrack);
}

/** The system may mute a microphone, for a phone call or by a key. */
function followSystemMute(track: LocalTrack, reopen: () => void): Listeners {
  // Each further mute restarts the wait: mutes at 0 and 1 s are checked at 3.5 s. The state is
  // read again then, as the track may have recovered or been disposed.
  const recheck = debounce(() => {
    if (!track.disposed && !track.receivingData) reopen();
  }, RECHECK_MS);
  const mute = () => {
    PhoneActions.micNotWorking();
    Meeting.actions.microphoneNotWorking();
    if (Platform.isIosBrowser()) recheck();
  };
  const unmute = () => {
    PhoneActions.micWorking(true);
    Meeting.actions.microphoneWorking();
    recheck.cancel();
  };
  // A mute from before the listeners were attached sends no event, so the present state is
  // reported at once.
  if (track.receivingData) unmute();
  else {
    Logger.info('AUDIO_TRACK_SYS_MUTED');
    mute();
  }
  return { __cleanup: () => recheck.cancel(), mute, unmute };
}

/*
 * Builds the command for the viewer's own camera. Whether the camera is active decides nearly
 * everything: the look, the outcome and which action `run` takes.
 */
import { HotKey } from '@/core/constants';
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { MediaActions, VideoStore } from '@/media';
import { ConferenceCall, ParticipantStore } from '@/meeting/state';
import { Command, type CommandLook } from './Command';
import { isVideoReady } from './isVideoReady';

const LABEL = 'button_bar.video';

function look(): CommandLook | undefined {
  if (!Features.enabled('FEATURE_FLAG_VIDEO')) return undefined;
  // Comes before the checks for permission and readiness, so a running camera can be switched off
  // even when it couldn't be started again.
  if (ParticipantStore.isCurrentCameraActive())
    return {
      icon: 'video-camera',
      label: LABEL,
      state: 'live',
      tooltip: Platform.hotkeySuffix('button_bar.stop_video'),
      isPossible: true,
    };
  // A participant in presentation mode gets false: the button stays visible with the restricted
  // tooltip but can't be pressed. If only the video isn't ready, the usual start tooltip remains.
  const isAllowed = ParticipantStore.isCurrentModerator() || !ConferenceCall.isPresentationMode();
  return {
    icon: 'video-camera-slash',
    label: LABEL,
    state: 'off',
    tooltip: isAllowed
      ? Platform.hotkeySuffix('button_bar.start_video')
      : 'button_bar.start_video.restricted',
    isPossible: isVideoReady() && isAllowed,
  };
}

/** The viewer's camera. While somebody presents, only moderators are seen. */
export const toggleVideo = new Command({
  follows: [ParticipantStore, ConferenceCall, VideoStore, Features],
  hotKey: HotKey.TOGGLE_VIDEO,
  look,
  outcome: ParticipantStore.isCurrentCameraActive,
  run: () =>
    ParticipantStore.isCurrentCameraActive() ? MediaActions.disableCamera() : MediaActions.enableCamera(),
});

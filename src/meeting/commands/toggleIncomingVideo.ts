/*
 * Builds a switch for the video the viewer receives. `MediaStreamStore` holds the setting, which
 * `look` displays and `run` inverts.
 */
import { Features } from '@/core/features';
import { MediaActions, MediaStreamStore, VideoStore } from '@/media';
import { ConferenceCall, ParticipantStore } from '@/meeting/state';
import { Command } from './Command';
import { isCallForTwo } from './isCallForTwo';
import { isVideoReady } from './isVideoReady';

/** Switches the pictures of the others off, for people with a thin line. */
export const toggleIncomingVideo = new Command({
  follows: [MediaStreamStore, VideoStore, Features, ConferenceCall, ParticipantStore],
  look() {
    // Video that isn't ready hides the command altogether instead of greying it out.
    if (isCallForTwo() || !isVideoReady() || Features.enabled('FEATURE_FLAG_MULTI_CAMERA')) return undefined;
    const isAllowed = MediaStreamStore.isIncomingVideoAllowed();
    return {
      icon: isAllowed ? 'eye' : 'eye-slash',
      label: isAllowed ? 'button_bar.incoming_video.disable' : 'button_bar.incoming_video.enable',
      state: isAllowed ? 'live' : 'off',
      isPossible: true,
    };
  },
  // Passes the wanted value, not a bare toggle: while video is allowed, this sends false.
  run: () => MediaActions.allowIncomingVideo(!MediaStreamStore.isIncomingVideoAllowed()),
});

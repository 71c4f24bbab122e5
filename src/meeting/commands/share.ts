/*
 * Holds two commands that put something of the viewer's on the stage: their screen, or a second
 * camera. Both start through `takeStage`, which asks first if somebody else's document would have
 * to go. `share` is also the way to stop, and `sharedThing` tells it whether there is anything to
 * end.
 */
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { MediaActions, MediaStreamStore, VideoInputStore, VideoStore } from '@/media';
import { ConferenceCall, InCallModalActions, ParticipantStore, Presentations } from '@/meeting/state';
import { Command } from './Command';
import { isCallForTwo } from './isCallForTwo';
import { isVideoReady } from './isVideoReady';
import { endsDocument, takeStage } from './takeStage';

const follows = [ParticipantStore, ConferenceCall, VideoStore, MediaStreamStore, Presentations, Features];

/** In every mode but conversation moderators decide what is shown. */
export const isSharingRestricted = () =>
  !ParticipantStore.isCurrentModerator() &&
  (ConferenceCall.isQandAOrPresentationMode() || ConferenceCall.isFocusMode());

/**
 * Covers a document the viewer may end as well as a media file being presented.
 */
const isPresenting = () => endsDocument() || MediaStreamStore.getMediaFileBeingPresented() !== null;

/**
 * The result doubles as the last part of the tooltip key, and the order decides which one shows if
 * several apply.
 */
function sharedThing() {
  if (isPresenting()) return 'stop_presenting';
  if (MediaStreamStore.isSharing2ndCamera()) return 'stop_2nd_camera';
  return MediaStreamStore.isScreenSharing() ? 'stop_screen_share' : undefined;
}

/**
 * Mobiles and tablets qualify only if they can share their screen.
 */
const isOffered = () =>
  Features.enabled('FEATURE_FLAG_VIDEO') &&
  !isCallForTwo() &&
  (!Platform.isMobileOrTablet() || Platform.canShareScreen());

/** Puts the viewer's screen on everybody's stage, and takes away whatever of theirs stands there. */
export const share = new Command({
  follows,
  look() {
    if (!isOffered()) return undefined;
    const shown = sharedThing();
    const isPossible = isVideoReady() && !isSharingRestricted();
    // A restriction outranks what is shown: a restricted viewer sharing their screen gets
    // `tooltip.disabled`, an unrestricted one `tooltip.stop_screen_share`, and with nothing shared
    // it is `tooltip.start`.
    const about = isSharingRestricted() ? 'disabled' : (shown ?? 'start');
    return {
      icon: 'arrow-up-square',
      label: 'button_bar.share_button.label',
      tooltip: `button_bar.share_button.tooltip.${about}`,
      state: isPossible && shown ? 'live' : undefined,
      isPossible,
    };
  },
  run() {
    // Documents must be tested first, because `sharedThing` is set for them too and would lead to
    // the call that ends media files, cameras and screens.
    if (endsDocument()) Presentations.stop('document');
    else if (sharedThing()) MediaActions.stopScreenSharing();
    else if (Platform.canShareScreen()) takeStage(MediaActions.startScreenSharing);
    else MediaActions.screenSharingUnsupported();
  },
});

/** Shows the picture of one more camera where a screen would be. */
export const shareSecondCamera = new Command({
  follows: [...follows, VideoInputStore],
  look() {
    const isAllowed = ParticipantStore.isCurrentModerator() || ConferenceCall.isConversationMode();
    if (!isOffered() || !isAllowed || !Features.enabled('FEATURE_FLAG_2ND_CAMERA')) return undefined;
    if (Platform.isMobileOrTablet() || Platform.isPhoneShell()) return undefined;
    // One camera alone leaves no second to show, so two are the least.
    if (VideoInputStore.getAll().length < 2) return undefined;
    return { icon: 'video-camera', label: '2nd_camera_popover.button', isPossible: isVideoReady() };
  },
  // Starts no camera itself; it opens a dialog once the stage is free.
  run: () => takeStage(InCallModalActions.show2ndCameraToggle),
});

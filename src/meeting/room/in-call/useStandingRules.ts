import { useEffect } from 'react';
import { useStore } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { MediaActions, MediaStreamStore, VideoStore } from '@/media';
import { isSharingRestricted } from '@/meeting/commands';
import { ConferenceCall, ParticipantStore } from '@/meeting/state';
import { useMessage } from '@/ui/text';
import { Toasts } from '@/ui/toast';

/** How long the iOS shell needs before it lets the sound go another way. */
const IOS_ROUTE_MS = 2_000;

/** Stops the camera or the screen of a viewer who may no longer show it. */
function useModeLimits(): void {
  const isModerator = useStore(ParticipantStore, ParticipantStore.isCurrentModerator);
  const isSeen = useStore(ParticipantStore, ParticipantStore.isCurrentCameraActive);
  const isPresentationMode = useStore(ConferenceCall, ConferenceCall.isPresentationMode);
  useEffect(() => {
    if (isSeen && isPresentationMode && !isModerator) MediaActions.disableCamera();
  }, [isSeen, isPresentationMode, isModerator]);

  const isSharing = useStore(
    MediaStreamStore,
    () => MediaStreamStore.isScreenSharing() || MediaStreamStore.isSharing2ndCamera(),
  );
  const mode = useStore(ConferenceCall, ConferenceCall.getMuteMode);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the rule follows from mode and role
  useEffect(() => {
    if (isSharing && isSharingRestricted()) MediaActions.stopScreenSharing();
  }, [isSharing, mode, isModerator]);
}

/** A request to be quiet isn't enough: whoever is muted isn't heard here, whatever their client sends. */
function useSilence(): void {
  const muted = useStore(ParticipantStore, () =>
    ParticipantStore.getAll()
      .flatMap(({ id, isMuted }) => (isMuted ? id : []))
      .join(),
  );
  useEffect(() => VideoStore.players.silence(new Set(muted.split(',').map(Number))), [muted]);
}

/** A phone in the room is no phone at the ear. */
function useLoudspeaker(): void {
  useEffect(() => {
    if (!Platform.isPhoneShell()) return undefined;
    const timer = setTimeout(() => MediaActions.toggleSpeaker(true), Platform.isIOSApp() ? IOS_ROUTE_MS : 0);
    return () => clearTimeout(timer);
  }, []);
}

/** What holds in the room whether or not its buttons are on the screen. */
export function useStandingRules(): void {
  const say = useMessage();
  useModeLimits();
  useSilence();
  useLoudspeaker();
  useStore(VideoStore, null, {
    event: 'VIDEO_LIMIT_REACHED',
    onEvent: () => Toasts.error(say('button_bar.video_limit_reached')),
  });
}

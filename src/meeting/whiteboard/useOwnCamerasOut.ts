import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { VideoStore } from '@/media';
import { ConferenceCall, ParticipantStore } from '@/meeting/state';
import { usePopout } from '@/ui/contexts';

/**
 * Whether this is the stage's own window, and shows everybody the viewer with several cameras in one picture: there
 * nobody draws on them.
 */
export function useOwnCamerasOut(): boolean {
  const { isInPopout } = usePopout();
  const hasSeveral = useStore(
    VideoStore,
    () => VideoStore.getCameraDevices().filter(({ selected }) => selected).length > 1,
    { event: 'SET_MULTI_CAMERA' },
  );
  const isMultiCamera = useStore(Features, () => Features.enabled('FEATURE_FLAG_MULTI_CAMERA'));
  const spotlighted = useStore(ConferenceCall, () => ConferenceCall.getSpotlightedParticipantId());
  const own = useStore(ParticipantStore, () => ParticipantStore.getCurrent()?.id);
  return isInPopout && isMultiCamera && hasSeveral && own !== undefined && spotlighted === own;
}

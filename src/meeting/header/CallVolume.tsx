/*
 * Shows the volume bar for the others while the controls are visible, to organizations that hold
 * watch parties and to testers. The bar itself comes through a dynamic import and leaves nothing
 * behind if that fails.
 */
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { ConferenceCall } from '@/meeting/state';
import { Organization } from '@/session/organization';
import { late } from '@/ui/loading/late';

const CallVolumeBar = late(async () => (await import('./CallVolumeBar')).CallVolumeBar, { failed: null });

/** At a watch party people turn each other down to hear the film. */
export function CallVolume() {
  const isTester = useStore(Features, () => Features.enabled('FEATURE_FLAG_WATCH_PARTY_TESTER'));
  // The hook stands left of the || so that it runs on each render: on the right, a tester would
  // skip it and break the order of hooks.
  const isParty = useStore(Organization, Organization.isWatchParty) || isTester;
  const isShown = useStore(ConferenceCall, ConferenceCall.isControlsVisible, {
    event: 'CONTROLS_VISIBILITY_CHANGED',
  });
  return isParty && isShown ? <CallVolumeBar /> : null;
}

import { ConferenceCall, ParticipantStore } from '@/meeting/state';

/**
 * A plain call, in which the viewer is still alone or speaks with a telephone: there is nobody to show, write or
 * signal anything to.
 */
export function isCallForTwo(): boolean {
  if (!ConferenceCall.get('is_p2p_call')) return false;
  const count = ParticipantStore.getVisibleCount();
  return count === 1 || (count === 2 && ParticipantStore.getActivePhoneParticipantCount() > 0);
}

import { ConferenceCall, ParticipantStore } from '@/meeting/state';

/** The viewer is still alone, or speaks with a telephone. */
export function isAloneOrWithPhone(): boolean {
  const count = ParticipantStore.getVisibleCount();
  return count === 1 || (count === 2 && ParticipantStore.getActivePhoneParticipantCount() > 0);
}

/** A plain call: there is nobody to show, write or signal anything to. */
export const isCallForTwo = (): boolean => Boolean(ConferenceCall.get('is_p2p_call')) && isAloneOrWithPhone();

import { useEffect, useRef } from 'react';
import { useStore } from '@/core/dispatcher';
import { ConferenceCall, ParticipantActions } from '@/meeting/state';

/** The participant whom the host puts on everybody's stage stands on this one too. */
export function useSpotlight(): number | null | undefined {
  const spotlighted = useStore(ConferenceCall, ConferenceCall.getSpotlightedParticipantId);
  const last = useRef<number | null | undefined>(undefined);
  useEffect(() => {
    const before = last.current;
    last.current = spotlighted;
    if (spotlighted) ParticipantActions.pinParticipant(spotlighted);
    else if (before) ParticipantActions.unpinParticipant(before);
  }, [spotlighted]);
  return spotlighted;
}

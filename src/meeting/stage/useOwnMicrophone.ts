/*
 * Carries out the store's I_AM_MUTED and I_AM_UNMUTED events on the viewer's own participant.
 */
import { useStore } from '@/core/dispatcher';
import { ConferenceCall, ParticipantActions, ParticipantStore } from '@/meeting/state';

/**
 * Called inside the handlers, so the id is the one at the time of the event.
 */
const own = () => ConferenceCall.getParticipantId() ?? 0;

/** The microphone does what the service says. */
export function useOwnMicrophone(): void {
  useStore(ParticipantStore, null, {
    event: 'I_AM_MUTED',
    onEvent: () => void ParticipantActions.mute(own(), true),
  });
  useStore(ParticipantStore, null, {
    event: 'I_AM_UNMUTED',
    onEvent: () => void ParticipantActions.unmute(own(), true),
  });
}

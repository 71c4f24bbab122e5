/*
 * Asks for a bridge to the telephone network from an effect, once the media, participant and call
 * stores together show that one is needed.
 */
import { useEffect } from 'react';
import { useStore } from '@/core/dispatcher';
import { VideoStore } from '@/media';
import { ConferenceCall, ParticipantActions, ParticipantSection, ParticipantStore } from '@/meeting/state';

const recordsSound = () => ConferenceCall.isAutoRecordOn() && ConferenceCall.getAutoRecordType() === 'audio';

/** Connects the meeting to the telephone network as soon as somebody there is part of it. */
export function useTelephoneBridge(): void {
  const isVideoReady = useStore(VideoStore, VideoStore.isVideoReady);
  const hasOnCall = useStore(ParticipantStore, ParticipantStore.hasOnCall);
  const hasPhone = useStore(ParticipantSection, ParticipantSection.hasPhoneParticipant);
  const [isOutgoingCall, isRecordingSound] = useStore(ConferenceCall, () => [
    Boolean(ConferenceCall.get('is_p2p_out')),
    recordsSound(),
  ]);
  // An outgoing call needs only ready video. Otherwise hasOnCall must hold together with a phone
  // participant or an automatic recording of type audio.
  const isNeeded = isVideoReady && (isOutgoingCall || (hasOnCall && (hasPhone || isRecordingSound)));
  // The effect depends on the combined answer alone, so a change in one store that leaves it true
  // asks for no second bridge.
  useEffect(() => {
    if (isNeeded) void ParticipantActions.bridgeToPSTN();
  }, [isNeeded]);
}

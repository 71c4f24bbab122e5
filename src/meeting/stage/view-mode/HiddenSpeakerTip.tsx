/*
 * Follows the active speaker id from ParticipantSection and shows their name for five seconds
 * after each change of it. The id is copied into local state, which a timer empties while the
 * store's id may stay the same.
 */
import { useEffect, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { PhoneNumberDisplay } from '@/core/phone';
import { ParticipantSection, ParticipantStore } from '@/meeting/state';
import { Text } from '@/ui/text';

const SHOWN_MS = 5_000;

/** A tip that a person speaks on another page than the one that is shown. */
export function HiddenSpeakerTip({ isModerator }: { isModerator: boolean }) {
  const speakerId = useStore(ParticipantSection, ParticipantSection.getRealtimeActiveSpeakerId);
  const [shownId, setShownId] = useState<number | undefined>(undefined);
  useEffect(() => {
    setShownId(speakerId);
    const timer = setTimeout(() => setShownId(undefined), SHOWN_MS);
    // A change of speaker stops the old timer, so the next one gets the full five seconds.
    return () => clearTimeout(timer);
  }, [speakerId]);
  const speaker = ParticipantStore.get(shownId);
  const name = useStore(
    PhoneNumberDisplay,
    () => speaker && PhoneNumberDisplay.displayCallerIdByRole(speaker, isModerator),
  );
  // Waits until all hooks have run; the name's selector therefore copes with a missing speaker
  // itself.
  if (!speaker) return null;
  return (
    <span className="room__fact room__word fs-exclude" role="status">
      <Text id="button_bar.hidden_speaker_tip" values={{ name }} />
    </span>
  );
}

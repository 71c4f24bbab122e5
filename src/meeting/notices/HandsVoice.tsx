import { useEffect, useRef, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { PhoneNumberDisplay } from '@/core/phone';
import { ParticipantStore } from '@/meeting/state';
import { Text } from '@/ui/text';

const raisedHands = () =>
  ParticipantStore.getVisible()
    .filter(({ handRaised, isCurrent }) => handRaised && !isCurrent)
    .map(({ id }) => id)
    .join();

/** Says to those who don't see the room whose hand has gone up. */
export function HandsVoice() {
  const hands = useStore(ParticipantStore, raisedHands);
  const before = useRef(hands);
  const [said, say] = useState<{ id: number; times: number }>();
  useEffect(() => {
    const known = before.current.split(',');
    before.current = hands;
    const id = hands.split(',').find((one) => one && !known.includes(one));
    if (id) say((last) => ({ id: Number(id), times: (last?.times ?? 0) + 1 }));
  }, [hands]);
  const person = ParticipantStore.get(said?.id);
  const name =
    person && PhoneNumberDisplay.displayCallerIdByRole(person, ParticipantStore.isCurrentModerator());
  return (
    <div className="unseen" aria-live="polite">
      {name && (
        <p key={said?.times}>
          <Text id="room_voice.hand_of" values={{ name }} />
        </p>
      )}
    </div>
  );
}

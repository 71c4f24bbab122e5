/*
 * Announces newly raised hands through a polite live region. The raised hands are read as one
 * string of ids, an effect compares it with the string before, and only the ids that are new are
 * put into words.
 */
import { useEffect, useRef, useState } from 'react';
import { useStore } from '@/core/dispatcher';
import { PhoneNumberDisplay } from '@/core/phone';
import { ParticipantStore } from '@/meeting/state';
import { Text } from '@/ui/text';

/**
 * A string compares by value, so the effect below runs only when the ids or their order change,
 * not for each new array.
 */
const raisedHands = () =>
  ParticipantStore.getVisible()
    .filter(({ handRaised, isCurrent }) => handRaised && !isCurrent)
    .map(({ id }) => id)
    .join();

/** Says to those who don't see the room whose hands have gone up. */
export function HandsVoice() {
  const hands = useStore(ParticipantStore, raisedHands);
  const before = useRef(hands);
  const [said, say] = useState({ ids: [] as readonly string[], times: 0 });
  useEffect(() => {
    // From "3,7" to "7,9" only 9 is announced. Hands already up on mount are not, as `before`
    // starts with them.
    const known = before.current.split(',');
    before.current = hands;
    const ids = hands.split(',').filter((one) => one && !known.includes(one));
    if (ids.length > 0) say(({ times }) => ({ ids, times: times + 1 }));
  }, [hands]);
  const isModerator = ParticipantStore.isCurrentModerator();
  return (
    <div className="unseen" aria-live="polite">
      {said.ids.map((id) => {
        // Ids went through a string, so they become numbers again here. Somebody who can't be
        // found any more is left out.
        const person = ParticipantStore.get(Number(id));
        if (!person) return null;
        const name = PhoneNumberDisplay.displayCallerIdByRole(person, isModerator);
        return (
          <p key={`${said.times} ${id}`}>
            <Text id="room_voice.hand_of" values={{ name }} />
          </p>
        );
      })}
    </div>
  );
}

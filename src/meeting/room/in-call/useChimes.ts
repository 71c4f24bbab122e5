/*
 * Compares the counts of participants with those of the run before and lets the difference choose
 * the entry or the exit sound.
 */
import { useEffect, useRef } from 'react';
import { useStore } from '@/core/dispatcher';
import { Features } from '@/core/features';
import { MediaHelpers } from '@/media';
import { ConferenceCall, ParticipantStore } from '@/meeting/state';

/** Plays a sound when people come or go: always for the first companion, for others where the meeting wants it. */
export function useChimes(): void {
  const [people, phones] = useStore(ParticipantStore, () => [
    ParticipantStore.getActiveParticipantCount(),
    ParticipantStore.getActivePhoneParticipantCount(),
  ]);
  // Starts with the present counts, so those already there make no sound.
  const last = useRef({ people, phones });
  useEffect(() => {
    const before = last.current;
    // Stored before any return: a change that is passed over now isn't played later.
    last.current = { people, phones };
    if (people === before.people || !ConferenceCall.isLoaded()) return;
    const { entry_prompt_url, exit_prompt_url, entry_exit_chimes } = ConferenceCall.get();
    if (before.people === 1 && people === 2) {
      void MediaHelpers.playSound(entry_prompt_url);
      return;
    }
    if (!entry_exit_chimes) return;
    // If people go from 4 to 3 and phones stay at 1, the flag gives -1 and the exit sound; without
    // it the change is 0 and nothing plays.
    const change = Features.enabled('FEATURE_FLAG_ONLINE_PARTICIPANTS_CHIMES')
      ? people - before.people
      : phones - before.phones;
    if (change > 0) void MediaHelpers.playSound(entry_prompt_url);
    if (change < 0) void MediaHelpers.playSound(exit_prompt_url);
  }, [people, phones]);
}

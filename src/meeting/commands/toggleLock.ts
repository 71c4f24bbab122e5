/*
 * Builds the moderators' command for locking and unlocking. The lock state lives in
 * `ConferenceCall`; `look`, `outcome` and `run` each ask for it afresh.
 */
import { Features } from '@/core/features';
import { ConferenceCall, ParticipantActions, ParticipantStore } from '@/meeting/state';
import { Command } from './Command';

/** Locks the meeting, and opens it again. */
export const toggleLock = new Command({
  follows: [ConferenceCall, ParticipantStore, Features],
  look() {
    if (!ParticipantStore.isCurrentModerator() || !Features.enabled('FEATURE_FLAG_LOCKING')) return undefined;
    const isLocked = ConferenceCall.isLocked();
    return {
      icon: isLocked ? 'lock' : 'unlock',
      label: isLocked ? 'lock_controls.locked.button' : 'lock_controls.unlocked.button',
      isPossible: true,
    };
  },
  // whoever signs out meanwhile has no meeting any more
  outcome: () => ConferenceCall.isLoaded() && ConferenceCall.isLocked(),
  // An unloaded meeting counts as unlocked for `outcome` alone; the choice here asks only
  // `isLocked`.
  run: () =>
    ConferenceCall.isLocked() ? ParticipantActions.unlockConference() : ParticipantActions.lockConference(),
});

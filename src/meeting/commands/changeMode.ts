/*
 * Lets moderators choose the conference mode for the meeting, and says so if the mute mode hasn't
 * changed in time.
 */
import type { ConferenceMode } from '@/core/constants';
import { ConferenceCall, ConferenceCallActions, ParticipantStore } from '@/meeting/state';
import { Command } from './Command';
import { sayNoEffect } from './participants/sayNoEffect';

/** Decides for everybody who may speak, show something and write. */
export const changeMode = new Command<ConferenceMode | undefined>({
  follows: [ConferenceCall, ParticipantStore],
  look: () =>
    ParticipantStore.isCurrentModerator()
      ? { icon: 'user-star', label: 'settings.moderator_controls.conference_mode.title', isPossible: true }
      : undefined,
  // Reads false until the call is loaded, so the mute mode is asked only of a loaded call.
  outcome: () => ConferenceCall.isLoaded() && ConferenceCall.getMuteMode(),
  onSilence: () => sayNoEffect(),
  run: (mode) => void (mode && ConferenceCallActions.changeConferenceMode(mode)),
});

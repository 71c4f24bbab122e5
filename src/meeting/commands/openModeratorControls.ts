import { Features } from '@/core/features';
import { InCallModalActions, ParticipantStore } from '@/meeting/state';
import { Command } from './Command';

/** Who may speak, who may come in, and the end of it all. */
export const openModeratorControls = new Command({
  follows: [Features, ParticipantStore],
  look: () =>
    ParticipantStore.isCurrentModerator() && Features.enabled('FEATURE_FLAG_MODERATOR_CONTROLS')
      ? { icon: 'user-star', label: 'button_bar.moderator_controls', isPossible: true }
      : undefined,
  run: InCallModalActions.showModeratorControls,
});

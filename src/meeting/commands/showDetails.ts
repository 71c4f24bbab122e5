/*
 * Builds a command that opens the conference details, offered whenever its feature flag is on and
 * to everybody alike.
 */
import { Features } from '@/core/features';
import { InCallModalActions } from '@/meeting/state';
import { Command } from './Command';

/** How others get into this meeting. */
export const showDetails = new Command({
  follows: [Features],
  look: () =>
    Features.enabled('FEATURE_FLAG_SHOW_INFO')
      ? { icon: 'info', label: 'button_bar.conference_details', isPossible: true }
      : undefined,
  run: InCallModalActions.showConferenceDetails,
});

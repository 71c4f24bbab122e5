/*
 * Decides whether the viewer is offered breakout rooms, and opens their admin window when the
 * command runs. The answer rests on feature flags, the viewer's role and the call, which is why
 * `follows` names these three sources.
 */
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { Command } from '@/meeting/commands/Command';
import { isCallForTwo } from '@/meeting/commands/isCallForTwo';
import { ConferenceCall, InCallModalActions, ParticipantStore } from '@/meeting/state';

/** Opens the window in which moderators split the meeting into rooms. */
export const manageRooms = new Command({
  follows: [Features, ParticipantStore, ConferenceCall],
  look() {
    const isOffered =
      Features.enabled('FEATURE_FLAG_BREAKOUT_ROOMS') &&
      ParticipantStore.isCurrentModerator() &&
      !ConferenceCall.get('is_breakout') &&
      !Platform.isMobile() &&
      !isCallForTwo();
    if (!isOffered) return undefined;
    // An open instant breakout doesn't withdraw the offer: the command is still described, but as
    // not possible and with another tooltip.
    const isInstantOpen = Boolean(ConferenceCall.get('instant_breakout_open'));
    return {
      icon: 'breakout',
      label: 'button_bar.breakout',
      tooltip: isInstantOpen ? 'button_bar.breakout_tooltip.disabled' : 'button_bar.breakout_tooltip',
      isPossible: !isInstantOpen,
    };
  },
  run: InCallModalActions.showBreakoutAdmin,
});

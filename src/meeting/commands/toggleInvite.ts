import { HotKey } from '@/core/constants';
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import type { MessageId } from '@/locales';
import { ParticipantStore, SidebarActions, SidebarStore } from '@/meeting/state';
import { Command } from './Command';

/** Opens and closes the panel from which moderators invite people. */
export const toggleInvite = new Command({
  follows: [ParticipantStore, Features, SidebarStore],
  hotKey: HotKey.INVITE,
  look() {
    if (!Features.enabled('FEATURE_FLAG_PARTICIPANT_LIST_INVITE') || !ParticipantStore.isCurrentModerator())
      return undefined;
    return {
      icon: 'user-add',
      label: 'button_bar.invite',
      tooltip: Platform.hotkeySuffix('button_bar.add_participants') as MessageId,
      state: SidebarStore.isInviteParticipantsOpen() ? 'open' : undefined,
      isPossible: true,
    };
  },
  run: () =>
    SidebarStore.isInviteParticipantsOpen()
      ? SidebarActions.hideInviteParticipants()
      : SidebarActions.showInviteParticipants(),
});

import { HotKey, SidebarTab } from '@/core/constants';
import { Features } from '@/core/features';
import { Platform } from '@/core/platform';
import { ParticipantStore } from '@/meeting/state';
import { togglePanel } from './togglePanel';

/** The panel from which moderators invite people. */
export const toggleInvite = togglePanel(
  SidebarTab.INVITE_PARTICIPANTS,
  () =>
    Features.enabled('FEATURE_FLAG_PARTICIPANT_LIST_INVITE') && ParticipantStore.isCurrentModerator()
      ? {
          icon: 'user-add',
          label: 'button_bar.invite',
          tooltip: Platform.hotkeySuffix('button_bar.add_participants'),
        }
      : undefined,
  { hotKey: HotKey.INVITE },
);

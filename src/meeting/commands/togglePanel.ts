/*
 * Makes the commands that open and close side panels. The caller's `look` supplies icon and texts,
 * while this factory adds the open or closed state and picks the action from the active tab. As
 * `follows` is fixed here, a caller's `look` should read only from these stores, or changes
 * elsewhere won't redraw it.
 */
import { SidebarTab } from '@/core/constants';
import { Features } from '@/core/features';
import {
  ConferenceCall,
  ParticipantStore,
  SidebarActions,
  SidebarStore,
  type SidePanel,
  SidePanels,
} from '@/meeting/state';
import { Command, type CommandDefinition, type CommandLook } from './Command';

/**
 * Each pair is show first, hide second; `run` takes them apart by position.
 */
const actions = {
  [SidebarTab.CHAT]: [SidebarActions.showChat, SidebarActions.hideChat],
  [SidebarTab.PARTICIPANT_LIST]: [SidebarActions.showParticipantsList, SidebarActions.hideParticipantsList],
  [SidebarTab.POLL]: [SidebarActions.showPoll, SidebarActions.hidePoll],
  [SidebarTab.INVITE_PARTICIPANTS]: [
    SidebarActions.showInviteParticipants,
    SidebarActions.hideInviteParticipants,
  ],
} as const;

/** Opens and closes one of the panels beside the stage; nothing while there is no such panel. */
export const togglePanel = (
  tab: SidebarTab,
  look: (panel: SidePanel, isOpen: boolean) => Omit<CommandLook, 'isPossible'> | undefined,
  rest: Pick<CommandDefinition<void>, 'hotKey'> = {},
): Command =>
  new Command({
    ...rest,
    follows: [SidebarStore, SidePanels, ParticipantStore, ConferenceCall, Features],
    look() {
      const panel = SidePanels.get(tab);
      const isOpen = SidebarStore.getActiveTab() === tab;
      const own = panel && look(panel, isOpen);
      // The spread comes after `state`, so a caller could override that, but before `isPossible`,
      // which stays true.
      return own && { state: isOpen ? 'open' : 'closed', ...own, isPossible: true };
    },
    run() {
      const [show, hide] = actions[tab];
      if (SidebarStore.getActiveTab() === tab) hide();
      else show();
    },
  });

/*
 * Holds which panel is open at the right and whether the tiles at the left are shown. The
 * visibility actions reach it through `handlers`, and the getters read the result. One `activeTab`
 * serves all the panels, so two can't be open at once, while the left side has a flag of its own.
 */
import { SidebarTab } from '@/core/constants';
import { InCallStore } from '../InCallStore';

interface Visibility {
  readonly isVisible: boolean;
}

/**
 * Adds the actions to the dispatcher's own payload map, so that `dispatch` and `handle` check
 * their types.
 */
declare module '@/core/dispatcher' {
  interface ActionPayloads {
    /** The column of tiles at the left. */
    RECEIVE_LEFT_SIDEBAR_VISIBILITY_CHANGE: Visibility;
    RECEIVE_POLL_VISIBILITY_CHANGE: Visibility;
    RECEIVE_CHAT_VISIBILITY_CHANGE: Visibility;
    RECEIVE_PARTICIPANTS_LIST_VISIBILITY_CHANGE: Visibility;
    RECEIVE_INVITE_PARTICIPANTS_VISIBILITY_CHANGE: Visibility;
  }
}

interface SidebarState {
  readonly activeTab: SidebarTab | undefined;
  readonly isLeftSidebarOpen: boolean;
}

/** What the room shows beside the stage: one panel at the right or none, and the tiles at the left. */
class Sidebars extends InCallStore<SidebarState> {
  /** Showing one panel replaces another; hiding any closes whichever is open. */
  #panel =
    (tab: SidebarTab) =>
    (state: { activeTab: SidebarTab | undefined }, { isVisible }: Visibility): void => {
      state.activeTab = isVisible ? tab : undefined;
    };

  /**
   * Has to stand below `#panel`: fields are set up in order, and reading a private field before
   * its turn throws.
   */
  protected override handlers = this.handle({
    RECEIVE_POLL_VISIBILITY_CHANGE: this.#panel(SidebarTab.POLL),
    RECEIVE_CHAT_VISIBILITY_CHANGE: this.#panel(SidebarTab.CHAT),
    RECEIVE_PARTICIPANTS_LIST_VISIBILITY_CHANGE: this.#panel(SidebarTab.PARTICIPANT_LIST),
    RECEIVE_INVITE_PARTICIPANTS_VISIBILITY_CHANGE: this.#panel(SidebarTab.INVITE_PARTICIPANTS),
    RECEIVE_LEFT_SIDEBAR_VISIBILITY_CHANGE: (state, { isVisible }) => {
      state.isLeftSidebarOpen = isVisible;
    },
  });

  getActiveTab = () => this.state.activeTab;
  /**
   * Concerns the right side only; open tiles at the left don't count.
   */
  isOpen = () => this.state.activeTab !== undefined;
  isChatOpen = () => this.state.activeTab === SidebarTab.CHAT;
  isParticipantListOpen = () => this.state.activeTab === SidebarTab.PARTICIPANT_LIST;
  isInviteParticipantsOpen = () => this.state.activeTab === SidebarTab.INVITE_PARTICIPANTS;
  isPollOpen = () => this.state.activeTab === SidebarTab.POLL;
  isLeftSidebarOpen = () => this.state.isLeftSidebarOpen;
}

export const SidebarStore = new Sidebars({ activeTab: undefined, isLeftSidebarOpen: true });

/*
 * Checks, through the actions and the store together, how panels replace one another.
 */
import { expect, it, vi } from 'vitest';
import { SidebarActions, SidebarStore } from './index';

it('shows one panel at a time, and closes it whoever says so; the tiles at the left stay as they are', () => {
  SidebarActions.showParticipantsList();
  SidebarActions.hideLeftSidebar();
  const changed = vi.fn();
  const end = SidebarStore.listen('CHANGE', changed);
  // Closing the list and opening the chat is one assignment, hence a single CHANGE.
  SidebarActions.showChat();
  expect([
    SidebarStore.isParticipantListOpen(),
    SidebarStore.isChatOpen(),
    changed.mock.calls.length,
  ]).toEqual([false, true, 1]);
  SidebarActions.showPoll();
  // The poll is open at this point, and hiding the chat closes it all the same.
  SidebarActions.hideChat();
  expect([SidebarStore.getActiveTab(), SidebarStore.isLeftSidebarOpen()]).toEqual([undefined, false]);
  end();
});

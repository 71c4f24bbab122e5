/*
 * Builds the button for the poll panel on top of `togglePanel`. Moderators with the feature get it
 * at once, others when the panel reports content.
 */
import { SidebarTab } from '@/core/constants';
import { Features } from '@/core/features';
import { ParticipantStore } from '@/meeting/state';
import { isCallForTwo } from './isCallForTwo';
import { togglePanel } from './togglePanel';

/** Moderators ask; everybody else gets the button with the first question. */
export const togglePolls = togglePanel(SidebarTab.POLL, (panel, isOpen) => {
  // Without the flag a moderator is treated like everybody else and waits for a filled panel.
  const leads = ParticipantStore.isCurrentModerator() && Features.enabled('FEATURE_FLAG_POLL');
  if (isCallForTwo() || !(leads || panel.isFilled?.())) return undefined;
  return {
    icon: 'poll-h',
    label: 'sidebar.panels.poll',
    tooltip: isOpen ? 'button_bar.close_poll' : 'button_bar.open_poll',
    badge: !isOpen && panel.getNews?.(),
  };
});

import { SidebarTab } from '@/core/constants';
import { isCallForTwo } from './isCallForTwo';
import { togglePanel } from './togglePanel';

/** What people write; the button counts what the viewer hasn't read. */
export const toggleChat = togglePanel(SidebarTab.CHAT, (panel, isOpen) =>
  isCallForTwo()
    ? undefined
    : {
        icon: 'comment',
        label: 'button_bar.chat',
        tooltip: isOpen ? 'button_bar.close_chat' : 'button_bar.open_chat',
        badge: !isOpen && panel.getNews?.(),
      },
);

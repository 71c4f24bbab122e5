import { lazy } from 'react';
import { UnreadMessages } from '@/chat';
import { SidebarTab } from '@/core/constants';
import { Reactions } from '@/meeting/stage';
import { SidePanels } from '@/meeting/state';
import { unreadInMeeting } from './chat/unreadInMeeting';
import { loadChat, loadPeople } from './panels';

export { CallSidebar } from './CallSidebar';
export { CallNotifications } from './chat/CallNotifications';
export { useDroppedFiles } from './chat/useDroppedFiles';
export { WaitingParticipantToast } from './people/WaitingParticipantToast';
export { type SidebarPlace, useSidebarPlace } from './SidebarPlace';

SidePanels.add(SidebarTab.PARTICIPANT_LIST, {
  Content: lazy(async () => ({ default: await loadPeople() })),
});

SidePanels.add(SidebarTab.CHAT, {
  Content: lazy(async () => ({ default: await loadChat() })),
  store: UnreadMessages,
  getNews: unreadInMeeting,
});
Reactions.connect(UnreadMessages);

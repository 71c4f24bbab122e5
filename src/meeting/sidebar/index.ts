import { UnreadMessages } from '@/chat';
import { SidebarTab } from '@/core/constants';
import { Reactions } from '@/meeting/stage';
import { SidePanels } from '@/meeting/state';
import { unreadInMeeting } from './chat/unreadInMeeting';
import { chatPanel, peoplePanel } from './latePanels';

export { CallSidebar } from './CallSidebar';
export { CallNotifications } from './chat/CallNotifications';
export { useDroppedFiles } from './chat/useDroppedFiles';
export { WaitingParticipantToast } from './people/WaitingParticipantToast';
export { type SidebarPlace, useSidebarPlace } from './SidebarPlace';

SidePanels.add(SidebarTab.PARTICIPANT_LIST, {
  Content: peoplePanel.Content,
});

SidePanels.add(SidebarTab.CHAT, {
  Content: chatPanel.Content,
  store: UnreadMessages,
  getNews: unreadInMeeting,
});
Reactions.connect(UnreadMessages);

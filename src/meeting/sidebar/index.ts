/*
 * Registers the side panels under their tabs as soon as this module is imported, and passes on
 * what the rest of the meeting uses. Chat also names a store and a count of unread messages, its
 * source of news.
 */
import { UnreadMessages } from '@/chat';
import { SidebarTab } from '@/core/constants';
import { pollPanel } from '@/meeting/polls/live';
import { SidePanels } from '@/meeting/state';
import { unreadInMeeting } from './chat/unreadInMeeting';
import { LateChatPanel, LateInvitePanel, LatePeoplePanel } from './latePanels';

export { CallSidebar } from './CallSidebar';
export { useDroppedFiles } from './chat/useDroppedFiles';
export { WaitingParticipantToast } from './people/WaitingParticipantToast';

SidePanels.add(SidebarTab.PARTICIPANT_LIST, { Content: LatePeoplePanel });
SidePanels.add(SidebarTab.INVITE_PARTICIPANTS, { Content: LateInvitePanel });
SidePanels.add(SidebarTab.POLL, pollPanel);
SidePanels.add(SidebarTab.CHAT, {
  Content: LateChatPanel,
  store: UnreadMessages,
  getNews: unreadInMeeting,
});

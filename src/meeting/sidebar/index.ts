import { lazy } from 'react';
import { SidebarTab } from '@/core/constants';
import { SidePanels } from '@/meeting/state';

export { CallSidebar } from './CallSidebar';
export { type SidebarPlace, useSidebarPlace } from './SidebarPlace';

SidePanels.add(SidebarTab.PARTICIPANT_LIST, {
  Content: lazy(async () => ({ default: (await import('./people/ParticipantsPanel')).ParticipantsPanel })),
});

/*
 * Describes the poll panel to the side panel's host, and gathers what the rest of the meeting
 * imports from here.
 */
import { sliceStore } from '@/core/slices';
import type { SidePanel } from '@/meeting/state';
import { getEndedPolls, getRunningPoll } from './activePoll';
import { LatePollPanel } from './LatePollPanel';
import { getPollSidebar } from './pollSidebar';

export { getRunningPoll } from './activePoll';
export { PollChannel } from './PollChannel';
export { PollNews } from './PollNews';

export const pollPanel: SidePanel = {
  Content: LatePollPanel,
  store: sliceStore,
  getNews: () => getPollSidebar(sliceStore.getState()).showBadge,
  // Prepared polls don't count: a meeting with nothing but those is not filled. The state is read
  // once, so both checks see the same polls.
  isFilled() {
    const state = sliceStore.getState();
    return getRunningPoll(state) !== undefined || getEndedPolls(state).length > 0;
  },
};

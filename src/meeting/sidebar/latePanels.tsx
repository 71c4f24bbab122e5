import { Loading } from '@/ui/loading/Loading';
import { late } from '@/ui/loading/late';

const inPanel = { meanwhile: <Loading centered /> };

export const LatePeoplePanel = late(
  async () => (await import('./people/ParticipantsPanel')).ParticipantsPanel,
  inPanel,
);
export const LateChatPanel = late(
  async () => (await import('./chat/ChatPanelProvider')).ChatPanelProvider,
  inPanel,
);
export const LateInvitePanel = late(async () => (await import('@/meeting/invite')).InvitePanel, inPanel);

const fetchChat = async () => (await import('@/chat/room')).fetchRoomParts();

const AFTER_JOINING_MS = 2_000;

/** Fetches them once the call has begun. What doesn't arrive is asked for again when somebody opens the panel. */
export function fetchPanelsSoon(): () => void {
  const timer = setTimeout(() => {
    for (const fetch of [LateChatPanel.fetch, LatePeoplePanel.fetch, fetchChat])
      fetch().catch(() => undefined);
  }, AFTER_JOINING_MS);
  return () => clearTimeout(timer);
}

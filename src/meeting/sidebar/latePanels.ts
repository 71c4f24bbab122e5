import { LatePanel } from './LatePanel';

export const peoplePanel = new LatePanel(
  async () => (await import('./people/ParticipantsPanel')).ParticipantsPanel,
);
export const chatPanel = new LatePanel(
  async () => (await import('./chat/ChatPanelProvider')).ChatPanelProvider,
);

const AFTER_JOINING_MS = 2_000;

/** Fetches them once the call has begun. What doesn't arrive is asked for again when somebody opens the panel. */
export function fetchPanelsSoon(): () => void {
  const timer = setTimeout(() => {
    for (const panel of [chatPanel, peoplePanel]) panel.fetch().catch(() => undefined);
  }, AFTER_JOINING_MS);
  return () => clearTimeout(timer);
}

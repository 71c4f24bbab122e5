/** The code of the panels. */
export const loadPeople = async () => (await import('./people/ParticipantsPanel')).ParticipantsPanel;
export const loadChat = async () => (await import('./chat/ChatPanelProvider')).ChatPanelProvider;

const AFTER_JOINING_MS = 2_000;

/** Fetches them once the call has begun: nobody should wait for an empty panel. */
export function fetchPanelsSoon(): () => void {
  const fetch = () => {
    // what doesn't arrive is asked for again when somebody opens the panel
    for (const load of [loadChat, loadPeople]) load().catch(() => undefined);
  };
  const timer = setTimeout(fetch, AFTER_JOINING_MS);
  return () => clearTimeout(timer);
}

import { CableTab } from './CableTab';
import type { FromCable, ToCable } from './cableMessages';

/** Either end of the way between a page and the worker. */
export interface CablePort<In, Out> {
  postMessage(message: Out): void;
  onmessage: ((event: MessageEvent<In>) => void) | null;
}

/** Time for the last words of a page, a participant's leave above all, to go out. */
const LAST_WORDS_MS = 500;

/** Serves one page. `onGone` is called once the lock that the page holds has become free. */
export function serveTab(
  port: CablePort<ToCable, FromCable>,
  onGone?: () => void,
  locks = globalThis.navigator?.locks,
): CableTab {
  const tab = new CableTab((message) => port.postMessage(message));
  const end = () => {
    tab.close();
    onGone?.();
  };
  port.onmessage = ({ data }) => {
    if (data.type === 'live') void locks.request(data.lock, () => void setTimeout(end, LAST_WORDS_MS));
    else tab.receive(data);
  };
  return tab;
}

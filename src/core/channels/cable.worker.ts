/*
 * Serves each page that connects with a CableTab of its own, and keeps these in one set so that
 * the return of the network reaches them all.
 */
import { adapters } from '@rails/actioncable';
import type { CableTab } from './CableTab';
import type { FromCable, ToCable } from './cableMessages';
import { PromptSocket } from './PromptSocket';
import { type CablePort, serveTab } from './serveTab';

// The cable client looks up its socket class here whenever it opens a connection.
Object.assign(adapters, { WebSocket: PromptSocket });

/** Pages share this worker where browsers allow it; elsewhere each has one of its own. */
const scope = globalThis as unknown as CablePort<ToCable, FromCable> & {
  onconnect?: ((event: MessageEvent) => void) | null;
};
const tabs = new Set<CableTab>();

if ('onconnect' in scope)
  scope.onconnect = ({ ports: [port] }) => {
    if (!port) return;
    const tab = serveTab(port, () => tabs.delete(tab));
    tabs.add(tab);
  };
else tabs.add(serveTab(scope));

addEventListener('online', () => {
  for (const tab of tabs) tab.reconnect();
});

import type { FromCable, ToCable } from './cableMessages';
import type { CablePort } from './serveTab';

/** Reaches the cable client: in a worker that all pages share, else in one of this page's own. */
export function openCable(): CablePort<FromCable, ToCable> {
  // Without locks a shared worker couldn't tell that a page has gone.
  if (!('SharedWorker' in globalThis && navigator.locks))
    return new Worker(new URL('./cable.worker.ts', import.meta.url), { type: 'module' });
  const { port } = new SharedWorker(new URL('./cable.worker.ts', import.meta.url), { type: 'module' });
  const lock = `cable ${crypto.randomUUID()}`;
  void navigator.locks.request(lock, () => {
    port.postMessage({ type: 'live', lock } satisfies ToCable);
    return new Promise(() => undefined);
  });
  return port;
}

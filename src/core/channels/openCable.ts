import { errorReporter } from '@/core/errors';
import { Platform } from '@/core/platform';
import type { FromCable, ToCable } from './cableMessages';
import type { CablePort } from './serveTab';

const report = (event: Event) => errorReporter.sendError('CableConsumer#worker', event);

/** Reaches the cable client: in a worker that all pages share, else in one of this page's own. */
export function openCable(): CablePort<FromCable, ToCable> {
  // Without locks a shared worker couldn't tell that a page has gone. Pages without storage are kept from both.
  if (!('SharedWorker' in globalThis && navigator.locks) || Platform.local.isBlocked()) {
    const own = new Worker(new URL('./cable.worker.ts', import.meta.url), { type: 'module' });
    own.onerror = report;
    return own;
  }
  const shared = new SharedWorker(new URL('./cable.worker.ts', import.meta.url), { type: 'module' });
  shared.onerror = report;
  const lock = `cable ${crypto.randomUUID()}`;
  void navigator.locks.request(lock, () => {
    shared.port.postMessage({ type: 'live', lock } satisfies ToCable);
    return new Promise(() => undefined);
  });
  return shared.port;
}

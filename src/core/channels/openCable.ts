import { delay } from 'es-toolkit';
import { errorReporter } from '@/core/errors';
import { Platform } from '@/core/platform';
import type { FromCable, ToCable } from './cableMessages';
import type { CablePort } from './serveTab';

type Port = CablePort<FromCable, ToCable>;

/** How long a worker whose script didn't arrive waits for the next try. */
const AGAIN_MS = 2_000;

function openWorker(onerror: (event: Event) => void): Port {
  // Without locks a shared worker couldn't tell that a page has gone. Pages without storage are kept from both.
  if (!('SharedWorker' in globalThis && navigator.locks) || Platform.local.isBlocked()) {
    const own = new Worker(new URL('./cable.worker.ts', import.meta.url), { type: 'module' });
    own.onerror = onerror;
    return own;
  }
  const shared = new SharedWorker(new URL('./cable.worker.ts', import.meta.url), { type: 'module' });
  shared.onerror = onerror;
  const lock = `cable ${crypto.randomUUID()}`;
  void navigator.locks.request(lock, () => {
    shared.port.postMessage({ type: 'live', lock } satisfies ToCable);
    return new Promise(() => undefined);
  });
  return shared.port;
}

/**
 * Reaches the cable client: in a worker that all pages share, else in one of this page's own. When the line fails before
 * its script is there, another worker is told all that this one should have heard.
 */
export function openCable(open = openWorker): Port {
  const told: ToCable[] = [];
  let isHeard = false;
  let worker: Port;
  const port: Port = {
    onmessage: null,
    postMessage(message) {
      if (!isHeard) told.push(message);
      worker.postMessage(message);
    },
  };
  const begin = () => {
    worker = open(async (event) => {
      // What goes wrong in the script itself has a message.
      if (isHeard || 'message' in event) return errorReporter.sendError('CableConsumer#worker', event);
      await delay(AGAIN_MS);
      begin();
      for (const message of told) worker.postMessage(message);
    });
    worker.onmessage = (event) => {
      isHeard = true;
      told.length = 0;
      port.onmessage?.(event);
    };
  };
  begin();
  return port;
}

import { readFileSync } from 'node:fs';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { frameAncestors } from './ground/frameAncestors';
import type { RunningService } from './ground/service';

const page = new URL('../widget/demo/index.html', import.meta.url);

/**
 * A site that isn't ours and shows the client in its page: it has a port, and so an origin, of its own. Where the port is
 * taken, any other one does.
 */
export async function startEmbeddingDemo(service: RunningService, port: number) {
  const values: Record<string, string> = {
    domain: new URL(service.url).host,
    accessCode: service.data.accounts[0]?.conference_code ?? '',
  };
  const server = createServer((_, response) => {
    response.setHeader('content-type', 'text/html; charset=utf-8');
    response.end(readFileSync(page, 'utf8').replace(/\{\{(\w+)\}\}/g, (_all, name) => values[name] ?? ''));
  });
  const listen = (wanted: number) =>
    new Promise<void>((resolve, reject) => {
      server.once('error', reject);
      server.listen(wanted, 'localhost', () => {
        server.off('error', reject);
        resolve();
      });
    });
  await listen(port).catch(() => listen(0));
  const url = `http://localhost:${(server.address() as AddressInfo).port}`;
  frameAncestors.of(service).add(() => [url]);
  return {
    url,
    close() {
      server.close();
      server.closeAllConnections();
    },
  };
}

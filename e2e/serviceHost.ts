import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { demo } from '../service/demo';
import { childBrands } from '../service/demo/brands';
import { type RunningService, startService } from '../service/ground/service';

/**
 * A process that runs one service after the other, each with a folder of its own. Loading the service's code takes some
 * seconds of a processor: once for each worker, and not for each test.
 */
const running = new Map<number, { service: RunningService; folder: string }>();

process.on('message', async ({ id, wish }: { id: number; wish: 'start' | 'stop' }) => {
  try {
    if (wish === 'start') {
      const folder = mkdtempSync(join(tmpdir(), 'velmora-e2e-'));
      const dist = fileURLToPath(new URL('../dist', import.meta.url));
      const service = await startService({
        port: 0,
        host: 'localhost',
        folder,
        dist,
        demoPassword: 'Velmora-2027',
        beginning: demo,
        childBrands,
      });
      running.set(id, { service, folder });
      process.send?.({ id, url: service.url });
    } else {
      const { service, folder } = running.get(id)!;
      running.delete(id);
      await service.close();
      rmSync(folder, { recursive: true, force: true });
      process.send?.({ id });
    }
  } catch (error) {
    process.send?.({ id, error: String(error) });
  }
});
// its worker has gone
process.on('disconnect', () => process.exit());

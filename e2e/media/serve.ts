import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { build } from 'vite';
import { guardMediaRooms, mediaConfiguration } from '../../service/areas/signalling';
import { startTestService } from '../../service/testing';

/*
 * Serves the media engine in a page of its own, over the real signalling and under the real security policy. Says
 * on its first line where, and how the people named in the arguments reach the room.
 */
const folder = mkdtempSync(join(tmpdir(), 'velmora-media-'));
await build({
  root: fileURLToPath(new URL('.', import.meta.url)),
  configFile: false,
  logLevel: 'error',
  resolve: { alias: { '@': fileURLToPath(new URL('../../src', import.meta.url)) } },
  build: { outDir: folder, emptyOutDir: true, assetsInlineLimit: 0, target: 'es2022' },
  worker: { format: 'es' },
});
const service = await startTestService({ dist: folder });
// this room has no meeting around it
guardMediaRooms(service, () => true);

const configurations = process.argv.slice(2).map((id) => [
  id,
  mediaConfiguration(service, {
    room: 'room',
    participantId: Number(id),
    name: `Person ${id}`,
    role: 'participant',
    gateway: false,
  }),
]);
console.log(JSON.stringify({ url: service.url, configurations: Object.fromEntries(configurations) }));

process.on('SIGTERM', async () => {
  await service.close();
  rmSync(folder, { recursive: true, force: true });
  process.exit();
});

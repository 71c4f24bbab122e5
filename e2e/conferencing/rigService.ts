/*
 * Builds the test page into a temporary folder, serves it, and tells the parent process the
 * address once all is ready. After that each identity sent by the parent is answered with its
 * media configuration under the same `call` number, by which the parent finds its own answer.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { build } from 'vite';
import { guardMediaRooms, type MediaIdentity, mediaConfiguration } from '../../service/areas/signalling';
import { startTestService } from '../../service/testing';

/** The process behind `startRig`: builds the page, runs the service, and answers who may be who. */
const folder = mkdtempSync(join(tmpdir(), 'velmora-conferencing-'));
await build({
  root: fileURLToPath(new URL('.', import.meta.url)),
  configFile: false,
  logLevel: 'error',
  resolve: { alias: { '@': fileURLToPath(new URL('../../src', import.meta.url)) } },
  build: { outDir: folder, emptyOutDir: true, assetsInlineLimit: 0, target: 'es2022' },
  worker: { format: 'es' },
});
const service = await startTestService({
  dist: folder,
  port: Number(process.env.RIG_PORT ?? 0),
  host: process.env.RIG_HOST ?? 'localhost',
});
// these rooms have no meeting around them
guardMediaRooms(service, () => true);

process.on('message', ({ call, identity }: { call: number; identity: MediaIdentity }) =>
  process.send?.({ call, configuration: mediaConfiguration(service, identity) }),
);
// Runs when the parent disconnects. The service closes before its folder is removed.
process.once('disconnect', async () => {
  await service.close();
  rmSync(folder, { recursive: true, force: true });
  process.exit();
});
// Comes last because the parent reads the address from the first message it gets.
process.send?.({ url: service.url });

/*
 * Builds a test page into a temporary folder, serves it, and then answers its parent process over
 * the message channel. The address is sent last, when the handlers are in place, so a parent that
 * waits for it can ask at once.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { build } from 'vite';
import {
  guardMediaRooms,
  hideFromMediaRoom,
  type MediaIdentity,
  mediaConfiguration,
} from '../service/areas/calls/signalling';
import { startTestService } from '../service/testing';

/** The process behind `startRig`: builds the page, runs the service, and answers who may be who. */
const page = process.argv[2]!;
const dist = mkdtempSync(join(tmpdir(), 'velmora-rig-'));
await build({
  root: fileURLToPath(new URL(page, import.meta.url)),
  configFile: false,
  logLevel: 'error',
  resolve: { alias: { '@': fileURLToPath(new URL('../src', import.meta.url)) } },
  build: { outDir: dist, emptyOutDir: true, assetsInlineLimit: 0, target: 'es2022' },
  worker: { format: 'es' },
});
const service = await startTestService({ dist });
// these rooms have no meeting around them
guardMediaRooms(service, { mayEnter: () => true, isSeen: () => true, show() {} });

process.on(
  'message',
  ({ call, identity, hidden }: { call: number; identity: MediaIdentity; hidden?: boolean }) => {
    // Hiding comes before the answer and needs a participantId, which the type leaves optional.
    if (hidden) hideFromMediaRoom(service, identity.room, identity.participantId!);
    process.send?.({ call, configuration: mediaConfiguration(service, identity) });
  },
);
// Losing the parent ends this process too, and takes the built page with it.
process.once('disconnect', async () => {
  await service.close();
  rmSync(dist, { recursive: true, force: true });
  process.exit();
});
process.send?.({ url: service.url });

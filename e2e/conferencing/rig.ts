import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { build } from 'vite';
import { guardMediaRooms, type MediaIdentity, mediaConfiguration } from '../../service/areas/signalling';
import type { Options } from '../../service/ground/service';
import { startTestService } from '../../service/testing';

/** The conferencing layer alone, in a page of its own, against the real signalling and security policy. */
export async function startRig(options: Partial<Options> = {}) {
  const folder = mkdtempSync(join(tmpdir(), 'velmora-conferencing-'));
  await build({
    root: fileURLToPath(new URL('.', import.meta.url)),
    configFile: false,
    logLevel: 'warn',
    resolve: { alias: { '@': fileURLToPath(new URL('../../src', import.meta.url)) } },
    build: { outDir: folder, emptyOutDir: true, assetsInlineLimit: 0, target: 'es2022' },
    worker: { format: 'es' },
  });
  const service = await startTestService({ ...options, dist: folder });
  // these rooms have no meeting around them
  guardMediaRooms(service, () => true);
  return {
    service,
    url: service.url,
    /** The media configuration of participant `id`, as the client gets it. */
    configuration: (room: string, id: number | null, more: Partial<MediaIdentity> = {}) =>
      mediaConfiguration(service, {
        room,
        participantId: id,
        name: `Person ${id}`,
        role: 'participant',
        gateway: false,
        ...more,
      }),
    async stop() {
      await service.close();
      rmSync(folder, { recursive: true, force: true });
    },
  };
}

import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { expect, test } from 'vitest';

test('the service keeps the latest change when it is told to end, however often it is told', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'velmora-'));
  writeFileSync(join(folder, 'index.html'), '');
  const service = spawn(process.execPath, ['--import', 'tsx', 'service/main.ts'], {
    cwd: fileURLToPath(new URL('..', import.meta.url)),
    env: { ...process.env, PORT: '0', DATA_DIR: folder, DIST_DIR: folder },
    stdio: ['ignore', 'pipe', 'inherit'],
  });
  const url = await new Promise<string>((resolve) => {
    service.stdout.on('data', (bytes) => {
      const address = /runs at (\S+)/.exec(String(bytes))?.[1];
      if (address) resolve(address);
    });
  });
  await fetch(`${url}/frontend_error_catcher`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ name: 'the last words' }),
  });
  const ended = once(service, 'exit');
  service.kill('SIGINT');
  // as soon as the first has arrived: two at once count as one
  setTimeout(() => service.kill('SIGINT'), 5);
  expect(await ended).toEqual([0, null]);
  expect(readFileSync(join(folder, 'data.db'), 'latin1')).toContain('the last words');
  rmSync(folder, { recursive: true });
}, 60_000);

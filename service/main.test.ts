/*
 * Runs the real service as a child process and judges it from outside, by its output, its exit
 * code and the file it leaves behind. The first test makes an error escape inside the service,
 * sends it a last report, then interrupts it twice and looks for that report in the database. The
 * second starts it with a public address but no demo password and expects it to refuse.
 */
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { expect, test } from 'vitest';

/** What fails where nobody waits for it, as a timer does on a full disk. */
const FAILING = 'data:text/javascript,process.on("SIGUSR2", () => { throw new Error("on purpose"); })';

test('the service outlives what fails by itself, and keeps the latest change however often it is told to end', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'velmora-'));
  // main.ts exits unless the built client has this file. It only asks whether the file exists, so
  // the content doesn't matter.
  writeFileSync(join(folder, 'index.html'), '');
  // The second --import loads FAILING into the service's own process, so that SIGUSR2 throws
  // there, outside any request.
  const service = spawn(process.execPath, ['--import', 'tsx', '--import', FAILING, 'service/main.ts'], {
    cwd: fileURLToPath(new URL('..', import.meta.url)),
    env: { ...process.env, PORT: '0', DATA_DIR: folder, DIST_DIR: folder },
    stdio: ['ignore', 'pipe', 'pipe'],
  });
  // With PORT 0 the system picks a free port, so the address is known only from the line that
  // main.ts prints. Should that line never come, the promise stays open until the test's time
  // limit.
  const url = await new Promise<string>((resolve) => {
    service.stdout.on('data', (bytes) => {
      const address = /runs at (\S+)/.exec(String(bytes))?.[1];
      if (address) resolve(address);
    });
  });
  let complaints = '';
  service.stderr.on('data', (bytes) => {
    complaints += bytes;
  });
  service.kill('SIGUSR2');
  // A signal is handled some time after kill returns. Waiting for the message makes sure that the
  // request below reaches a service that has already had its failure.
  await expect.poll(() => complaints).toContain('on purpose');
  await fetch(`${url}/frontend_error_catcher`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify({ name: 'the last words' }),
  });
  // Listening begins before the signal is sent, so the exit can't be missed.
  const ended = once(service, 'exit');
  service.kill('SIGINT');
  // as soon as the first has arrived: two at once count as one
  setTimeout(() => service.kill('SIGINT'), 5);
  // The pair is exit code and signal. A null signal shows that the process ended by itself and
  // wasn't killed by the second SIGINT.
  expect(await ended).toEqual([0, null]);
  // The database is binary; latin1 turns each byte into one character, so plain ASCII text in it
  // can be searched for.
  expect(readFileSync(join(folder, 'data.db'), 'latin1')).toContain('the last words');
  rmSync(folder, { recursive: true });
}, 60_000);

test('where others come by a proxy, the demo accounts need a password of their own', async () => {
  const service = spawn(process.execPath, ['--import', 'tsx', 'service/main.ts'], {
    cwd: fileURLToPath(new URL('..', import.meta.url)),
    env: { ...process.env, PORT: '0', PUBLIC_URL: 'https://meet.example', DEMO_PASSWORD: '' },
    stdio: ['ignore', 'ignore', 'pipe'],
  });
  let complaints = '';
  service.stderr.on('data', (bytes) => {
    complaints += bytes;
  });
  // "close" comes after the output streams have ended, unlike "exit", so complaints is complete
  // when it is checked below.
  expect(await once(service, 'close')).toEqual([1, null]);
  expect(complaints).toContain('set DEMO_PASSWORD');
}, 60_000);

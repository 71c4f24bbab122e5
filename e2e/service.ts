/*
 * Gives tests a running service in two ways. One starts the whole program as a process of its own
 * and learns its address from what it prints. The other keeps one helper process and asks it by
 * messages to start and stop services. Whoever starts a service has to stop it, because that also
 * removes its temporary folder.
 */
import { fork, spawn } from 'node:child_process';
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { fileURLToPath } from 'node:url';

/** Starts the product as people start it, on a free port and with the demo data. */
export async function startProduct(settings: Record<string, string> = {}) {
  const folder = mkdtempSync(join(tmpdir(), 'velmora-e2e-'));
  const child = spawn(process.execPath, ['--import', 'tsx', 'service/main.ts'], {
    cwd: fileURLToPath(new URL('..', import.meta.url)),
    env: { ...process.env, PORT: '0', DATA_DIR: folder, DEV_SERVER: '', ...settings },
    stdio: ['ignore', 'pipe', 'pipe'],
  });
  // Output comes in pieces, so it is gathered here and searched as a whole. The listeners stay
  // after the start, which keeps output() up to date.
  let said = '';
  const url = await new Promise<string>((resolve, reject) => {
    const listen = (bytes: Buffer) => {
      said += bytes;
      const address = /runs at (\S+)/.exec(said)?.[1];
      if (address) resolve(address);
    };
    child.stdout.on('data', listen);
    child.stderr.on('data', listen);
    child.on('exit', () => reject(new Error(`The service did not start:\n${said}`)));
  });
  return {
    url,
    /** What the service has printed so far. */
    output: () => said,
    async stop() {
      // Listens before the kill, so that the exit cannot be missed. The folder goes last, as the
      // process may write to it until its end.
      const ended = new Promise((resolve) => child.once('exit', resolve));
      child.kill();
      await ended;
      rmSync(folder, { recursive: true, force: true });
    },
  };
}

interface Answer {
  id: number;
  url?: string;
  error?: string;
}

/** A process that starts services quickly, one for each test. */
export function openServiceHost() {
  const child = fork(fileURLToPath(new URL('serviceHost.ts', import.meta.url)), {
    execArgv: ['--import', 'tsx'],
    cwd: fileURLToPath(new URL('..', import.meta.url)),
  });
  let lastId = 0;
  // Several questions can be open at once: each takes the answer with its own id, then removes
  // both of its listeners.
  const ask = (id: number, wish: 'start' | 'stop') =>
    new Promise<Answer>((resolve, reject) => {
      const gone = () => reject(new Error('The process of the services has ended.'));
      const hear = (answer: Answer) => {
        if (answer.id !== id) return;
        child.off('message', hear).off('exit', gone);
        if (answer.error) reject(new Error(answer.error));
        else resolve(answer);
      };
      child.on('message', hear).on('exit', gone);
      child.send({ id, wish });
    });
  return {
    async start() {
      lastId += 1;
      const id = lastId;
      const { url = '' } = await ask(id, 'start');
      // The same id again, because the host process keeps the service under the number that
      // started it.
      return { url, stop: () => ask(id, 'stop') };
    },
    close: () => child.disconnect(),
  };
}

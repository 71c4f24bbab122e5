/*
 * Checks two promises of the workshop: that turns are shared fairly among people, and that a task
 * gone wrong fails alone. The first test drives a `FairLine` directly, with work that ends only
 * when told to. The second runs a module written to a temporary folder through real helper
 * processes, so the shared `workshop` has to be closed at the end.
 */
import { mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, expect, test } from 'vitest';
import { FairLine } from './FairLine';
import { Workshop } from './Workshop';

const folder = mkdtempSync(join(tmpdir(), 'velmora-workshop-'));
const workshop = new Workshop();
afterAll(() => {
  workshop.close();
  rmSync(folder, { recursive: true });
});

test('whoever brings much waits for themselves, and one place stays free for the others', async () => {
  const line = new FairLine(3);
  const begun: string[] = [];
  const ends: (() => void)[] = [];
  const bring = (person: string) =>
    line.take(person, async () => {
      begun.push(person);
      await new Promise<void>((end) => ends.push(end));
    });
  const all = ['much', 'much', 'much', 'much', 'little', 'another'].map(bring);
  expect(begun).toEqual(['much', 'much', 'little']);
  ends[0]!();
  await expect.poll(() => begun).toEqual(['much', 'much', 'little', 'another']);
  // Work that begins later adds its own end to `ends`, so one pass over them would leave `all`
  // waiting; ending something twice does nothing.
  const rest = setInterval(() => {
    for (const end of ends) end();
  });
  await Promise.all(all);
  clearInterval(rest);
});

test('what a stranger sent can fill neither memory nor time, and hurts nothing that comes after it', async () => {
  const path = join(folder, 'tools.mjs');
  writeFileSync(
    path,
    `export const fill = () => { for (const all = []; ; ) all.push(Buffer.alloc(1e8, 1)); };
    export const end = () => process.kill(process.pid, 'SIGKILL');
    export const env = () => Object.keys(process.env);
    export const add = (one, other) => one + other;`,
  );
  process.env.TEST_SECRET = 'a secret';
  interface Tools {
    fill(): void;
    end(): void;
    env(): string[];
    add(one: number, other: number): number;
  }
  const tools = workshop.tools<Tools>(new URL(`file://${path}`));
  await expect(tools('a', 'fill')).rejects.toThrow();
  // The process dies without an answer, so the rejection comes from the helper's exit event.
  await expect(tools('a', 'end')).rejects.toThrow();
  expect(await tools('a', 'env')).not.toContain('TEST_SECRET');
  // Both run at once: the second finds the first's helper busy and needs another.
  expect(await Promise.all([tools('a', 'add', 1, 2), tools('b', 'add', 3, 4)])).toEqual([3, 7]);
}, 20_000);

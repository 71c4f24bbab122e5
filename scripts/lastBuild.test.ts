/*
 * Runs real Vite builds of a tiny page in a temporary folder, all into the same dist, and reads
 * which versions of its lazily imported file are left after each.
 */
import { mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { build } from 'vite';
import { expect, onTestFinished, test } from 'vitest';
import { lastBuild } from './lastBuild';

test('pages that were open before a release find what they need late, until the next one', async () => {
  const root = mkdtempSync(join(tmpdir(), 'last-build-'));
  onTestFinished(() => rmSync(root, { recursive: true }));
  writeFileSync(join(root, 'index.html'), '<script type="module" src="./page.js"></script>');
  writeFileSync(join(root, 'page.js'), "import('./late.js')");
  const words = async (said: string) => {
    writeFileSync(join(root, 'late.js'), `console.log('${said}')`);
    // With `emptyOutDir` on, Vite would clear dist first, and no earlier file would be left to
    // keep.
    await build({
      root,
      configFile: false,
      logLevel: 'error',
      build: { emptyOutDir: false, manifest: true },
      plugins: [lastBuild()],
    });
    const assets = join(root, 'dist/assets');
    const late = readdirSync(assets).filter((name) => name.startsWith('late'));
    return late.map((name) => /one|two|three/.exec(readFileSync(join(assets, name), 'utf8'))?.[0]).sort();
  };
  expect(await words('one')).toEqual(['one']);
  expect(await words('two')).toEqual(['one', 'two']);
  // An unchanged build brings no new names, so 'one' outlives it.
  expect(await words('two')).toEqual(['one', 'two']);
  // Now 'two' is the build before, and 'one' goes.
  expect(await words('three')).toEqual(['three', 'two']);
});

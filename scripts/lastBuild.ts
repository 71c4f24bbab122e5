import { existsSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { basename, join, resolve } from 'node:path';
import type { Plugin } from 'vite';

/**
 * Keeps the parts of the build before this one. Pages that were open when a release came, calls above all, still ask for
 * those that they need late: each has its own name, so that old and new lie beside each other. `emptyOutDir` must be off.
 */
export function lastBuild(): Plugin {
  let folder = '';
  const parts = new Set<string>();
  return {
    name: 'last-build',
    apply: ({ build }, { command }) => command === 'build' && build?.write !== false,
    configResolved: ({ root, build }) => {
      folder = resolve(root, build.outDir);
    },
    writeBundle(_, bundle) {
      for (const name of Object.keys(bundle)) parts.add(basename(name));
    },
    closeBundle(failure) {
      const list = join(folder, '.vite/parts.json');
      const assets = join(folder, 'assets');
      if (failure || !existsSync(assets)) return;
      const [last = [], former = []]: string[][] = existsSync(list)
        ? JSON.parse(readFileSync(list, 'utf8'))
        : [];
      // the same once more, as after a restart, is no release
      const isNew = [...parts].some((name) => !last.includes(name));
      const before = isNew ? last : former;
      const kept = new Set([...parts, ...before]);
      for (const name of readdirSync(assets))
        if (!kept.has(name.replace(/\.(br|gz)$/, ''))) rmSync(join(assets, name));
      writeFileSync(list, JSON.stringify([[...parts], before]));
    },
  };
}

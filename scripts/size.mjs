import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';

/**
 * What a person waits for before a screen first shows, in kB of gzipped JavaScript. `modules` are those that are
 * loaded lazily on the way there, after the page's own script.
 */
const SCREENS = [
  { name: 'sign-in form', limit: 250, modules: [] },
  { name: 'meeting room', limit: 500, modules: [] },
];

const dist = process.env.DIST_DIR ?? 'dist';
const path = join(dist, '.vite/manifest.json');
if (!existsSync(path)) {
  console.error(`There is no build in ${dist}. Run: npm run build`);
  process.exit(1);
}
const manifest = JSON.parse(readFileSync(path, 'utf8'));

/** A chunk with everything it imports at once; message tables are counted apart. */
function collect(key, found = new Set()) {
  if (found.has(key)) return found;
  found.add(key);
  for (const next of manifest[key].imports ?? []) collect(next, found);
  return found;
}

const isTable = (key) => /messages|locales/.test(key + manifest[key].file);
const size = (keys) =>
  keys.reduce((sum, key) => sum + gzipSync(readFileSync(join(dist, manifest[key].file))).length, 0) / 1000;

for (const { name, limit, modules } of SCREENS) {
  const keys = new Set(collect('index.html'));
  for (const module of modules) {
    // A module without a chunk of its own came with another one, unless it has moved.
    if (manifest[module]) collect(module, keys);
    else if (!existsSync(module)) {
      console.error(`${module} is gone. Name the module that now shows the ${name} in scripts/size.mjs.`);
      process.exitCode = 1;
    }
  }
  const code = size([...keys].filter((key) => !isTable(key)));
  const tables = size([...keys].filter(isTable));
  const fits = code <= limit;
  console.log(`${name}: ${code.toFixed(0)} kB of at most ${limit} kB, and ${tables.toFixed(0)} kB of texts`);
  if (!fits) process.exitCode = 1;
}

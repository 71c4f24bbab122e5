import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { basename, join } from 'node:path';
import { gzipSync } from 'node:zlib';

/**
 * What a person waits for before a screen first shows, in kB of gzipped JavaScript. `modules` are the files on
 * the way there that may come in chunks of their own; the last one is the screen.
 */
const SCREENS = [
  {
    name: 'sign-in form',
    limit: 250,
    modules: ['Root.tsx', 'AppRoutes.tsx', 'LoginRoutes.tsx', 'LoginForm.tsx'],
    later: true,
  },
  {
    name: 'meeting room',
    limit: 500,
    modules: ['Root.tsx', 'AppRoutes.tsx', 'MeetingCallLoader.tsx', 'MeetingAppContainer.tsx'],
    later: true,
  },
];

const dist = process.env.DIST_DIR ?? 'dist';
const path = join(dist, '.vite/manifest.json');
if (!existsSync(path)) {
  console.error(`There is no build in ${dist}. Run: npm run build`);
  process.exit(1);
}
const manifest = JSON.parse(readFileSync(path, 'utf8'));
const sources = new Set(
  readdirSync('src', { recursive: true, encoding: 'utf8' }).map((file) => basename(file)),
);

/** A chunk with everything it imports at once. */
function collect(key, found = new Set()) {
  if (found.has(key)) return found;
  found.add(key);
  for (const next of manifest[key].imports ?? []) collect(next, found);
  return found;
}

const isTable = (key) => /messages|locales/.test(key + manifest[key].file);
const size = (keys) =>
  keys.reduce((sum, key) => sum + gzipSync(readFileSync(join(dist, manifest[key].file))).length, 0) / 1000;

for (const { name, limit, modules, later } of SCREENS) {
  const keys = collect('index.html');
  for (const key of Object.keys(manifest)) if (modules.includes(basename(key))) collect(key, keys);
  const code = size([...keys].filter((key) => !isTable(key)));
  const tables = size([...keys].filter(isTable));
  console.log(`${name}: ${code.toFixed(0)} kB of at most ${limit} kB, and ${tables.toFixed(0)} kB of texts`);
  const gone = modules.filter((module) => !sources.has(module));
  if (gone.length)
    console.log(
      `  without ${gone.join(', ')}: ${later ? 'not built yet' : 'name what took its place in scripts/size.mjs'}`,
    );
  if (code > limit || (gone.length && !later)) process.exitCode = 1;
}

import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';

/**
 * What a person waits for before a screen first shows, in kB of gzipped JavaScript. `screens` are the chunks on the
 * way there beside the client itself: each by its name or by the module that it begins with.
 */
const SCREENS = [
  { name: 'sign-in form', limit: 150, screens: ['sign-in'] },
  { name: 'meeting room', limit: 390, screens: ['inside', 'src/meeting/room/index.ts', 'container'] },
  {
    name: 'meeting room in another site',
    limit: 394,
    screens: ['inside', 'src/meeting/room/index.ts', 'container', 'src/sdk/Room.ts'],
  },
  {
    name: 'home page',
    limit: 220,
    screens: ['inside', 'src/dashboard/index.ts', 'src/dashboard/home/MeetingsPanel.tsx'],
  },
  {
    name: 'planning a meeting',
    limit: 314,
    screens: ['inside', 'src/dashboard/index.ts', 'src/scheduling/wizard/index.ts'],
  },
  {
    name: "administrators' console, at the hosts",
    limit: 268,
    screens: ['inside', 'src/admin/index.ts', 'src/admin/users/UsersRoutes.tsx'],
  },
  {
    name: 'shows, for their host',
    limit: 274,
    screens: ['inside', 'src/dashboard/index.ts', 'src/podcasts/index.ts'],
  },
  { name: 'shows, for listeners', limit: 223, screens: ['inside', 'src/podcasts/public/index.ts'] },
];

/** What other sites load before they open a meeting. */
const WIDGET = { file: 'widget.js', limit: 4 };

const dist = process.env.DIST_DIR ?? 'dist';
const path = join(dist, '.vite/manifest.json');
if (!existsSync(path)) {
  console.error(`There is no build in ${dist}. Run: npm run build`);
  process.exit(1);
}
const manifest = JSON.parse(readFileSync(path, 'utf8'));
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

for (const { name, limit, screens } of SCREENS) {
  const keys = collect('index.html');
  const gone = screens.filter((screen) => {
    const key = Object.keys(manifest).find((one) => one === screen || manifest[one].name === screen);
    return key ? void collect(key, keys) : true;
  });
  const code = size([...keys].filter((key) => !isTable(key)));
  const tables = size([...keys].filter(isTable));
  console.log(`${name}: ${code.toFixed(0)} kB of at most ${limit} kB, and ${tables.toFixed(0)} kB of texts`);
  if (gone.length)
    console.error(`  There is no ${gone.join(', ')} any more: name what took its place in scripts/size.mjs`);
  if (code > limit || gone.length) process.exitCode = 1;
}

const widget = gzipSync(readFileSync(join(dist, WIDGET.file))).length / 1000;
console.log(`script for other sites: ${widget.toFixed(1)} kB of at most ${WIDGET.limit} kB`);
if (widget > WIDGET.limit) process.exitCode = 1;

/*
 * Adds up, for each entry of `SCREENS`, the gzipped JavaScript that a browser fetches before that
 * screen shows, and fails when it is over its limit. It works on a finished build: Vite's manifest
 * tells which chunk imports which, and `screens.json` tells which built file holds a source
 * module. `collect` gathers the chunks and `size` weighs them. Texts are weighed apart and have no
 * limit. The widget script is measured last, by itself.
 */
import { existsSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';

/**
 * What a person waits for before a screen first shows, in kB of gzipped JavaScript. `screens` are the modules that the
 * client asks for on the way there.
 */
const SCREENS = [
  { name: 'sign-in form', limit: 150, screens: ['shell/login/index.ts'] },
  {
    name: "guest's link, to the field for their name",
    limit: 151,
    screens: ['meeting/door/index.ts'],
  },
  {
    name: 'meeting room, to their own picture',
    limit: 291,
    screens: ['shell/inside/index.ts', 'meeting/room/index.ts', 'media/container/index.ts'],
  },
  {
    name: 'meeting room in another site',
    limit: 295,
    screens: ['shell/inside/index.ts', 'meeting/room/index.ts', 'media/container/index.ts', 'sdk/Room.ts'],
  },
  {
    name: 'home page',
    limit: 200,
    screens: ['shell/inside/index.ts', 'dashboard/index.ts', 'dashboard/home/MeetingsPanel.tsx'],
  },
  {
    name: 'team chat, to the field for a message',
    limit: 255,
    screens: ['shell/inside/index.ts', 'dashboard/index.ts', 'chat/team/index.ts'],
  },
  {
    name: 'team chat, to its messages',
    limit: 311,
    screens: [
      'shell/inside/index.ts',
      'dashboard/index.ts',
      'chat/team/index.ts',
      'chat/room/ChatMessageList.tsx',
    ],
  },
  {
    name: 'planning a meeting',
    limit: 318,
    screens: [
      'shell/inside/index.ts',
      'ui/icon/shapes.ts',
      'dashboard/index.ts',
      'scheduling/wizard/index.ts',
    ],
  },
  {
    name: "administrators' console, at the hosts",
    limit: 264,
    screens: ['shell/inside/index.ts', 'ui/icon/shapes.ts', 'admin/index.ts', 'admin/users/UsersRoutes.tsx'],
  },
  {
    name: 'shows, for their host',
    limit: 280,
    screens: ['shell/inside/index.ts', 'ui/icon/shapes.ts', 'dashboard/index.ts', 'podcasts/index.ts'],
  },
  {
    name: 'shows, for listeners',
    limit: 186,
    screens: ['shell/inside/index.ts', 'podcasts/public/index.ts'],
  },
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
const files = JSON.parse(readFileSync(join(dist, '.vite/screens.json'), 'utf8'));
/** A chunk with everything it imports at once. */
function collect(key, found = new Set()) {
  // The set is both result and memory: a chunk that is there already ends the walk, so circular
  // imports come to an end and shared chunks count once. Only `imports` are followed; what a chunk
  // loads later, on demand, has to be named in `screens`.
  if (found.has(key)) return found;
  found.add(key);
  for (const next of manifest[key].imports ?? []) collect(next, found);
  return found;
}

const isTable = (key) => /messages|locales/.test(key + manifest[key].file);
/**
 * Each file is compressed by itself, as it is sent, and a kB is 1000 bytes here.
 */
const size = (keys) =>
  keys.reduce((sum, key) => sum + gzipSync(readFileSync(join(dist, manifest[key].file))).length, 0) / 1000;

for (const { name, limit, screens } of SCREENS) {
  // A fresh set for each screen, begun with what the page itself loads; the modules below are
  // added to the same set.
  const keys = collect('index.html');
  // `void` turns a found module into undefined, which the filter drops, so `gone` keeps just the
  // modules that no chunk of the manifest matches.
  const gone = screens.filter((screen) => {
    const key = Object.keys(manifest).find((one) => manifest[one].file === files[screen]);
    return key ? void collect(key, keys) : true;
  });
  const code = size([...keys].filter((key) => !isTable(key)));
  const tables = size([...keys].filter(isTable));
  console.log(`${name}: ${code.toFixed(0)} kB of at most ${limit} kB, and ${tables.toFixed(0)} kB of texts`);
  if (gone.length)
    console.error(`  There is no ${gone.join(', ')} any more: name what took its place in scripts/size.mjs`);
  // Compares the unrounded size: 150.4 against 150 is printed as "150 kB of at most 150 kB" and
  // still fails. Setting `exitCode` instead of exiting lets the remaining screens be reported too.
  if (code > limit || gone.length) process.exitCode = 1;
}

const widget = gzipSync(readFileSync(join(dist, WIDGET.file))).length / 1000;
console.log(`script for other sites: ${widget.toFixed(1)} kB of at most ${WIDGET.limit} kB`);
if (widget > WIDGET.limit) process.exitCode = 1;

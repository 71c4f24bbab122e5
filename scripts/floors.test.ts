import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { dirname, join } from 'node:path/posix';
import { fileURLToPath } from 'node:url';
import { expect, test } from 'vitest';

/** The floors of each house, from the ground up: a folder or file in it imports only what stands before it. */
const houses = {
  src: `locales core session ui media upcoming recordings drive billing dial-in-numbers notifications chat
    addressbook meeting scheduling summary podcasts admin dashboard connection-test sdk live-stream shell`,
  'src/meeting': `state access commands cards status main-area chat-notices feedback desktop-picker app-offer door join
    captions encryption dialpad live-stream quality recording moderation polls whiteboard documents video-sources
    breakout invite modals popout stage toolbar header sidebar notices room`,
  'src/media': `toBase64 captureCanvas timer tones conferencing MeetingLink devices players actions streams phone statistics cameras
    effects engine level video preview device-settings background container transcriber index screens`,
  // Only those who start the service hand the demo in.
  service: 'mails refusals ground areas demo forwarder embeddingDemo main testing',
  'service/areas': 'people calls money planning talk files afterwards',
};

const root = fileURLToPath(new URL('..', import.meta.url));
const inHouse = (house: string, path: string) => `${path}/`.startsWith(`${house}/`);
/** Tests may follow a thing through all rooms. */
const files = ['src', 'service'].flatMap((folder) =>
  readdirSync(join(root, folder), { recursive: true, encoding: 'utf8' })
    .filter((name) => /(?<!\.test)\.tsx?$/.test(name))
    .map((name) => join(folder, name)),
);
/** Imports of every kind: of types alone, of a whole file, at once or later, by "@/" or from where the file lies. */
const imports = files.flatMap((file) =>
  [
    ...readFileSync(join(root, file), 'utf8').matchAll(/\b(?:from|import)\b[\s(]*['"](@\/|(?=\.))([^'"]*)/g),
  ].map(([, alias, path = '']) => ({ file, path: alias ? `src/${path}` : join(dirname(file), path) })),
);
const told = (some: typeof imports) => some.map(({ file, path }) => `${file}: ${path}`);

test.each(Object.entries(houses))('%s has one way down', (house, order) => {
  const floors = order.split(/\s+/);
  /** The house's own index is a file beside its folders. */
  const floorOf = (path: string) =>
    floors.indexOf(`${path}/index`.slice(house.length + 1).split(/[/.]/, 1)[0]!);
  const inside = imports.filter(({ file, path }) => inHouse(house, file) && inHouse(house, path));
  expect(inside.length).toBeGreaterThan(100);
  const wrong = inside.filter(({ file, path }) => floorOf(path) < 0 || floorOf(path) > floorOf(file));
  expect(told(wrong)).toEqual([]);
});

test('a room of the client is entered by an index.ts, or by a file that lies beside it', () => {
  /** The rooms that all others stand on are open. The page for viewers takes single files, since it must load little. */
  const open = ['locales', 'core', 'session', 'ui'];
  const strange = imports.filter(({ file, path }) => {
    const [house, from = ''] = file.split('/');
    const [, room = '', , isDeep] = path.split('/');
    if (house !== 'src' || from === 'live-stream' || [...open, from].includes(room)) return false;
    return isDeep && !existsSync(join(root, path, 'index.ts'));
  });
  expect(told(strange)).toEqual([]);
});

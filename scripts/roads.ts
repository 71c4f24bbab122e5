import { build, type Rolldown } from 'vite';

type Chunk = Rolldown.OutputChunk;

/** What all screens say and draw, but for the pages that have tables of their own. */
export const OTHERS = ['locales/en/rest.ts', 'ui/icon/shapes.ts'];

const SHOWS = { name: 'shows', screens: ['podcasts/public/index.ts', 'locales/en/pages/shows.ts'] };

/**
 * The roads by which people come in, and the screens on each until they see what they came for. `at` finds a road by
 * the page's address; without one the client asks for its screens itself. `asks` is the first request there of whoever is
 * signed in, or of everybody; "$1" stands for what the brackets of `at` hold.
 */
export const ROADS: readonly {
  name: string;
  at?: string;
  asks?: string;
  isPublic?: true;
  screens: readonly string[];
}[] = [
  {
    name: 'room',
    at: '^/(conf/call|breakout|studio)/',
    screens: [
      'locales/en/pages/room.ts',
      'meeting/room/index.ts',
      'media/container/index.ts',
      'media/conferencing/library.ts',
    ],
  },
  { name: 'call', screens: ['meeting/room/in-call/InCallRoom.tsx'] },
  {
    name: 'chat',
    at: '^/conf/chat\\b',
    asks: '/chat_rooms',
    // people see the room's frame and the field first
    screens: [
      'dashboard/index.ts',
      'locales/en/pages/chat.ts',
      'chat/team/index.ts',
      'chat/room/ChatMessageList.tsx',
    ],
  },
  {
    name: 'home',
    at: '^/conf\\b',
    asks: '/conf/upcoming_conferences?month=0&dashboard=true',
    screens: ['dashboard/index.ts', 'locales/en/pages/home.ts'],
  },
  {
    name: 'console',
    at: '^/(super-)?admin\\b',
    screens: ['admin/index.ts', 'locales/en/pages/console.ts', 'admin/settings/CompanyGeneralPage.tsx'],
  },
  { ...SHOWS, at: '^/show/([^/]+)$', asks: '/shows/$1', isPublic: true },
  { ...SHOWS, at: '^/(show|episode|browse|user)/' },
];

/** What a file may bring along that a screen doesn't need, in characters: a file of its own would cost it more time. */
const MOST_NEEDLESS = 30_000;

/** The chunks that the bundler makes when it is left alone: one of whatever is needed by the same screens. */
async function findChunks(): Promise<Chunk[]> {
  const built = await build({
    logLevel: 'error',
    build: { write: false, minify: false, manifest: false, chunkSizeWarningLimit: Number.POSITIVE_INFINITY },
  });
  return (built as Rolldown.RolldownOutput).output.filter((file) => file.type === 'chunk');
}

/** These, and whatever `next` leads to from them. */
function follow<T>(from: Iterable<T>, next: (one: T) => Iterable<T>): Set<T> {
  const found = new Set(from);
  for (const one of found) for (const other of next(one)) found.add(other);
  return found;
}

/** What is on the page once each screen has come: what it needs, and whatever is there on every way to it. */
function findPages(
  chunks: readonly Chunk[],
  first: ReadonlySet<Chunk>,
  importsOf: (chunk: Chunk) => Chunk[],
) {
  const screens = chunks
    .filter(({ isDynamicEntry }) => isDynamicEntry)
    .map((screen) => ({ screen, needs: follow([screen], importsOf), page: new Set(chunks) }));
  const ways = screens.map(({ screen: { fileName } }) => {
    const openers = chunks.filter(({ dynamicImports }) => dynamicImports.includes(fileName));
    if (openers.some((opener) => first.has(opener))) return [];
    return screens.filter(({ needs }) => openers.some((opener) => needs.has(opener)));
  });
  for (let isSettled = false; !isSettled; ) {
    isSettled = true;
    for (const [place, screen] of screens.entries())
      for (const chunk of screen.page) {
        const from = ways[place]!;
        const isThere =
          screen.needs.has(chunk) || (from.length > 0 && from.every(({ page }) => page.has(chunk)));
        if (isThere) continue;
        screen.page.delete(chunk);
        isSettled = false;
      }
  }
  return screens;
}

/**
 * The name of the file in which each module lies that people need on a road. Left alone, the bundler makes hundreds of
 * tiny ones, and each is a round trip. Here those that the same roads need go together, unless another screen would
 * then load much that it has no use for.
 */
export async function gatherModules(): Promise<Map<string, string>> {
  const chunks = await findChunks();
  const byFile = new Map(chunks.map((chunk) => [chunk.fileName, chunk]));
  const importsOf = (chunk: Chunk) => chunk.imports.flatMap((file) => byFile.get(file) ?? []);
  const chunkOf = (screen: string) => {
    const found = chunks.find(({ moduleIds }) => moduleIds.some((id) => id.endsWith(`/src/${screen}`)));
    if (!found)
      throw new Error(`There is no ${screen} any more: name what took its place in scripts/roads.ts`);
    return found;
  };
  const first = follow(
    chunks.filter(({ isEntry, name }) => isEntry || name === 'inside' || name === 'door'),
    importsOf,
  );
  const pages = findPages(chunks, first, importsOf);
  const roads = ROADS.map(({ name, screens }) => ({ name, needs: follow(screens.map(chunkOf), importsOf) }));

  const files: { name: string; held: Set<Chunk> }[] = [];
  const fileOf = new Map<Chunk, Set<Chunk>>();
  const loadedWith = (chunk: Chunk) => importsOf(chunk).flatMap((next) => [...(fileOf.get(next) ?? [next])]);
  const fits = (chunk: Chunk, held: ReadonlySet<Chunk>) => {
    const together = new Set(held).add(chunk);
    // Files that need each other could run in the wrong order.
    const outside = [...together].flatMap(loadedWith).filter((one) => !together.has(one));
    const beyond = follow(outside, loadedWith);
    if ([...together].some((one) => beyond.has(one))) return false;
    const brought = [...together, ...beyond].filter((one) => !first.has(one));
    return pages.every(({ needs, page }) => {
      if (![...together].some((one) => needs.has(one))) return true;
      const needless = brought.filter((one) => !page.has(one));
      return needless.reduce((sum, { code }) => sum + code.length, 0) <= MOST_NEEDLESS;
    });
  };
  for (const chunk of chunks) {
    const name = roads.flatMap((road) => (road.needs.has(chunk) ? [road.name] : [])).join('-');
    // Texts and glyphs are needed everywhere, and need nothing.
    const isText = chunk.moduleIds.every((id) => /\/src\/(locales|ui\/icon)\//.test(id));
    if (!name || isText || first.has(chunk)) continue;
    const fitting = files.find((one) => one.name === name && fits(chunk, one.held));
    const file = fitting ?? { name, held: new Set<Chunk>() };
    if (!fitting) files.push(file);
    file.held.add(chunk);
    fileOf.set(chunk, file.held);
  }
  return new Map(
    files.flatMap(({ held }, place) =>
      [...held].flatMap(({ moduleIds }) => moduleIds.map((id) => [id, `part${place}`] as const)),
    ),
  );
}

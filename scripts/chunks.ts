import { readFile, writeFile } from 'node:fs/promises';
import { join } from 'node:path';
import type { Plugin, Rolldown } from 'vite';
import { gatherModules, OTHERS, ROADS } from './roads.ts';

const ENTRY =
  /(\.html|\/src\/(embedding\/embedding|shell\/(main|phone|system|system\/SystemApp|transcriber|server-pages))\.tsx?)$/;

/**
 * What is behind the sign-in, with the small parts that nearly every screen there draws with: in files of their own,
 * each of them would take a round trip.
 */
const INSIDE = new RegExp(
  `/src/(${[
    'shell/inside/index',
    'core/formats/times',
    'ui/bar/NotificationBar',
    'ui/copy/(CopiedNote|useCopy)',
    'ui/empty/Empty',
    'ui/error/(FetchFailed|NoScreen)',
    'ui/form/NativeSelect',
    'ui/frames/(Page|SkipLink|TopBar)',
    'ui/hideable/UiMapElement',
    'ui/list/Row',
    'ui/loading/Skeleton',
    'ui/menu/(Menu|MenuSection)',
    'ui/modal/(ConfirmModal|Modal|ModalHost)',
    'ui/popover/(Popover|PopoverAnchor)',
    'ui/tabs/Tabs',
    'ui/tooltip/Tooltip',
  ].join('|')})\\.tsx?$`,
);

/** What the sign-in form and the screens behind it are both made of: those don't load that form for it. */
const FORMS = new RegExp(
  `/src/(core/validation/pathInside|ui/(${[
    'alert/Alert',
    'brand/(BrandLogo|BrandPages)',
    'button/LoadingButton',
    'form/(Checkbox|GuidedForm|InputGroup|TextField)',
    'frames/Door',
    'link/(ExternalLink|Link)',
  ].join('|')}))\\.tsx?$`,
);

/** Chunks, what they import and their style sheets, but for what the page asks for by itself. */
function filesOf(
  chunks: readonly Rolldown.OutputChunk[],
  html: string,
  bundle: Rolldown.OutputBundle,
): string {
  const found = new Set<string>();
  const collect = ({ fileName, imports, viteMetadata }: Rolldown.OutputChunk) => {
    if (found.has(fileName) || html.includes(fileName)) return;
    for (const file of [fileName, ...(viteMetadata?.importedCss ?? [])]) found.add(file);
    for (const name of imports) {
      const next = bundle[name];
      if (next?.type === 'chunk') collect(next);
    }
  };
  for (const chunk of chunks) collect(chunk);
  return [...found].map((file) => file.replace('assets/', '')).join(' ');
}

/**
 * Few files on the way to the first screen: all that the client starts with is one, the sign-in form with its
 * parts two others. What the service's own pages need too lies apart. Behind the sign-in there is a file for whatever the
 * same roads need. Everything else stays where the bundler puts it.
 */
export function chunks(): Plugin {
  const groups = [
    {
      name: 'platform',
      test: /\/src\/(core\/(constants|errors|platform)|shell\/start\/(BrowserShims|platformClasses))\b/,
      tags: ['$initial' as const],
      priority: 30,
    },
    { name: 'client', tags: ['$initial' as const], test: (id: string) => !ENTRY.test(id), priority: 20 },
    { name: 'forms', test: FORMS, priority: 20 },
    { name: 'sign-in', test: /\/src\/shell\/login\/index\.ts$/, priority: 20 },
    { name: 'door', test: /\/src\/meeting\/door\/index\.ts$/, priority: 20 },
    { name: 'inside', test: INSIDE, priority: 20 },
  ];
  return {
    name: 'chunks',
    // The start page fetches the files of the screens at its address: the client would ask much later.
    async writeBundle({ dir }, bundle) {
      const html = bundle['index.html'];
      if (!dir || html?.type !== 'asset') return;
      const built = Object.values(bundle).filter((file) => file.type === 'chunk');
      const named = (name: string) => built.filter((chunk) => chunk.name === name);
      const holding = (screen: string) =>
        built.filter(({ moduleIds }) => moduleIds.some((id) => id.endsWith(`/src/${screen}`)));
      const files = (chunks: Rolldown.OutputChunk[]) => filesOf(chunks, String(html.source), bundle);
      const inside = named('inside');
      const places = [
        ['^guest$', files(named('door'))],
        ['^/(login\\b.*)?$', files(named('sign-in'))],
        ...ROADS.flatMap(({ at, asks, isPublic, screens }) =>
          at ? [[at, files([...inside, ...screens.flatMap(holding)]), asks, isPublic]] : [],
        ),
        ['', files([...inside, ...OTHERS.flatMap(holding)])],
      ];
      const path = join(dir, 'start-check.js');
      const script = await readFile(path, 'utf8');
      await writeFile(path, script.replace('var places = [];', `var places = ${JSON.stringify(places)};`));
    },
    // The manifest knows a screen only where it has a file to itself: scripts/size.mjs looks for all here.
    generateBundle(_, bundle) {
      const screens: Record<string, string> = {};
      for (const [file, chunk] of Object.entries(bundle))
        if (chunk.type === 'chunk')
          for (const id of chunk.moduleIds)
            if (this.getModuleInfo(id)?.dynamicImporters.length) screens[id.replace(/.*\/src\//, '')] = file;
      this.emitFile({ type: 'asset', fileName: '.vite/screens.json', source: JSON.stringify(screens) });
    },
    async config({ build }, { command }) {
      const roads =
        command === 'build' && build?.write !== false ? await gatherModules() : new Map<string, string>();
      const shared = [...new Set(roads.values())].map((name) => ({
        name,
        test: (id: string) => roads.get(id) === name,
        includeDependenciesRecursively: false,
      }));
      return {
        build: { rolldownOptions: { output: { codeSplitting: { groups: [...groups, ...shared] } } } },
      };
    },
  };
}

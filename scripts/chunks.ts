import type { Plugin, Rolldown } from 'vite';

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

/** A chunk, what it imports and their style sheets, but for what the page asks for by itself. */
function filesOf(chunk: Rolldown.OutputChunk, html: string, bundle: Rolldown.OutputBundle): string[] {
  const found = new Set<string>();
  const collect = ({ fileName, imports, viteMetadata }: Rolldown.OutputChunk) => {
    if (found.has(fileName) || html.includes(fileName)) return;
    for (const file of [fileName, ...(viteMetadata?.importedCss ?? [])]) found.add(file);
    for (const name of imports) {
      const next = bundle[name];
      if (next?.type === 'chunk') collect(next);
    }
  };
  collect(chunk);
  return [...found].map((file) => `/${file}`);
}

/**
 * Few files on the way to the first screen: all that the client starts with is one, the sign-in form with its
 * parts another. What the service's own pages need too lies apart. Everything else stays where the bundler puts it.
 */
export function chunks(): Plugin {
  const groups = [
    {
      name: 'platform',
      test: /\/src\/(core\/(constants|errors|platform)|shell\/start\/(BrowserShims|platformClasses))\b/,
      tags: ['$initial' as const],
      priority: 1,
    },
    { name: 'client', tags: ['$initial' as const], test: (id: string) => !ENTRY.test(id) },
    { name: 'sign-in', test: /\/src\/shell\/login\/index\.ts$/ },
    { name: 'inside', test: INSIDE },
  ];
  return {
    name: 'chunks',
    // The start page fetches the files of the sign-in form, or of what is behind it: the client would ask much later.
    transformIndexHtml: {
      order: 'post',
      handler(html, { bundle = {} }) {
        const attributes = ['sign-in', 'inside'].map((name) => {
          const first = Object.values(bundle).find((file) => file.name === name);
          return first?.type === 'chunk' ? `data-${name}="${filesOf(first, html, bundle).join(' ')}" ` : '';
        });
        return html.replace('data-asks=', `${attributes.join('')}$&`);
      },
    },
    config: () => ({ build: { rolldownOptions: { output: { codeSplitting: { groups } } } } }),
  };
}

import type { Plugin } from 'vite';

const ENTRY =
  /(\.html|\/src\/(embedding\/embedding|shell\/(main|phone|system|transcriber|server-pages))\.tsx?)$/;

/**
 * Few files on the way to the first screen: all that the client starts with is one, the sign-in form with its
 * parts another. What the service's own pages need too lies apart. Everything else stays where the bundler puts it.
 */
export function chunks(): Plugin {
  const groups = [
    {
      name: 'platform',
      test: /\/src\/(core\/(constants|errors|platform)|shell\/start\/(BrowserShims|platformClasses))\b/,
      priority: 1,
    },
    { name: 'client', tags: ['$initial' as const], test: (id: string) => !ENTRY.test(id) },
    { name: 'sign-in', test: /\/src\/shell\/login\/index\.ts$/ },
  ];
  return {
    name: 'chunks',
    // The start page fetches the form's files for whoever will see it: the client would ask for them much later.
    transformIndexHtml: {
      order: 'post',
      handler(html, { bundle = {} }) {
        const form = Object.values(bundle).find(({ name }) => name === 'sign-in');
        if (form?.type !== 'chunk') return html;
        const files = [form.fileName, ...(form.viteMetadata?.importedCss ?? [])];
        return html.replace('data-asks=', `data-form="${files.map((file) => `/${file}`).join(' ')}" $&`);
      },
    },
    config: () => ({ build: { rolldownOptions: { output: { codeSplitting: { groups } } } } }),
  };
}

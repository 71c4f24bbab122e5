import { fileURLToPath } from 'node:url';
import { parse } from '@formatjs/icu-messageformat-parser';
import type { Plugin } from 'vite';
import { isPlain } from '../src/locales/isPlain.ts';

const FIRST = /\/src\/locales\/en\/(first\.ts|\w+\/shell\.json)$/;
const PARSER = '@formatjs/icu-messageformat-parser';
const withoutParser = fileURLToPath(import.meta.resolve(`${PARSER}/no-parser.js`));

/** Parses the message tables ahead of time, so that the page needs no parser for them (7 kB, gzipped). */
export function messages(): Plugin {
  return {
    name: 'messages',
    enforce: 'pre',
    // A file of their own, which stays in the browser's cache when only the code has changed.
    config: () => ({
      build: {
        rolldownOptions: {
          output: { codeSplitting: { groups: [{ name: 'messages', test: FIRST, priority: 1 }] } },
        },
      },
    }),
    resolveId: {
      filter: { id: new RegExp(`^${PARSER}$`) },
      handler(_, importer) {
        // Texts that the service adds are parsed by a parser that comes when one is needed.
        const isLibrary = importer?.includes('/node_modules/');
        return this.environment.mode === 'build' && isLibrary ? withoutParser : undefined;
      },
    },
    transform: {
      filter: { id: /\/src\/locales\/.+\.json$/ },
      handler(code) {
        const table = Object.entries<string>(JSON.parse(code));
        return JSON.stringify(
          Object.fromEntries(
            table.map(([id, text]) => [id, isPlain(text) ? text : parse(text, { captureLocation: false })]),
          ),
        );
      },
    },
  };
}

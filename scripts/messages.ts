import { parse } from '@formatjs/icu-messageformat-parser';
import type { Plugin } from 'vite';
import { isPlain } from '../src/locales/isPlain.ts';

const FIRST = /\/src\/locales\/en\/(first\.ts|\w+\/shell\.json)$/;

/**
 * Parses the message tables ahead of time, so that the page needs no parser for them (7 kB, gzipped). Texts that the
 * service adds are parsed by one that comes when it is needed.
 */
export function messages(): Plugin {
  return {
    name: 'messages',
    enforce: 'pre',
    // A file of their own, which stays in the browser's cache when only the code has changed.
    config: () => ({
      build: {
        rolldownOptions: {
          output: { codeSplitting: { groups: [{ name: 'messages', test: FIRST, priority: 30 }] } },
        },
      },
    }),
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

import type { Plugin } from 'vite';
import { SUPPORTED_LOCALES } from '../src/locales/supportedLocales.ts';

const kept = new RegExp(`/(${SUPPORTED_LOCALES.join('|')})-[^/]*$`);

/**
 * Leaves out React Aria's own words in the thirty languages that the client doesn't speak. For a language that is
 * absent it takes English.
 */
export const ariaLocales = (): Plugin => ({
  name: 'aria-locales',
  apply: 'build',
  load: {
    filter: { id: /\/node_modules\/react-(aria|stately|aria-components)\/.*\/intl\/.*\.mjs$/ },
    handler: (id) => (kept.test(id) ? undefined : 'export default undefined;'),
  },
});

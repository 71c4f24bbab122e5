import type { Plugin } from 'vite';

const NOTHING = '\0nothing';

/** The runtime that finds people in pictures also knows Node.js. In a browser it never asks for it. */
export const withoutNode = (): Plugin => ({
  name: 'without-node',
  enforce: 'pre',
  resolveId: (id) => (/^node:(fs|crypto)$/.test(id) ? NOTHING : undefined),
  load: (id) => (id === NOTHING ? 'export default {};' : undefined),
});

import type { Plugin } from 'vite';

/**
 * Says the order of the style sheets' layers at the top of each one. The sheets of a page arrive in any order, and
 * the first to name a layer would give it its place: the page's ground could then lie over a button.
 */
export const layers = (): Plugin => ({
  name: 'layers',
  enforce: 'pre',
  transform: {
    filter: { id: /\/src\/.*\.css$/ },
    handler: (code) => ({ code: `@layer base, kit, frames, widths;\n${code}`, map: null }),
  },
});

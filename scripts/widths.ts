import type { Plugin } from 'vite';
import { inLetters } from '../src/ui/layout/inLetters.ts';

/** The style sheets' media queries, counted in letters as the client's own are. */
export const widths = (): Plugin => ({
  name: 'widths',
  config: () => ({
    css: {
      postcss: {
        plugins: [
          {
            postcssPlugin: 'widths',
            AtRule: {
              media: (rule) => {
                rule.params = inLetters(rule.params);
              },
            },
          },
        ],
      },
    },
  }),
});

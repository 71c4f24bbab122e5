import first from './en/first';
import type { DefaultCatalogue } from './MessageCatalogue';

/** What the administration console says: its own table lies over what it has in common with the client. */
export const consoleLocale: DefaultCatalogue = {
  first: { ...first, app: {} },
  async rest() {
    const [{ default: rest }, { default: app }] = await Promise.all([
      import('./en/rest'),
      import('./en/console'),
    ]);
    return { ...rest, app };
  },
};

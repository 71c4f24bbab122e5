import first from './en/first';
import { extraLocales } from './extraLocales';
import type { DefaultCatalogue, ExtraCatalogue, Translation } from './MessageCatalogue';
import { page } from './mainClient';

/** What the administration console says: its own table lies over what it has in common with the client. */
export const consoleLocale: DefaultCatalogue = {
  first: { ...first, app: {} },
  page,
  async rest() {
    const [{ default: rest }, { default: app }] = await Promise.all([
      import('./en/rest'),
      import('./en/console'),
    ]);
    return { ...rest, app };
  },
};

const ofConsole = (translation: Translation): ExtraCatalogue => ({
  first: async () => ({ ...(await translation.first()), app: {} }),
  page: translation.page,
  async rest() {
    const [rest, app] = await Promise.all([translation.rest(), translation.console()]);
    return { ...rest, app };
  },
  dates: translation.dates,
});

/** The console's translations. Its English texts lie over a language's common ones, as its own table does. */
export const extraConsoleLocales = Object.fromEntries(
  Object.entries(extraLocales).map(([locale, translation]) => [locale, ofConsole(translation)]),
);

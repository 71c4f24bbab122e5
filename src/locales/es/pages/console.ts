/*
 * Joins the Spanish frame and settings files of the console as app texts, with an empty common
 * half.
 */
import { joinFiles } from '../../joinFiles';
import type { MessageCatalogue } from '../../MessageCatalogue';

export default {
  locale: 'es',
  common: {},
  app: joinFiles(
    import.meta.glob(['../console/frame.json', '../console/settings.json'], {
      eager: true,
      import: 'default',
    }),
  ),
} satisfies MessageCatalogue as MessageCatalogue;

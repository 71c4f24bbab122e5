/*
 * Joins the Spanish chat and dashboard files; the glob passes over a file that doesn't exist, so
 * nothing breaks.
 */
import { joinFiles } from '../../joinFiles';
import type { MessageCatalogue } from '../../MessageCatalogue';

export default {
  locale: 'es',
  common: joinFiles(import.meta.glob('../common/{chat,dashboard}.json', { eager: true, import: 'default' })),
  app: joinFiles(import.meta.glob('../app/{chat,dashboard}.json', { eager: true, import: 'default' })),
} satisfies MessageCatalogue as MessageCatalogue;

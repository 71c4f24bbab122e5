/*
 * Joins the German shell files into one common and one app table, bundled eagerly with this
 * module.
 */
import { joinFiles } from '../joinFiles';
import type { MessageCatalogue } from '../MessageCatalogue';

export default {
  locale: 'de',
  common: joinFiles(import.meta.glob('./common/shell.json', { eager: true, import: 'default' })),
  app: joinFiles(import.meta.glob('./app/shell.json', { eager: true, import: 'default' })),
} satisfies MessageCatalogue as MessageCatalogue;

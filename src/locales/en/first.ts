/*
 * Gives the English shell tables, bundled by static imports, as one catalogue.
 */
import type { MessageCatalogue } from '../MessageCatalogue';
import app from './app/shell.json';
import common from './common/shell.json';

export default { locale: 'en-US', common, app } satisfies MessageCatalogue as MessageCatalogue;

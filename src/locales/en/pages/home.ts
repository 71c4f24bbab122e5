/*
 * Gives the English dashboard tables, unmerged, as the home page's catalogue.
 */
import type { MessageCatalogue } from '../../MessageCatalogue';
import app from '../app/dashboard.json';
import common from '../common/dashboard.json';

export default { locale: 'en-US', common, app } satisfies MessageCatalogue as MessageCatalogue;

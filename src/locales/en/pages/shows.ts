/*
 * Gives the English podcast tables, unmerged, as the shows page's catalogue.
 */
import type { MessageCatalogue } from '../../MessageCatalogue';
import app from '../app/podcasts.json';
import common from '../common/podcasts.json';

export default { locale: 'en-US', common, app } satisfies MessageCatalogue as MessageCatalogue;

/*
 * Merges the English frame and settings tables of the console; the common half stays empty.
 */
import type { MessageCatalogue } from '../../MessageCatalogue';
import frame from '../console/frame.json';
import settings from '../console/settings.json';

export default {
  locale: 'en-US',
  common: {},
  app: { ...frame, ...settings },
} satisfies MessageCatalogue as MessageCatalogue;

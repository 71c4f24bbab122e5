/*
 * Merges the English tables of the chat page; where chat and dashboard share an id, the
 * dashboard's text wins.
 */
import type { MessageCatalogue } from '../../MessageCatalogue';
import chatApp from '../app/chat.json';
import dashboardApp from '../app/dashboard.json';
import chatCommon from '../common/chat.json';
import dashboardCommon from '../common/dashboard.json';

export default {
  locale: 'en-US',
  common: { ...chatCommon, ...dashboardCommon },
  app: { ...chatApp, ...dashboardApp },
} satisfies MessageCatalogue as MessageCatalogue;

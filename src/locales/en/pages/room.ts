/*
 * Merges the English tables that a room needs. Spreads run in order, so for an id in two tables
 * the later one wins: the room's own texts win over those before them.
 */
import type { MessageCatalogue } from '../../MessageCatalogue';
import chatApp from '../app/chat.json';
import dashboardApp from '../app/dashboard.json';
import devicesApp from '../app/devices.json';
import joinApp from '../app/join.json';
import roomApp from '../app/room.json';
import chatCommon from '../common/chat.json';
import devicesCommon from '../common/devices.json';
import roomCommon from '../common/room.json';

export default {
  locale: 'en-US',
  common: { ...chatCommon, ...devicesCommon, ...roomCommon },
  app: { ...chatApp, ...dashboardApp, ...devicesApp, ...joinApp, ...roomApp },
} satisfies MessageCatalogue as MessageCatalogue;

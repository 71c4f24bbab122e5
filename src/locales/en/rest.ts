/*
 * Merges the English tables beyond the shell into one catalogue. It holds the tables of the chat,
 * home, room and shows pages again, so together with the shell it is complete whichever page was
 * fetched first, or if none was.
 */
import type { MessageCatalogue } from '../MessageCatalogue';
import adminApp from './app/admin.json';
import chatApp from './app/chat.json';
import dashboardApp from './app/dashboard.json';
import devicesApp from './app/devices.json';
import joinApp from './app/join.json';
import podcastsApp from './app/podcasts.json';
import recordingsApp from './app/recordings.json';
import roomApp from './app/room.json';
import schedulingApp from './app/scheduling.json';
import settingsApp from './app/settings.json';
import signupApp from './app/signup.json';
import adminCommon from './common/admin.json';
import chatCommon from './common/chat.json';
import dashboardCommon from './common/dashboard.json';
import developerCommon from './common/developer.json';
import devicesCommon from './common/devices.json';
import podcastsCommon from './common/podcasts.json';
import recordingsCommon from './common/recordings.json';
import roomCommon from './common/room.json';
import schedulingCommon from './common/scheduling.json';
import settingsCommon from './common/settings.json';

/**
 * A new file in en/app or en/common has to be imported and spread here or added to the first
 * catalogue: tables.test.ts fails for each non-empty text that neither of them holds.
 */
export default {
  locale: 'en-US',
  common: {
    ...adminCommon,
    ...chatCommon,
    ...dashboardCommon,
    ...developerCommon,
    ...devicesCommon,
    ...podcastsCommon,
    ...recordingsCommon,
    ...roomCommon,
    ...schedulingCommon,
    ...settingsCommon,
  },
  app: {
    ...adminApp,
    ...chatApp,
    ...dashboardApp,
    ...devicesApp,
    ...joinApp,
    ...podcastsApp,
    ...recordingsApp,
    ...roomApp,
    ...schedulingApp,
    ...settingsApp,
    ...signupApp,
  },
} satisfies MessageCatalogue as MessageCatalogue;

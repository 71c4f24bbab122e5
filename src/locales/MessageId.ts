import type adminApp from './en/app/admin.json';
import type chatApp from './en/app/chat.json';
import type dashboardApp from './en/app/dashboard.json';
import type devicesApp from './en/app/devices.json';
import type joinApp from './en/app/join.json';
import type podcastsApp from './en/app/podcasts.json';
import type recordingsApp from './en/app/recordings.json';
import type roomApp from './en/app/room.json';
import type schedulingApp from './en/app/scheduling.json';
import type settingsApp from './en/app/settings.json';
import type shellApp from './en/app/shell.json';
import type signupApp from './en/app/signup.json';
import type adminCommon from './en/common/admin.json';
import type chatCommon from './en/common/chat.json';
import type dashboardCommon from './en/common/dashboard.json';
import type developerCommon from './en/common/developer.json';
import type devicesCommon from './en/common/devices.json';
import type podcastsCommon from './en/common/podcasts.json';
import type recordingsCommon from './en/common/recordings.json';
import type roomCommon from './en/common/room.json';
import type schedulingCommon from './en/common/scheduling.json';
import type settingsCommon from './en/common/settings.json';
import type shellCommon from './en/common/shell.json';
import type consoleTexts from './en/console';

/** The id of every text that the English tables hold. */
export type MessageId =
  | keyof typeof adminApp
  | keyof typeof chatApp
  | keyof typeof dashboardApp
  | keyof typeof devicesApp
  | keyof typeof joinApp
  | keyof typeof podcastsApp
  | keyof typeof recordingsApp
  | keyof typeof roomApp
  | keyof typeof schedulingApp
  | keyof typeof settingsApp
  | keyof typeof shellApp
  | keyof typeof signupApp
  | keyof typeof adminCommon
  | keyof typeof chatCommon
  | keyof typeof dashboardCommon
  | keyof typeof developerCommon
  | keyof typeof devicesCommon
  | keyof typeof podcastsCommon
  | keyof typeof recordingsCommon
  | keyof typeof roomCommon
  | keyof typeof schedulingCommon
  | keyof typeof settingsCommon
  | keyof typeof shellCommon
  | keyof typeof consoleTexts;

/** What the ids with this beginning go on with: "name" and "email" of "hosts.header.name" and "hosts.header.email". */
export type MessageEnding<Beginning extends string, Id = MessageId> = Id extends `${Beginning}${infer Ending}`
  ? Ending
  : never;

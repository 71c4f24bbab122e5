import { Platform } from '@/core/platform';
import type { Say } from '@/ui/text';
import { BrowserNotificationManager } from './BrowserNotificationManager';
import type { NotificationManager } from './NotificationManager';
import { PhonePushManager } from './PhonePushManager';

/** What tells a signed-in person of news here. The desktop shell shows what its browser part is asked to show. */
export const createNotificationManager = (say: Say): NotificationManager =>
  Platform.isPhoneShell() ? new PhonePushManager() : new BrowserNotificationManager(say);

export type { NotificationManager };

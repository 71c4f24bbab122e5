import { get, set } from 'idb-keyval';
import { dispatch } from '@/core/dispatcher';
import { Site } from '@/session/site';
import '../messages/chatPayloads';

const KEY = 'enable_chat_notifications';

/** Whether messages are announced that the viewer isn't looking at. It is kept on the device. */
export const NotificationSetting = {
  async initialize(): Promise<void> {
    const stored = await get<boolean>(KEY).catch(() => undefined);
    if (stored === undefined) await NotificationSetting.set(!Site.isPormiel());
    else dispatch({ type: 'ENABLE_CHAT_NOTIFICATIONS', enable: stored });
  },
  async set(enable: boolean): Promise<void> {
    dispatch({ type: 'ENABLE_CHAT_NOTIFICATIONS', enable });
    await set(KEY, enable).catch(() => undefined);
  },
};

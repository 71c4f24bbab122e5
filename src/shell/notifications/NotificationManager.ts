import { ChatActions, ChatMessageType, UnreadMessages } from '@/chat';
import { Logger } from '@/core/errors';
import { isSameValue } from '@/core/records';
import { RequestHelper } from '@/core/requests';
import { pathInside } from '@/core/validation/pathInside';

/** What a notice is about, as the service sends it along. */
export interface NotificationPayload {
  readonly type?: string | undefined;
  readonly chat_room?: { readonly id: number } | null | undefined;
  /** The message to turn to. */
  readonly id?: number | undefined;
  readonly on_click_path?: string | undefined;
}

const WORDS: readonly (string | undefined)[] = [
  ChatMessageType.USER_MESSAGE,
  ChatMessageType.DRIVE_FILES_SHARED,
];
const OPENING_MS = 5_000;

const isViewed = (room: NotificationPayload['chat_room']) =>
  Boolean(room) && isSameValue(room!.id, UnreadMessages.getChatRoomIDBeingViewed());

/** What telling people of news has in common, wherever the client runs. */
export class NotificationManager {
  teardown = (): void => undefined;

  /** Words that the viewer is just reading need no notice. */
  shouldSkipNotification({ type, chat_room }: NotificationPayload): boolean {
    if (!WORDS.includes(type) || !isViewed(chat_room) || !document.hasFocus()) return false;
    Logger.debug('skipping notification, user is already viewing chat room');
    return true;
  }

  playNotificationSound(): void {
    new Audio('/sounds/notification_sound.mp3')
      .play()
      .catch((error) =>
        Logger.warn('Unable to play custom notification sound, error on playing sound: ', error),
      );
  }

  /** Leads to what a notice was about. A meeting in this window goes on: the place opens in another one. */
  navigateToNotification({ chat_room, id, on_click_path }: NotificationPayload): void {
    const scroll = () => id !== undefined && ChatActions.scrollToMessage(id);
    if (isViewed(chat_room)) return void scroll();
    const path = pathInside(on_click_path);
    if (!path) return;
    if (RequestHelper.isInMeeting()) return void RequestHelper.openWindow(path);
    if (chat_room) {
      const stop = UnreadMessages.listen('CHANGE', () => {
        if (!isViewed(chat_room)) return;
        end();
        scroll();
      });
      const timer = setTimeout(stop, OPENING_MS);
      const end = () => {
        clearTimeout(timer);
        stop();
      };
    }
    RequestHelper.navigate(path);
  }
}

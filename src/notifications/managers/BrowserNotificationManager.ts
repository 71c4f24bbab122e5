/*
 * Turns new chat messages into system notices, or into the offer to allow them. Each message
 * passes the checks on its kind, on the person's wish and pause, and on the browser's permission;
 * then the open windows settle by a named lock which of them acts. Clicks on a notice and messages
 * from the service worker both end in navigateToNotification.
 */
import { type ChatMessage, ChatMessageType, UnreadMessages } from '@/chat';
import { Paths } from '@/core/constants';
import { Logger } from '@/core/errors';
import { Account } from '@/session/account';
import { Organization } from '@/session/organization';
import type { Say } from '@/ui/text';
import { NotificationPermissionStore } from '../NotificationPermissionStore';
import { offerNotifications } from '../offerNotifications';
import { isInMeeting, NotificationManager, type NotificationPayload } from './NotificationManager';

/** Whoever reads the room speaks first; the other windows of the browser wait that long. */
const READER_FIRST_MS = 150;
/**
 * A lock given back at once could be taken again by a window that comes a little later, which
 * would then tell of the same message twice.
 */
const CLAIMED_MS = 5_000;

/**
 * A date that can't be read parses to NaN, which is never greater than now, so it doesn't silence
 * anything.
 */
const isQuiet = () => Date.parse(Account.get('notification_paused_until') ?? '') > Date.now();
/** Whether to tell of it, or to ask whether we may. In a meeting nothing of the kind is asked. */
function answerToNews(): 'show' | 'ask' | undefined {
  if (!NotificationPermissionStore.isNotificationWanted() || isQuiet()) return undefined;
  const permission = NotificationPermissionStore.getPermission();
  if (permission === 'granted') return 'show';
  return permission === 'default' && !isInMeeting() ? 'ask' : undefined;
}

/** One window of the browser deals with each message. */
const claim = (name: string): Promise<boolean> =>
  new Promise((resolve) => {
    // The lock lasts as long as the promise returned here. With ifAvailable a taken lock comes as
    // null at once, so the losing window learns of it without queueing.
    const hold = (lock: Lock | null) => {
      resolve(lock !== null);
      return lock ? new Promise((end) => setTimeout(end, CLAIMED_MS)) : undefined;
    };
    // If the request itself fails, the window acts anyway: a doubled notice is preferred to a lost
    // one.
    navigator.locks.request(name, { ifAvailable: true }, hold).catch(() => resolve(true));
  });

/** Shows the system's notices for what comes in by the pages that are open, in browsers and in the desktop shell. */
export class BrowserNotificationManager extends NotificationManager {
  readonly #say: Say;
  readonly #shown = new Set<Notification>();

  constructor(say: Say) {
    super();
    this.#say = say;
    const stop = UnreadMessages.listen('CREATE', (message) => void this.#tell(message));
    const worker = globalThis.navigator?.serviceWorker;
    const hear = ({ data, ports }: MessageEvent<NotificationPayload>) => {
      // Answers on the port the sender passed along, before the navigation starts.
      ports[0]?.postMessage('opening');
      this.navigateToNotification(data);
    };
    worker?.addEventListener('message', hear);
    this.teardown = () => {
      stop();
      worker?.removeEventListener('message', hear);
      for (const notice of this.#shown) notice.close();
    };
  }

  async #tell(message: ChatMessage): Promise<void> {
    const { id, message_type: type, chat_room_id, sentByMe, participant_id } = message;
    // A meeting tells of its own chat.
    if (sentByMe || participant_id || type === ChatMessageType.CONFERENCE_ENDED) return;
    const answer = answerToNews();
    if (!answer) return;
    const payload = {
      type,
      chat_room: { id: chat_room_id },
      id: Number(id),
      on_click_path: `${Paths.CHAT}/room/${chat_room_id}`,
    };
    const name = `chat message ${id}`;
    // The window that skips the notice claims the message without waiting. The others come 150 ms
    // later, find the lock taken and stay silent.
    if (this.shouldSkipNotification(payload)) return void claim(name);
    await new Promise((resolve) => setTimeout(resolve, READER_FIRST_MS));
    if (!(await claim(name))) return;
    if (answer === 'show') this.#show(message, name, payload);
    else if (!document.hasFocus()) offerNotifications();
  }

  #show(
    { name: sender, content, message_type }: ChatMessage,
    tag: string,
    payload: NotificationPayload,
  ): void {
    // Kinds without an entry give undefined, and the message's own content is shown.
    const words = {
      [ChatMessageType.CONFERENCE_STARTED]: () => this.#say('chat.attached_conference.incoming_call'),
      [ChatMessageType.DRIVE_FILES_SHARED]: () => this.#say('chat.notification.file_shared', { sender }),
    }[String(message_type)];
    // Some browsers have the Notification constructor but throw when a page calls it. The sound
    // comes after it, so a failed notice makes none.
    try {
      const notice = new Notification(sender, {
        body: words?.() ?? content,
        icon: Organization.getIcon(),
        tag,
        silent: true,
      });
      this.#shown.add(notice);
      notice.onclose = () => this.#shown.delete(notice);
      notice.onclick = () => {
        notice.close();
        window.focus();
        this.navigateToNotification(payload);
      };
      this.playNotificationSound();
    } catch (error) {
      Logger.warn('The notification could not be shown.', error);
    }
  }
}

import { delay } from 'es-toolkit';
import { type ChatMessage, ChatMessageType, UnreadMessages } from '@/chat';
import { Paths } from '@/core/constants';
import { Logger } from '@/core/errors';
import { RequestHelper } from '@/core/requests';
import { NotificationPermissionStore } from '@/notifications/NotificationPermissionStore';
import { offerNotifications } from '@/notifications/offerNotifications';
import { Account } from '@/session/account';
import { Organization } from '@/session/organization';
import { Session } from '@/session/session';
import type { Say } from '@/ui/text';
import { UpcomingConferencesStore } from '@/upcoming';
import { NotificationManager, type NotificationPayload } from './NotificationManager';

/** Whoever reads the room speaks first; the other windows of the browser wait that long. */
const READER_FIRST_MS = 150;
const CLAIMED_MS = 5_000;
/** The tag of a call's notice: this and the meeting's id. */
const CALL = 'call ';

/** The account's owner wants to hear nothing now, or it is an administrator who looks through the account. */
const isQuiet = () =>
  (Session.loaded() && Boolean(Session.get('administrator'))) ||
  Date.parse(Account.get('notification_paused_until') ?? '') > Date.now();
/** Whether to tell of it, or to ask whether we may. In a meeting nothing of the kind is asked. */
function answerToNews(): 'show' | 'ask' | undefined {
  if (!NotificationPermissionStore.isNotificationWanted() || isQuiet()) return undefined;
  const permission = NotificationPermissionStore.getPermission();
  if (permission === 'granted') return 'show';
  return permission === 'default' && !RequestHelper.isInMeeting() ? 'ask' : undefined;
}

/** The dashboard tells of messages and calls by itself; a meeting doesn't, nor does the administrators' console. */
const tellsOfNews = () =>
  RequestHelper.pathMatch(`${Paths.DASHBOARD}/`) && !RequestHelper.pathMatch(`${Paths.CALL}/`);

/** Whether a notice may lead this page elsewhere. A dashboard is the place for that. */
const isFree = () => !RequestHelper.isInMeeting() && (tellsOfNews() ? 'dashboard' : 'elsewhere');

/** One window of the browser deals with each message. */
const claim = (name: string): Promise<boolean> =>
  new Promise((resolve) => {
    const hold = (lock: Lock | null) => {
      resolve(lock !== null);
      return lock ? new Promise((end) => setTimeout(end, CLAIMED_MS)) : undefined;
    };
    navigator.locks.request(name, { ifAvailable: true }, hold).catch(() => resolve(true));
  });

/** Shows the system's notices for what comes in by the pages that are open, in browsers and in the desktop shell. */
export class BrowserNotificationManager extends NotificationManager {
  readonly #say: Say;
  readonly #shown = new Set<Notification>();
  /** Meetings that somebody was told of as a call. */
  readonly #calls = new Set<number>();

  constructor(say: Say) {
    super();
    this.#say = say;
    const stop = UnreadMessages.listen('CREATE', (message) => void this.#tell(message));
    const stopCalls = UpcomingConferencesStore.listen('CHANGE', () => void this.#tellOfCall());
    const worker = globalThis.navigator?.serviceWorker;
    const hear = ({ data, ports }: MessageEvent<NotificationPayload>) => {
      if (data.type === 'tells_of_news') return ports[0]?.postMessage(tellsOfNews());
      if (data.type === 'is_free') return ports[0]?.postMessage(isFree());
      // The worker of an earlier release loads a page anew that is silent.
      ports[0]?.postMessage('opening');
      this.navigateToNotification(data);
    };
    worker?.addEventListener('message', hear);
    this.teardown = () => {
      stop();
      stopCalls();
      worker?.removeEventListener('message', hear);
      for (const notice of this.#shown) notice.close();
    };
  }

  async #tell(message: ChatMessage): Promise<void> {
    const { id, message_type: type, chat_room_id, sentByMe, participant_id } = message;
    if (type === ChatMessageType.CONFERENCE_STARTED && message.conference_call_id)
      this.#calls.add(message.conference_call_id);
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
    if (this.shouldSkipNotification(payload)) return void claim(name);
    await delay(READER_FIRST_MS);
    if (!(await claim(name))) return;
    if (answer === 'show') this.#show(message, name, payload);
    else if (!document.hasFocus()) offerNotifications();
  }

  /** Tells of an incoming call. A page in view says so itself, and rings; the others are behind something else. */
  async #tellOfCall(): Promise<void> {
    const calls = UpcomingConferencesStore.getIncomingCalls();
    // who was answered elsewhere, or has given up, calls no more
    for (const notice of this.#shown)
      if (notice.tag.startsWith(CALL) && !calls.some(({ id }) => notice.tag === CALL + id)) notice.close();
    const call = calls.find(({ id }) => !this.#calls.has(id));
    if (!call) return;
    this.#calls.add(call.id);
    const tag = CALL + call.id;
    if (document.hasFocus() || answerToNews() !== 'show' || !(await claim(tag))) return;
    const body = this.#say('chat.attached_conference.incoming_call');
    this.#notify(call.organizer, { body, tag }, { on_click_path: Paths.DASHBOARD });
  }

  #show(
    { name: sender, content, message_type }: ChatMessage,
    tag: string,
    payload: NotificationPayload,
  ): void {
    const words = {
      [ChatMessageType.CONFERENCE_STARTED]: () => this.#say('chat.attached_conference.incoming_call'),
      [ChatMessageType.DRIVE_FILES_SHARED]: () => this.#say('chat.notification.file_shared', { sender }),
    }[String(message_type)];
    if (this.#notify(sender, { body: words?.() ?? content, tag }, payload)) this.playNotificationSound();
  }

  #notify(title: string, words: { body: string; tag: string }, payload: NotificationPayload): boolean {
    try {
      const notice = new Notification(title, { ...words, icon: Organization.getIcon(), silent: true });
      this.#shown.add(notice);
      notice.onclose = () => this.#shown.delete(notice);
      notice.onclick = () => {
        notice.close();
        window.focus();
        this.navigateToNotification(payload);
      };
      return true;
    } catch (error) {
      Logger.warn('The notification could not be shown.', error);
      return false;
    }
  }
}

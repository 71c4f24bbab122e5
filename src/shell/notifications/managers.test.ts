// @vitest-environment jsdom
import { afterEach, expect, it, vi } from 'vitest';
import { ChatActions, UnreadMessages } from '@/chat';
import { dispatch } from '@/core/dispatcher';
import { Logger } from '@/core/errors';
import { NativeShellHelpers, type PhonePushMessage } from '@/core/platform';
import { RequestHelper } from '@/core/requests';
import { NotificationPermission } from '@/notifications/NotificationPermission';
import { NotificationPermissionStore } from '@/notifications/NotificationPermissionStore';
import { Account } from '@/session/account';
import { Organization } from '@/session/organization';
import { Toasts } from '@/ui/toast';
import { UpcomingConferencesStore } from '@/upcoming';
import { BrowserNotificationManager } from './BrowserNotificationManager';
import { NotificationManager } from './NotificationManager';
import { PhonePushManager } from './PhonePushManager';

// The viewed room and the address outlive a test, so both are reset. The address set here lies in
// the dashboard and outside a meeting, which later tests rely on unless they set their own.
afterEach(() => {
  ChatActions.clearViewingRoomID();
  history.replaceState(null, '', '/conf/chat');
  vi.restoreAllMocks();
});

const notice = { type: 'user_message', chat_room: { id: 7 }, id: 70, on_click_path: '/conf/chat/room/7' };

it('leads to what a notice is about, and never away from a meeting', () => {
  const manager = new NotificationManager();
  const scroll = vi.spyOn(ChatActions, 'scrollToMessage').mockReturnValue();
  const navigate = vi.spyOn(RequestHelper, 'navigate').mockReturnValue();
  const open = vi.spyOn(RequestHelper, 'openWindow').mockReturnValue(null);
  manager.navigateToNotification(notice);
  // Room 7 isn't in view yet, so the manager navigates and keeps listening instead of scrolling at
  // once.
  expect([navigate.mock.lastCall, scroll.mock.calls]).toEqual([['/conf/chat/room/7'], []]);
  ChatActions.setViewingRoomID(7);
  // Setting the viewed room fires the change that the manager waits for, and only now does it
  // scroll to message 70.
  expect(scroll.mock.calls).toEqual([[70]]);
  manager.navigateToNotification(notice);
  // With the room in view the second call scrolls directly: still one navigation, but two scrolls.
  expect([navigate.mock.calls.length, scroll.mock.calls.length]).toEqual([1, 2]);

  ChatActions.clearViewingRoomID();
  history.replaceState(null, '', '/conf/call/123');
  manager.navigateToNotification(notice);
  manager.navigateToNotification({ on_click_path: '//evil.example' });
  // In the meeting the notice opens another window and navigation stays at one. The address with
  // two slashes is refused before a window is opened, so there is a single opening.
  expect([navigate.mock.calls.length, open.mock.calls]).toEqual([1, [['/conf/chat/room/7']]]);
});

it('tells nobody of words that they are reading', () => {
  const skips = (more = {}) => new NotificationManager().shouldSkipNotification({ ...notice, ...more });
  const focus = vi.spyOn(document, 'hasFocus').mockReturnValue(true);
  ChatActions.setViewingRoomID(7);
  // Each of the two false cases breaks one condition: a started conference isn't among the types
  // that count as words, and room 8 isn't the one in view.
  expect([skips(), skips({ type: 'conference_started' }), skips({ chat_room: { id: 8 } })]).toEqual([
    true,
    false,
    false,
  ]);
  focus.mockReturnValue(false);
  expect(skips()).toBe(false);
});

it('registers the phone, follows tapped notices, and writes the token into no log', async () => {
  const logged: unknown[] = [];
  for (const level of ['debug', 'error'] as const)
    vi.spyOn(Logger, level).mockImplementation((...words: unknown[]) => void logged.push(...words));
  const save = vi.spyOn(RequestHelper, 'postJSON').mockResolvedValue({});
  const navigate = vi.spyOn(RequestHelper, 'navigate').mockReturnValue();
  const heard: ((_: PhonePushMessage) => void)[] = [];
  const receive = (message: PhonePushMessage) => {
    // Plays the plugin's part: every callback ever registered hears the message, so a second
    // registration would show up as a second navigation.
    for (const hear of heard) hear(message);
  };
  let refresh = (_: string) => {};
  const done = async () => undefined;
  const push = {
    // Not granted yet but granted on request, so the token is reached only by way of the question.
    hasPermission: async () => false,
    requestPermission: async () => true,
    getToken: async () => 'secret-1',
    onMessage: async (hear: typeof receive) => {
      heard.push(hear);
    },
    onTokenRefresh: async (hear: typeof refresh) => {
      refresh = hear;
    },
    onSignInState: done,
    createChannel: vi.fn(done),
    isAutoInit: async () => true,
    setAutoInit: done,
    unregister: done,
  };
  vi.spyOn(NativeShellHelpers, 'getPlugin').mockReturnValue(push as never);
  const manager = new PhonePushManager();
  document.dispatchEvent(new Event('phoneshellready'));
  await vi.waitFor(() => expect(save.mock.calls).toEqual([['/fcm_tokens', { token: 'secret-1' }]]));
  refresh('secret-2');
  // No waiting is needed: the refresh callback calls postJSON before its first await.
  expect(save.mock.lastCall).toEqual(['/fcm_tokens', { token: 'secret-2' }]);
  const payload = JSON.stringify(notice);
  receive({ messageType: 'notification', payload });
  // The first message isn't tapped and the second has a broken payload. Neither may navigate, and
  // the parse error must not escape to the caller.
  receive({ messageType: 'notification', payload: 'no JSON', tap: 'background' });
  expect(navigate).not.toHaveBeenCalled();
  receive({ messageType: 'notification', payload, tap: 'background' });
  expect(navigate).toHaveBeenCalledWith('/conf/chat/room/7');
  // Both tokens contain "secret" and the notice's path contains "conf", so one pattern finds
  // either of them in the collected log words.
  expect(logged.join(' ')).not.toMatch(/secret|conf/);
  manager.teardown();

  // whoever signs in again without a reload follows a notice once
  const next = new PhonePushManager();
  document.dispatchEvent(new Event('phoneshellready'));
  // The third save is the new manager fetching its token again, after the first fetch and the
  // refresh. It shows that the second start has run before the tap is tried.
  await vi.waitFor(() => expect(save).toHaveBeenCalledTimes(3));
  navigate.mockClear();
  receive({ messageType: 'notification', payload, tap: 'background' });
  expect(navigate).toHaveBeenCalledTimes(1);
  next.teardown();
});

it('asks whoever has missed a message whether the browser may tell them, but never in a meeting', async () => {
  // This lock is granted each time, so the same message id can be used again and again. With real
  // locks the name would stay claimed for five seconds.
  vi.stubGlobal('navigator', {
    locks: { request: async (_: string, _options: object, hold: (lock: object) => unknown) => void hold({}) },
  });
  vi.spyOn(Account, 'get').mockReturnValue(undefined as never);
  vi.spyOn(NotificationPermissionStore, 'getPermission').mockReturnValue('default');
  const offer = vi.spyOn(Toasts, 'default').mockReturnValue(1);
  const focus = vi.spyOn(document, 'hasFocus').mockReturnValue(true);
  const listen = vi.spyOn(UnreadMessages, 'listen');
  const manager = new BrowserNotificationManager(String);
  // Takes the callback that the manager registered for new messages, so the test can hand it
  // messages without going through the store.
  const hear = listen.mock.calls.find(([event]) => event === 'CREATE')![1] as (message: object) => void;
  const offersAfter = async () => {
    hear({ id: 70, chat_room_id: 7, message_type: 'user_message', name: 'Nora', content: 'Hello' });
    // Outlasts the 150 ms that the manager leaves to a window where the message is being read.
    await new Promise((resolve) => setTimeout(resolve, 200));
    return offer.mock.calls.length;
  };
  // Permission is open and nobody is in a meeting, so it is the focus alone that holds the offer
  // back.
  expect(await offersAfter()).toBe(0);
  focus.mockReturnValue(false);
  history.replaceState(null, '', '/conf/call/123');
  // Now the focus is gone and the meeting alone prevents the question.
  expect(await offersAfter()).toBe(0);
  history.replaceState(null, '', '/conf');
  expect(await offersAfter()).toBe(1);
  NotificationPermission.toggleWantedPreference(false);
  // The count is cumulative: it stays at one because the unwanted preference stops the message
  // before any offer.
  expect(await offersAfter()).toBe(1);
  // The preference is no mock, so restoreAllMocks would leave it switched off for the tests that
  // follow.
  NotificationPermission.toggleWantedPreference(true);
  manager.teardown();
  vi.unstubAllGlobals();
});

it.each([
  ['/conf/chat/room/7', true],
  ['/conf/call/123', false],
  ['/breakout/5', false],
  ['/admin/company', false],
])('says whether people are told of news at %s: %s', (place, isTold) => {
  const serviceWorker = new EventTarget();
  vi.stubGlobal('navigator', { serviceWorker });
  const manager = new BrowserNotificationManager(String);
  // The address changes after the manager is built, since the answer has to follow the place at
  // the time of the question.
  history.replaceState(null, '', place);
  const port = { postMessage: vi.fn() };
  const question = Object.assign(new Event('message'), { data: { type: 'tells_of_news' }, ports: [port] });
  serviceWorker.dispatchEvent(question);
  expect(port.postMessage.mock.calls).toEqual([[isTold]]);
  manager.teardown();
  vi.unstubAllGlobals();
});

const MEETING = '/conf/call/123';
/** A script of its own, with a window for its worker: the variable keeps it from being read as a module. */
const WORKER = '../../../public/service-worker.js';

// Each record maps a window's first address to where it is now, and an empty present address
// stands for a page that doesn't answer. The last value is the first address of the window
// expected to get the focus, or undefined if a new one should open.
it.each([
  ['in a window that has left its meeting', { [MEETING]: '/conf/drive' }, MEETING],
  ['in a window whose meeting is over', { [MEETING]: `${MEETING}#ended` }, MEETING],
  ['in the dashboard, not the console', { '/conf': '/admin/company', '/login': '/conf/drive' }, '/login'],
  ['in a new window beside a meeting', { '/conf': MEETING }, undefined],
  ['in a new window beside a page that is too busy to answer', { '/conf': '' }, undefined],
])('opens what was pushed %s', async (_, windows, chosen) => {
  const serviceWorker = new EventTarget();
  vi.stubGlobal('navigator', { serviceWorker });
  const manager = new BrowserNotificationManager(String);
  const deeds: unknown[] = [];
  const note = (deed: string) => async (address?: string) => void deeds.push([deed, address]);
  vi.spyOn(RequestHelper, 'navigate').mockImplementation(note('lead') as never);
  // the browser tells the worker of each window's first address only
  const pages = Object.entries(windows).map(([first, now]) => ({
    url: location.origin + first,
    focus: () => note('focus')(first),
    navigate: note('load'),
    postMessage(data: unknown, ports: MessagePort[] = []) {
      if (!now) return;
      // All windows share one document and one manager here. Moving the address just before the
      // event lets that manager answer as the window being asked, because it reads the address
      // synchronously.
      history.replaceState(null, '', now);
      serviceWorker.dispatchEvent(Object.assign(new Event('message'), { data, ports }));
    },
  }));
  vi.stubGlobal('clients', { matchAll: async () => pages, openWindow: note('open') });
  // A module is evaluated once, so later cases meet the listeners of the first import. The clients
  // are a global stubbed anew for each case.
  await import(WORKER);
  const notification = { close() {}, data: notice };
  // The promise's resolve function serves as waitUntil: the promise the worker passes to it is
  // adopted, so the test goes on only when the worker has finished.
  await new Promise((waitUntil) =>
    window.dispatchEvent(Object.assign(new Event('notificationclick'), { notification, waitUntil })),
  );
  const path = notice.on_click_path;
  expect(deeds).toEqual(
    chosen
      ? [
          ['focus', chosen],
          ['lead', path],
        ]
      : [['open', location.origin + path]],
  );
  manager.teardown();
});

it('asks nobody again who has said no in another window', () => {
  const heard = vi.fn();
  const stop = NotificationPermissionStore.listen('NOTIFICATION_PERMISSION_CHANGE', heard);
  const end = NotificationPermissionStore.watch();
  const sayElsewhere = (change: () => void) => {
    change();
    // Browsers fire the storage event only in other windows than the one that wrote, so the test
    // sends it itself.
    window.dispatchEvent(new StorageEvent('storage', { key: 'NOTIFICATIONS_UNWANTED' }));
    return NotificationPermissionStore.isNotificationWanted();
  };
  expect(sayElsewhere(() => localStorage.setItem('NOTIFICATIONS_UNWANTED', 'true'))).toBe(false);
  expect(sayElsewhere(() => localStorage.removeItem('NOTIFICATIONS_UNWANTED'))).toBe(true);
  end();
  expect(sayElsewhere(() => undefined)).toBe(true);
  // Two changes were heard while watching. The event sent after end adds no third.
  expect(heard).toHaveBeenCalledTimes(2);
  stop();
});

it('tells whoever looks at something else that somebody calls, once, and not when the chat has said so', async () => {
  const shown: string[] = [];
  const closed: string[] = [];
  const lock = async (_: string, __: object, hold: (lock: object) => unknown) => void hold({});
  vi.stubGlobal('navigator', { locks: { request: lock } });
  class Shown {
    readonly tag: string;
    constructor(title: string, { tag }: { tag: string }) {
      this.tag = tag;
      shown.push(title);
    }
    /**
     * Only records the tag and doesn't call onclose, so the manager keeps a closed notice in its
     * set and may close it again. That is why the test later looks for the tag instead of
     * comparing the whole list.
     */
    close() {
      closed.push(this.tag);
    }
  }
  vi.stubGlobal('Notification', Shown);
  vi.spyOn(Account, 'get').mockReturnValue(undefined as never);
  vi.spyOn(NotificationPermissionStore, 'getPermission').mockReturnValue('granted');
  vi.spyOn(document, 'hasFocus').mockReturnValue(false);
  vi.spyOn(Organization, 'getIcon').mockReturnValue('');
  const calls = vi.spyOn(UpcomingConferencesStore, 'getActiveConferences');
  const listen = vi.spyOn(UnreadMessages, 'listen');
  const manager = new BrowserNotificationManager(String);
  const ring = async (id: number, organizer: string) => {
    calls.mockReturnValue([{ id, organizer, personal_call: true, outbound_call: false }] as never);
    // Two store changes for one call must give one notice: the manager notes the id before it
    // waits for the lock, so the second round finds nothing new.
    for (let times = 0; times < 2; times++)
      dispatch({ type: 'RECEIVE_UPCOMING_CONFERENCES', upcomingConferences: [], monthIndex: times });
    await new Promise((resolve) => setTimeout(resolve, 10));
  };
  await ring(5, 'Nora');
  // The second change still lists call 5, so its notice stays open.
  expect(closed).toEqual([]);
  const hear = listen.mock.calls.find(([event]) => event === 'CREATE')![1] as (message: object) => void;
  // The manager notes conference 6 as told before it drops the message for being the viewer's own,
  // which is why Kim's call brings no notice below.
  hear({
    id: 70,
    chat_room_id: 7,
    message_type: 'conference_started',
    conference_call_id: 6,
    sentByMe: true,
  });
  await ring(6, 'Kim');
  expect(shown).toEqual(['Nora']);
  // she has given up: nobody is called by a notice any more
  expect(closed).toContain('call 5');
  // whoever looks through the account isn't called
  dispatch({ type: 'RECEIVE_SESSION', session: { administrator: 'Marta Lindqvist' } });
  // The administrator's session makes the manager quiet, so Lee is missing from the list. Once the
  // session is reset, Ada's call is shown again.
  await ring(7, 'Lee');
  dispatch({ type: 'SESSION_RESET' });
  await ring(8, 'Ada');
  expect(shown).toEqual(['Nora', 'Ada']);
  manager.teardown();
  vi.unstubAllGlobals();
});

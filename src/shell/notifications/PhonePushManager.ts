/*
 * Ties the phone shell's push plugin to the client: it asks for permission, posts the device token
 * to the service and turns tapped notices into navigation. Construction only arranges the start,
 * which waits for the shell's ready event or happens at once if the shell is ready. From then on
 * the plugin's callbacks drive the work, and a token takes the same way to the service whether it
 * was fetched or refreshed. Signing out unregisters the device through a step that lasts until
 * teardown.
 */
import { Logger } from '@/core/errors';
import {
  NativeShellHelpers,
  type PhonePush,
  type PhonePushMessage,
  PhoneShellEvents,
  Platform,
} from '@/core/platform';
import { RequestHelper } from '@/core/requests';
import { signOutSteps } from '@/session/account';
import { NotificationManager } from './NotificationManager';

const PREFIX = 'PhonePushManager:';
const log = (text: string) => Logger.debug(PREFIX, text);
const fail = (text: string, error: unknown) => Logger.error(PREFIX, text, error);

const LOOK = {
  importance: 4,
  sound: 'notification_sound',
  light: true,
  lightColor: '0xFF0000FF',
  vibration: [300, 200, 300],
  badge: true,
};
const CHANNELS = [
  {
    id: 'chat_messages',
    name: 'Chat Messages',
    description: 'Notifications about new chat messages.',
    ...LOOK,
  },
  { id: 'meetings', name: 'Meetings', description: 'Notifications about new meetings.', ...LOOK },
];

/** The shell takes no callback back: whoever signs in again is heard by those of the first time. */
const heard = new WeakSet<PhonePush>();

/** Registers the phone for push messages, and follows the notices that are tapped. No log holds token or content. */
export class PhonePushManager extends NotificationManager {
  constructor() {
    super();
    const push = NativeShellHelpers.getPlugin('push');
    if (!push) {
      log('there is no push plugin, push notifications will not work');
      return;
    }
    log('waiting for the shell');
    const begin = () => void this.#begin(push);
    const removeStep = signOutSteps.add(() => PhonePushManager.unregister());
    document.addEventListener(PhoneShellEvents.READY, begin, { once: true });
    // Whoever signs in later than the shell was ready hears no event any more.
    if (NativeShellHelpers.get()?.isReady) {
      // The listener goes before the direct start, so a ready event that still arrives can't begin
      // a second time.
      document.removeEventListener(PhoneShellEvents.READY, begin);
      begin();
    }
    this.teardown = () => {
      removeStep();
      // Matters when teardown comes before the shell is ready: the once option removes the
      // listener only after it has fired.
      document.removeEventListener(PhoneShellEvents.READY, begin);
    };
  }

  static async unregister(): Promise<void> {
    const push = NativeShellHelpers.getPlugin('push');
    if (!push) return;
    // Each call catches its own rejection, so the device is still unregistered when automatic
    // initialisation can't be switched off.
    await push.setAutoInit(false).catch((error) => fail('automatic initialisation stays on', error));
    await push.unregister().catch((error) => fail('the device stays registered', error));
  }

  async #begin(push: PhonePush): Promise<void> {
    // Listening comes first because the permission question may stay open for long, and messages
    // or new tokens can arrive meanwhile.
    this.#listen(push);
    if (Platform.isAndroidApp()) this.createAndroidChannels();
    await this.checkNotificationPermission();
    await this.checkAutoInit();
  }

  #listen(push: PhonePush): void {
    // The plugin object is the key, so a second manager with the same plugin skips all three
    // registrations. Without this a tap would be followed once per sign-in.
    if (heard.has(push)) return;
    heard.add(push);
    push.onMessage((message) => this.#receive(message)).catch((error) => fail('no messages', error));
    push
      .onTokenRefresh((token) => {
        log('token refreshed');
        void this._saveToken(token);
      })
      .catch((error) => fail('no new tokens', error));
    push
      .onSignInState((isIn) => log(isIn ? 'signed in' : 'signed out'))
      .catch((error) => fail('no state', error));
  }

  createAndroidChannels(): void {
    const push = NativeShellHelpers.getPlugin('push');
    for (const channel of CHANNELS)
      push?.createChannel(channel).then(
        () => log(`channel ${channel.id} created`),
        (error) => fail(`channel ${channel.id} not created`, error),
      );
  }

  async checkNotificationPermission(): Promise<void> {
    const push = NativeShellHelpers.getPlugin('push');
    try {
      // The question is put only if permission isn't there yet. Without a plugin both calls give
      // undefined, which ends in the denied branch.
      if ((await push?.hasPermission()) || (await push?.requestPermission())) await this.getToken();
      else fail("Notifications won't be shown: ", 'permission is denied');
    } catch (error) {
      fail("Notifications won't be shown: ", error);
    }
  }

  async checkAutoInit(): Promise<void> {
    try {
      const isOn = await NativeShellHelpers.getPlugin('push')?.isAutoInit();
      log(`automatic initialisation is ${isOn ? 'on' : 'off'}`);
    } catch (error) {
      fail('automatic initialisation is unknown', error);
    }
  }

  async getToken(): Promise<void> {
    try {
      const token = await NativeShellHelpers.getPlugin('push')?.getToken();
      if (token) await this._saveToken(token);
    } catch (error) {
      fail('no token', error);
    }
  }

  async _saveToken(token: string): Promise<void> {
    try {
      await RequestHelper.postJSON('/fcm_tokens', { token });
      log('token saved');
    } catch (error) {
      fail('token not saved', error);
    }
  }

  #receive(message: PhonePushMessage): void {
    try {
      // Any type other than notification counts as data. A notification without a payload is
      // passed over silently.
      if (message.messageType !== 'notification') this.handleDataMessage();
      else if (message.payload) this.handleNotificationMessage(message);
    } catch (error) {
      fail('a message could not be followed', error);
    }
  }

  handleNotificationMessage({ tap, payload }: PhonePushMessage): void {
    log(tap ? 'notification tapped' : 'notification received');
    // Only a tap leads anywhere. A payload that isn't JSON throws here and is caught in #receive.
    if (tap && payload) this.navigateToNotification(JSON.parse(payload));
  }

  handleDataMessage(): void {
    log('data message received');
  }
}

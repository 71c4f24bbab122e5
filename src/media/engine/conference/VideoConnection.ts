/*
 * Holds one connection to the conferencing library, from the attempt to connect until it is given
 * up, and the conference joined on it. `connect` returns a promise that the library's events
 * settle, or that teardown rejects if it is still open. While the connection is quiet, its events
 * are kept from the meeting and the server actions; `announce` ends that. Once nobody waits for
 * the promise, a failure goes to the engine, which restarts or stops depending on the error's
 * name.
 */
import { MediaChannelType } from '@/core/constants';
import { Logger } from '@/core/errors';
import { Mutex } from '@/core/platform';
import type { ChannelInfo } from '../../actions/enginePayloads';
import { VideoServerActions } from '../../actions/VideoServerActions';
import {
  type ConferencingConnection,
  type ConferencingError,
  ConnectionErrors,
  ConnectionEvents,
  type ConnectionOptions,
  conferencingLibrary,
} from '../../conferencing';
import { Meeting } from '../../MeetingLink';
import { PhoneActions } from '../../phone/PhoneActions';
import type { Engine } from '../Engine';
import { EventManager } from '../EventManager';
import { relativeTimes, reportVideoError } from '../VideoHelpers';
import { VideoConference } from './VideoConference';

/** The way was lost, not refused: a new one may do. */
const WORTH_A_RESTART: ReadonlySet<string> = new Set([
  ConnectionErrors.DROPPED,
  ConnectionErrors.OTHER,
  ConnectionErrors.SERVER,
]);

/** One way to the conferencing service, and the conference that is joined on it. */
export class VideoConnection {
  readonly api: Engine;
  readonly channelType: MediaChannelType;
  /** The library's side of it, until it is given up. */
  connection: ConferencingConnection | undefined;
  conference: VideoConference | undefined;
  /**
   * Shared by `disconnect` and a failed attempt, so that both go through one teardown at a time.
   */
  readonly #disconnects = new Mutex('disconnect');
  readonly #listeners: EventManager;
  /**
   * The two ends of the promise from `connect`, kept until its first outcome. When they are gone,
   * `#failed` knows that a working connection broke.
   */
  #pending: { resolve(): void; reject(error: unknown): void } | undefined;
  /** Whether the connection was made ahead of time: nothing is said of it before `announce`. */
  #quiet = false;
  isEstablished = false;

  constructor(api: Engine, options: ConnectionOptions, channelType: MediaChannelType) {
    const library = conferencingLibrary();
    if (!library) throw new Error('There is no conferencing library.');
    this.api = api;
    this.channelType = channelType;
    this.connection = library.createConnection(null, null, options);
    this.#listeners = new EventManager(this.connection);
  }

  get isContentChannel(): boolean {
    return this.channelType === MediaChannelType.CONTENT;
  }
  getChannelInfo = (): Required<ChannelInfo> => ({ channel: this.channelType });

  connect({ quiet = false } = {}): Promise<void> {
    Logger.info('Connecting to', this.channelType);
    this.#quiet = quiet;
    return new Promise((resolve, reject) => {
      // Stored before the listeners and the library's `connect()`, so that even an event fired at
      // once finds a promise to settle.
      this.#pending = { resolve, reject };
      this.#listeners.addListeners({
        [ConnectionEvents.CONNECTION_FAILED]: this.#failed,
        [ConnectionEvents.CONNECTION_ESTABLISHED]: this.#established,
        [ConnectionEvents.CONNECTION_DISCONNECTED]: this.#disconnected,
      });
      this.connection?.connect();
    });
  }

  async disconnect(): Promise<void> {
    if (!this.#quiet) VideoServerActions.disconnect(this.getChannelInfo());
    await this.#disconnects.run(() => this.#cleanup());
  }

  async connectConference(): Promise<VideoConference> {
    // Awaited before the new conference is made, so that the old stay is over when the next
    // begins.
    await this.conference?.leave('rejoining');
    this.conference = new VideoConference(this);
    return this.conference;
  }

  getConnectedDuration(): number | null {
    // Null before the connection was made and after it was given up. Connected at 2,000 and asked
    // at 5,000, the answer is 3,000 ms.
    const connected = this.connection?.times.connected;
    return connected === undefined ? null : performance.now() - connected;
  }

  logConnectionState(): void {
    if (!this.connection) return;
    const times = relativeTimes(this.connection.times, 'connecting');
    Logger.warn('ConnectionState', this.channelType, new Error('Connection State Error'), times);
    Meeting.log.videoRTCError(false);
  }

  readonly #established = (): void => {
    Logger.info('CONNECTION_ESTABLISHED', this.channelType);
    this.#listeners.removeListeners([ConnectionEvents.CONNECTION_ESTABLISHED]);
    this.isEstablished = true;
    // Announced before the promise resolves: whoever awaits `connect` goes on with the meeting
    // already told.
    if (!this.#quiet) this.announce();
    this.#settle()?.resolve();
  };

  /** The call goes over this connection from now on. */
  announce(): void {
    this.#quiet = false;
    VideoServerActions.connectionEstablished(this.getChannelInfo());
    Meeting.actions.videoWorking(this.getChannelInfo());
    // The content channel doesn't stand for the phone call; `#hangUp` draws the same line.
    if (!this.isContentChannel) {
      PhoneActions.phoneConnected();
      Meeting.actions.phoneConnected();
    }
  }

  readonly #failed = async (error: ConferencingError): Promise<void> => {
    Logger.info('CONNECTION_FAILED', this.channelType, error);
    this.#listeners.removeListeners();
    this.isEstablished = false;
    // Nobody was told of this connection, so the waiting caller alone learns that it failed.
    if (this.#quiet) {
      this.#settle()?.reject(error);
      return this.#cleanup();
    }
    VideoServerActions.connectionFailed(this.getChannelInfo());
    this.#hangUp();
    // Taken before the cleanup, which would otherwise reject the promise with 'Disconnected' and
    // hide the real error.
    const pending = this.#settle();
    if (pending) {
      // not `disconnect`: that would take the failure back
      await this.#disconnects.run(() => this.#cleanup());
      // Rejected after the teardown, so a caller that tries again doesn't overlap with this
      // connection.
      pending.reject(error);
    } else if (WORTH_A_RESTART.has(error.name)) await this.api.restart();
    else {
      await this.api.stop(false);
      Meeting.actions.videoNotWorking(this.getChannelInfo());
    }
  };

  readonly #disconnected = (): void => {
    Logger.info('CONNECTION_DISCONNECTED', this.channelType);
    this.isEstablished = false;
    if (this.#quiet) return;
    VideoServerActions.connectionDisconnected(this.getChannelInfo());
    this.#hangUp();
    this.#listeners.removeListeners([ConnectionEvents.CONNECTION_DISCONNECTED]);
    // nobody sees the screen any more: it must not go on being captured
    if (this.isContentChannel) void this.api.stopScreenSharing();
  };

  #hangUp(): void {
    if (this.isContentChannel) return;
    PhoneActions.phoneDisconnected();
    Meeting.actions.phoneDisconnected();
  }

  /**
   * Hands the promise out once; later callers get undefined, so it can't be settled twice.
   */
  #settle() {
    const pending = this.#pending;
    this.#pending = undefined;
    return pending;
  }

  async #cleanup(): Promise<void> {
    const { connection, conference } = this;
    // A second run ends here, because the first one clears `connection`.
    if (!connection) return;
    this.conference = undefined;
    await conference?.leave('disconnect');
    // Before the library disconnects, so that our own teardown isn't reported as a lost
    // connection.
    this.#listeners.cleanup();
    this.connection = undefined;
    // An error is reported, not thrown, so that the rejection below is still reached.
    await connection.disconnect().catch((error) => reportVideoError('stop.connection', error));
    // whoever still waits for this connection waits in vain
    this.#settle()?.reject(new Error('Disconnected'));
  }
}

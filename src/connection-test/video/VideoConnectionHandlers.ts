/*
 * Opens one connection and, once it is established, a conference on it that can take tracks.
 * Failure and later loss take the same path: the store is told first, then the owner through
 * onFailed. Stopping undoes the steps in reverse, from the conference to the connection.
 */
import { dispatch } from '@/core/dispatcher';
import {
  type ConferenceOptions,
  type ConferencingConnection,
  ConnectionEvents,
  conferencingLibrary,
  type LocalTrack,
} from '@/media/conferencing';
import { EventManager } from '@/media/engine';
import { TestVideoConference } from './TestVideoConference';

/** One way to the conferencing service. It goes into the room as soon as it stands. */
export class VideoConnectionHandlers {
  readonly #connection: ConferencingConnection;
  /**
   * Undefined until the connection is established and again from the moment it is stopped;
   * addTrack throws in both cases.
   */
  #conference: TestVideoConference | undefined;
  readonly #listeners: EventManager;

  /** `onFailed` is also told when the connection is lost later. */
  constructor(
    room: string,
    options: ConferenceOptions,
    onEstablished: () => void,
    onFailed: (error: Error) => void,
  ) {
    const connection = conferencingLibrary()!.createConnection(null, null, options);
    const failing = (reason: string) => () => {
      dispatch({ type: 'VIDEO_CONNECTION_ERROR' });
      onFailed(new Error(reason));
    };
    this.#connection = connection;
    this.#listeners = new EventManager(connection, {
      [ConnectionEvents.CONNECTION_FAILED]: failing('CONNECTION_FAILED'),
      [ConnectionEvents.CONNECTION_DISCONNECTED]: failing('CONNECTION_DISCONNECTED'),
      [ConnectionEvents.CONNECTION_ESTABLISHED]: () => {
        dispatch({ type: 'VIDEO_CONNECTION_ESTABLISHED' });
        // Each connection gets a name of its own, since two of them meet in the same room.
        const nick = crypto.randomUUID();
        this.#conference = new TestVideoConference(room, connection, { ...options, nick });
        // Called after the conference is set, because the owner may add tracks from here on.
        onEstablished();
      },
    });
    connection.connect();
  }

  async addTrack(track: LocalTrack): Promise<void> {
    if (!this.#conference) throw new Error('no conference');
    await this.#conference.addTrack(track);
  }

  async stop(): Promise<void> {
    const conference = this.#conference;
    this.#conference = undefined;
    // Silenced before disconnecting. Otherwise our own disconnect could be heard as a lost
    // connection and told as an error.
    this.#listeners.cleanup();
    await conference?.leave();
    await this.#connection.disconnect().catch(() => undefined);
  }
}

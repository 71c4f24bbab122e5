/*
 * Joins a conference room over a given connection and translates its events into actions for the
 * video store. Joining tells whether the picture leaves this computer, and remote tracks are told
 * as they come and go. Leaving silences the events first.
 */
import { dispatch } from '@/core/dispatcher';
import { page } from '@/core/platform';
import {
  ConferenceEvents,
  type ConferenceOptions,
  type ConferencingConference,
  type ConferencingConnection,
  type ConferencingTrack,
  type LocalTrack,
} from '@/media/conferencing';
import { EventManager } from '@/media/engine';

/**
 * Called with an action's type, it gives the listener for it. Local tracks are skipped, since the
 * camera's own picture proves nothing about the way back.
 */
const telling =
  (type: 'RECEIVE_REMOTE_VIDEO_TRACK' | 'REMOTE_VIDEO_TRACK_STOPPED') =>
  (track: ConferencingTrack): void => {
    if (!track.local) dispatch({ type, payloads: [{ participantId: track.endpointId, track }] });
  };

/** The stay of one connection in the test's room. */
export class TestVideoConference {
  readonly #conference: ConferencingConference;
  readonly #listeners: EventManager;

  constructor(room: string, connection: ConferencingConnection, options: ConferenceOptions) {
    this.#conference = connection.createConference(room, options);
    this.#listeners = new EventManager(this.#conference, {
      [ConferenceEvents.CONFERENCE_JOINED]: () =>
        dispatch({ type: 'VIDEO_TEST_REACH', isLocal: !this.#leavesComputer() }),
      [ConferenceEvents.TRACK_ADDED]: telling('RECEIVE_REMOTE_VIDEO_TRACK'),
      [ConferenceEvents.TRACK_REMOVED]: telling('REMOTE_VIDEO_TRACK_STOPPED'),
    });
    // Joined only once the listeners are in place, so that no event is missed.
    this.#conference.join();
  }

  /** A server that runs on this computer shows no more than a connection within it. */
  #leavesComputer(): boolean {
    const { hasRelay, isForwarded } = this.#conference;
    // Forwarding counts only when the page's host isn't local: "localhost" and "app.localhost"
    // match the pattern, "mylocalhost" doesn't. A relay counts on any host.
    return Boolean(hasRelay || (isForwarded && !/(^|\.)localhost$/.test(page.location.hostname)));
  }

  addTrack = (track: LocalTrack): Promise<void> => this.#conference.addTrack(track);

  async leave(): Promise<void> {
    this.#listeners.cleanup();
    // A failure to leave is swallowed, so that the caller can go on and disconnect.
    await this.#conference.leave().catch(() => undefined);
  }
}

import { Logger } from '@/core/errors';
import { VideoServerActions } from '../../actions/VideoServerActions';
import { ConferenceStates } from '../../conferencing';
import type { ConferenceStay } from './ConferenceStay';

/** How long an interruption lasts before the viewer is told why the others stand still. */
const SAY_MS = 4_000;
/** How long before the state is logged for support, while the library goes on trying by itself. */
const NOTE_MS = 10_000;
/** How long before a restart, and between two: by then the library has given up without saying so. */
const RESTART_MS = 45_000;

interface Watched extends ConferenceStay {
  logConnectionState(): void;
}

/** Watches the conferences whose connection is interrupted. */
class Interruptions {
  readonly #timers = new Map<Watched, readonly ReturnType<typeof setTimeout>[]>();
  /** Conferences whose interruption the viewer knows of. */
  readonly #told = new WeakSet<Watched>();

  onConnectionInterrupted(conference: Watched): void {
    this.clearConnectionInterruptedTimer(conference);
    Logger.warn('CONNECTION_INTERRUPTED', conference.channelInfo);
    this.#timers.set(conference, [
      setTimeout(() => this.#tell(conference), SAY_MS),
      setTimeout(() => conference.logConnectionState(), NOTE_MS),
      setInterval(() => void conference.api.restart(), RESTART_MS),
    ]);
  }

  onConnectionRestored(conference: Watched): void {
    Logger.info('CONNECTION_RESTORED', conference.channelInfo);
    this.clearConnectionInterruptedTimer(conference);
    if (this.#told.delete(conference))
      VideoServerActions.conferenceDataChannelOpened(false, conference.channelInfo);
  }

  /** Signalling stands; media have to follow soon, unless nobody else is there. */
  verifyIceConnectionState(conference: Watched): void {
    if (this.#timers.has(conference)) return;
    const verify = () => {
      this.#timers.delete(conference);
      const state = conference.conference?.connectionState;
      if (state && state !== 'connected' && state !== ConferenceStates.ALONE) conference.logConnectionState();
    };
    this.#timers.set(conference, [setTimeout(verify, NOTE_MS)]);
  }

  #tell(conference: Watched): void {
    // whoever shares a screen has the other connection too, which says it
    if (conference.isContentChannel) return;
    this.#told.add(conference);
    const reason = 'The connection is interrupted.';
    VideoServerActions.conferenceDataChannelClosed({ code: 1006, reason }, conference.channelInfo);
  }

  clearConnectionInterruptedTimer(conference: Watched): void {
    for (const timer of this.#timers.get(conference) ?? []) clearTimeout(timer);
    this.#timers.delete(conference);
  }
}

export const ConnectionMonitor = new Interruptions();

import { Logger } from '@/core/errors';
import type { VideoConference } from './VideoConference';

/** The library goes on trying by itself; from here on somebody may want to know why it takes so long… */
const NOTE_MS = 10_000;
/** …and here it has given up without saying so. */
const RESTART_MS = 45_000;

/** Watches the conferences whose connection is interrupted. */
class Interruptions {
  readonly #timers = new Map<VideoConference, readonly ReturnType<typeof setTimeout>[]>();

  onConnectionInterrupted(conference: VideoConference): void {
    this.clearConnectionInterruptedTimer(conference);
    Logger.warn('CONNECTION_INTERRUPTED', conference.channelInfo);
    this.#timers.set(conference, [
      setTimeout(() => conference.logConnectionState(), NOTE_MS),
      setTimeout(() => void conference.api.restart(), RESTART_MS),
    ]);
  }

  onConnectionRestored(conference: VideoConference): void {
    Logger.info('CONNECTION_RESTORED', conference.channelInfo);
    this.clearConnectionInterruptedTimer(conference);
  }

  /** Signalling stands; media have to follow soon, unless nobody else is there. */
  verifyIceConnectionState(conference: VideoConference): void {
    if (this.#timers.has(conference)) return;
    const verify = () => {
      this.#timers.delete(conference);
      const state = conference.conference?.connectionState;
      if (state && state !== 'connected' && state !== 'alone') conference.logConnectionState();
    };
    this.#timers.set(conference, [setTimeout(verify, NOTE_MS)]);
  }

  clearConnectionInterruptedTimer(conference: VideoConference): void {
    for (const timer of this.#timers.get(conference) ?? []) clearTimeout(timer);
    this.#timers.delete(conference);
  }
}

export const ConnectionMonitor = new Interruptions();

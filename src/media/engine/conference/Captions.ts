import { VideoServerActions } from '../../actions/VideoServerActions';
import { Meeting } from '../../MeetingLink';
import { ConferencePropertyKey } from './ConferencePropertyKey';
import type { ConferenceStay } from './ConferenceStay';

const { REQUESTING_TRANSCRIPTION, TRANSCRIPTION_LANGUAGE } = ConferencePropertyKey;

/** Asks for what is said in writing. The service's transcriber comes while anybody does. */
export class Captions {
  readonly #owner: ConferenceStay;

  constructor(owner: ConferenceStay) {
    this.#owner = owner;
  }

  toggleTranscription({
    enable = false,
    language = 'en',
  }: {
    enable?: boolean;
    language?: string | undefined;
  }): void {
    const { conference } = this.#owner;
    if (!conference || enable === this.transcriptionRequested) return;
    const isRunning = conference.transcriptionStatus.toLowerCase() === 'on';
    const running = isRunning ? Meeting.room.getTranscriberLanguage() : undefined;
    this.#owner.updateLocalProperty(TRANSCRIPTION_LANGUAGE, running || language);
    this.#owner.updateLocalProperty(REQUESTING_TRANSCRIPTION, enable);
    if (isRunning) this.transcriptionStatusChanged(enable);
  }

  /** The transcriber says what it understands. Whoever asked for another language at the same moment reads this one. */
  follow(language: string): void {
    VideoServerActions.setTranscriberLanguage(language);
    if (language && this.transcriptionRequested)
      this.#owner.updateLocalProperty(TRANSCRIPTION_LANGUAGE, language);
  }

  /** The call broke and is back: whoever read along goes on doing so. */
  resume(): void {
    const language = Meeting.room.getTranscriberLanguage() || undefined;
    if (Meeting.room.isTranscribing()) this.toggleTranscription({ enable: true, language });
  }

  /** The transcriber is gone. Whoever read along is told that it is over, and can ask anew. */
  lose(): void {
    const wasOn = Meeting.room.isTranscribing();
    if (wasOn) this.#owner.updateLocalProperty(REQUESTING_TRANSCRIPTION, false);
    this.transcriptionStatusChanged(false, wasOn);
  }

  get transcriptionRequested(): boolean {
    return Boolean(this.#owner.conference?.getLocalProperty(REQUESTING_TRANSCRIPTION));
  }
  get transcriptionLanguage(): string {
    return String(this.#owner.conference?.getLocalProperty(TRANSCRIPTION_LANGUAGE) ?? '');
  }

  transcriptionStatusChanged(enabled: boolean, turnOff = true): void {
    VideoServerActions.transcriptionStatusChange(enabled);
    if (enabled) Meeting.log.turnOnCallCaptions(this.transcriptionLanguage);
    else if (turnOff) Meeting.log.turnOffCallCaptions();
  }
}

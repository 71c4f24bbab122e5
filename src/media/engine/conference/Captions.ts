import { VideoServerActions } from '../../actions/VideoServerActions';
import { Meeting } from '../../MeetingLink';
import { ConferencePropertyKey } from './ConferencePropertyKey';
import type { VideoConference } from './VideoConference';

const { REQUESTING_TRANSCRIPTION, TRANSCRIPTION_LANGUAGE } = ConferencePropertyKey;

/** Asks for what is said in writing. The service's transcriber comes while anybody does. */
export class Captions {
  readonly #owner: VideoConference;

  constructor(owner: VideoConference) {
    this.#owner = owner;
  }

  toggleTranscription({ enable = false, language = 'en' }: { enable?: boolean; language?: string }): void {
    const { conference } = this.#owner;
    if (!conference || enable === this.transcriptionRequested) return;
    const isRunning = conference.transcriptionStatus.toLowerCase() === 'on';
    const running = isRunning ? Meeting.room.getTranscriberLanguage() : undefined;
    this.#owner.updateLocalProperty(TRANSCRIPTION_LANGUAGE, running || language);
    this.#owner.updateLocalProperty(REQUESTING_TRANSCRIPTION, enable);
    if (isRunning) this.transcriptionStatusChanged(enable);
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

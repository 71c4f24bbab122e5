import { Emitter } from '@/core/dispatcher';
import { Logger } from '@/core/errors';
import { Phone, VideoActions } from '@/media';
import { ConferenceCall, ParticipantActions, ParticipantStore } from '@/meeting/state';
import type { ParticipantState } from './ParticipantState';
import { SdkBridge, type SdkMessage } from './SdkBridge';

const TYPE = 'participant';
const TAG = 'sdk/Participant';

const refuse = () => Promise.reject(new Error('Not Allowed'));
const given = (value: unknown) => (typeof value === 'number' ? value : undefined);

interface Events {
  CHANGE: [state: ParticipantState['state']];
  AUDIO_LEVEL: [level: { id: number; audioLevel: number }];
}

/** A person in the meeting, as the page around the client sees and steers them. */
export class SdkParticipant extends Emitter<Events> {
  #snapshot: ParticipantState;
  #level = 0;

  constructor(first: ParticipantState) {
    super();
    this.#snapshot = first;
  }

  get id(): number {
    return this.#snapshot.state.id;
  }
  get isLocal(): boolean {
    return this.#snapshot.state.isCurrent;
  }
  get state(): ParticipantState['state'] {
    return this.#snapshot.state;
  }
  /** The record that the last snapshot was made of. */
  get record(): ParticipantState['record'] {
    return this.#snapshot.record;
  }
  get canMute(): boolean {
    return !this.state.isViewingOnly && (this.isLocal || ParticipantStore.isCurrentModerator());
  }
  get canUnmute(): boolean {
    if (this.isLocal) return Phone.isOnCall() && !ConferenceCall.isPresentationMode();
    return !this.state.isViewingOnly && ParticipantStore.isCurrentModerator();
  }

  /** The own microphone is off at once, whenever the service hears of it. */
  async mute(): Promise<void> {
    if (!this.canMute) return refuse();
    await ParticipantActions.mute(this.id);
  }
  /** Asks the service to unmute: no one passes over a moderator, so the own microphone opens once it is permitted. */
  async unmute(): Promise<void> {
    if (!this.canUnmute) return refuse();
    await ParticipantActions.unmute(this.id);
  }
  startCamera = async (): Promise<void> => (this.isLocal ? VideoActions.startCamera() : refuse());
  stopCamera = async (): Promise<void> => (this.isLocal ? VideoActions.stopCamera() : refuse());
  adjustAudio({ volume, pan }: { volume?: number; pan?: number }): void {
    VideoActions.adjustAudio(this.id, { volume, pan });
  }

  onMessage({ action, volume, pan }: SdkMessage): void {
    if (action === 'mute') this.mute().catch((error) => Logger.error(TAG, error));
    // What isn't given stays as it is: nothing, taken for a number, would be silence.
    else if (action === 'adjustAudio') this.adjustAudio({ volume: given(volume), pan: given(pan) });
    else Logger.warn(TAG, 'unknown action', action);
  }

  /** Tells what is new; `isFirst`: nobody has heard of this participant yet. */
  updateState(next: ParticipantState, isFirst = false): void {
    const before = this.#snapshot;
    this.#snapshot = next;
    if (!isFirst && next.equals(before)) return;
    this.emit('CHANGE', next.state);
    SdkBridge.postEvent(TYPE, 'CHANGE', next.state);
  }

  setAudioLevel(audioLevel: number): void {
    if (audioLevel === this.#level) return;
    this.#level = audioLevel;
    const level = { id: this.id, audioLevel };
    this.emit('AUDIO_LEVEL', level);
    SdkBridge.postEvent(TYPE, 'AUDIO_LEVEL', level);
  }
}

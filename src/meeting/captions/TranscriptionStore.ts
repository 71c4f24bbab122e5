import type { Action, AnyAction, Emit, StoreEvents } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import type { MessageId } from '@/locales';
import { InCallStore } from '@/meeting/state';

/** One piece of what somebody says. Until it is final, its text still changes. */
export interface TranscriptMessage {
  readonly id: string;
  readonly participantId: number;
  /** Milliseconds since the epoch. */
  readonly timestamp: number;
  readonly type: 'final' | 'stable' | 'unstable';
  readonly language: string;
  readonly text: string;
  /** The length of the text as UTF-8. */
  readonly byteLength: number;
}

/** A word about the captions themselves. */
interface CaptionStatus {
  readonly type: 'status';
  readonly statusId: MessageId;
  readonly timestamp: number;
}
export type CaptionPart = TranscriptMessage | CaptionStatus;

/** What somebody says at a stretch, shown as one notice. Its id is that of its first message. */
interface Bubble {
  readonly id: string;
  readonly participantId: number;
  readonly messages: Map<string, TranscriptMessage>;
  removal?: ReturnType<typeof setTimeout>;
}

interface State {
  /** The transcriber's endpoint in the conferencing service. */
  readonly transcriberId: string | null;
  readonly transcribing: boolean;
  readonly language: string;
}

interface Events extends StoreEvents {
  /** A bubble began or grew. Without ids it is a word about the captions. */
  RECEIVE_TRANSCRIPTION: [
    bubbleId: string | null,
    participantId: number | null,
    messages: readonly CaptionPart[],
  ];
  /** The bubble's time is up. */
  CLEAR_TRANSCRIPTION: [bubbleId: string];
  STOP_TRANSCRIPTION: [];
}

const FINAL_MS = 5_000;
const INTERIM_MS = 10_000;
/** From this confidence on, words that still may change rarely do. */
const STABLE = 0.95;
const SENTENCE_END = /[.!?]$/;

/** In bytes: how long a bubble gets, and from when on it ends with a sentence. */
const LIMITS = {
  phone: { most: 150, sentence: 100 },
  desk: { most: 300, sentence: 200 },
};

const INITIAL: State = { transcriberId: null, transcribing: false, language: '' };
const encoder = new TextEncoder();

/** The captions: whether they are on, and what is being said. Nothing is held longer than it is shown. */
class Transcriptions extends InCallStore<State, Events> {
  /** All that are shown, by id. */
  readonly #bubbles = new Map<string, Bubble>();
  /** The one to which a speaker's next words are added. */
  readonly #open = new Map<number, Bubble>();

  protected override handlers = this.handle({
    SET_TRANSCRIBER_LANGUAGE: (state, { language }) => {
      // the transcriber seems gone while the call restarts: whoever reads along wants the same language again
      if (language || !state.transcribing) state.language = language;
    },
    UPDATE_TRANSCRIBER_ID: (state, { userId }) => {
      state.transcriberId = userId;
    },
    UPDATE_TRANSCRIPTION_STATUS: (state, { enabled }, emit) => {
      if (enabled && !state.transcribing)
        emit('RECEIVE_TRANSCRIPTION', null, null, [
          { type: 'status', statusId: 'call_caption.on', timestamp: Date.now() },
        ]);
      state.transcribing = enabled;
    },
    RECEIVE_TRANSCRIPTION: (state, action, emit) => {
      // a late result must not bring back what was switched off
      if (state.transcribing) this.#hear(action, emit);
    },
  });

  isTranscribing = () => this.state.transcribing;
  getTranscriberId = () => this.state.transcriberId;
  getTranscriberLanguage = () => this.state.language;

  /** However the captions end, nothing of them stays. */
  protected override receive(action: AnyAction): void {
    const wasOn = this.state.transcribing;
    super.receive(action);
    if (!wasOn || this.state.transcribing) return;
    for (const { removal } of this.#bubbles.values()) clearTimeout(removal);
    this.#bubbles.clear();
    this.#open.clear();
    this.emit('STOP_TRANSCRIPTION');
  }

  #hear(heard: Action<'RECEIVE_TRANSCRIPTION'>, emit: Emit<Events>): void {
    const { participantId, message_id, timestamp, language, text, confidence = 0, is_interim } = heard;
    const speaker = Number(participantId);
    const bubble = this.#bubbleFor(speaker, message_id, confidence);
    bubble.messages.set(message_id, {
      // when and in which language it was said stays as it was first told
      ...(bubble.messages.get(message_id) ?? { id: message_id, participantId: speaker, timestamp, language }),
      type: !is_interim ? 'final' : confidence > STABLE ? 'stable' : 'unstable',
      text,
      byteLength: encoder.encode(text).length,
    });
    clearTimeout(bubble.removal);
    bubble.removal = setTimeout(() => this.#remove(bubble), is_interim ? INTERIM_MS : FINAL_MS);
    const messages = [...bubble.messages.values()];
    emit('RECEIVE_TRANSCRIPTION', bubble.id, speaker, messages);
    if (!is_interim && isFull(messages)) this.#close(bubble);
  }

  #bubbleFor(speaker: number, messageId: string, confidence: number): Bubble {
    for (const bubble of this.#bubbles.values()) if (bubble.messages.has(messageId)) return bubble;
    const open = this.#open.get(speaker);
    // a service that is certain sends whole phrases
    if (open && confidence !== 1) return open;
    const bubble: Bubble = { id: messageId, participantId: speaker, messages: new Map() };
    this.#bubbles.set(bubble.id, bubble);
    this.#open.set(speaker, bubble);
    return bubble;
  }

  #close(bubble: Bubble): void {
    if (this.#open.get(bubble.participantId) === bubble) this.#open.delete(bubble.participantId);
  }

  #remove(bubble: Bubble): void {
    this.#close(bubble);
    this.#bubbles.delete(bubble.id);
    this.emit('CLEAR_TRANSCRIPTION', bubble.id);
  }
}

/** A single phrase never is, however long. */
function isFull(messages: readonly TranscriptMessage[]): boolean {
  const { most, sentence } = Platform.isMobile() ? LIMITS.phone : LIMITS.desk;
  const total = messages.reduce((sum, { byteLength }) => sum + byteLength + 1, 0);
  const endsSentence = SENTENCE_END.test(messages.at(-1)?.text ?? '');
  return messages.length > 1 && (total > most || (total > sentence && endsSentence));
}

export const TranscriptionStore = new Transcriptions(INITIAL);

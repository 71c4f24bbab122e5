import { HotKey } from '@/core/constants';
import { Features } from '@/core/features';
import { page } from '@/core/platform';
import { Phone } from '@/media';
import { ConferenceCall, ParticipantActions, ParticipantStore } from '@/meeting/state';
import { isEditableElement } from '@/ui/layout/keyboard';

/** A shorter press is meant for whatever has the focus. */
const HOLD_MS = 200;
const ACTION = 'unmute';

/** Whoever is muted speaks for as long as they hold the space bar. */
export class PushToTalk {
  readonly #onEnd: () => void;
  readonly #ends = new AbortController();
  #timer: ReturnType<typeof setTimeout> | undefined;
  #isTalking = false;

  /** `onEnd` is called when the viewer is muted again. */
  constructor(onEnd: () => void, window = page) {
    this.#onEnd = onEnd;
    const { signal } = this.#ends;
    window.addEventListener('keydown', this.#press, { signal });
    window.addEventListener('keyup', this.#release, { signal });
    // whoever looks elsewhere lets go there, and we would never hear of it
    window.addEventListener('blur', this.stop, { signal });
    window.document.addEventListener('visibilitychange', this.stop, { signal });
  }

  end(): void {
    this.stop();
    this.#ends.abort();
  }

  stop = (): void => {
    clearTimeout(this.#timer);
    this.#timer = undefined;
    if (!this.#isTalking) return;
    this.#isTalking = false;
    void ParticipantStore.runAntiAction(ACTION);
  };

  #press = (event: KeyboardEvent): void => {
    const { key, shiftKey, ctrlKey, altKey, metaKey, target } = event;
    if (key !== HotKey.PUSH_TO_TALK) return;
    if (this.#isTalking) event.preventDefault();
    if (this.#timer !== undefined || this.#isTalking || shiftKey || ctrlKey || altKey || metaKey) return;
    if (isEditableElement({ target }) || !this.#isPossible()) return;
    this.#timer = setTimeout(this.#talk, HOLD_MS);
  };

  /** However it is let go: a modifier pressed meanwhile doesn't keep the microphone open. */
  #release = (event: KeyboardEvent): void => {
    if (event.key !== HotKey.PUSH_TO_TALK) return;
    // the button that has the focus wasn't meant
    if (this.#isTalking) event.preventDefault();
    this.stop();
  };

  #isPossible = (): boolean =>
    Features.enabled('FEATURE_FLAG_PUSH2TALK') &&
    Phone.isOnCall() &&
    ParticipantStore.isCurrentMuted() &&
    ConferenceCall.canUnmute() &&
    !ConferenceCall.isPresentationMode();

  #talk = (): void => {
    const id = ConferenceCall.getParticipantId();
    if (id === undefined || !this.#isPossible()) return;
    this.#isTalking = true;
    void ParticipantStore.enqueueAction(
      ACTION,
      () => ParticipantActions.unmute(id),
      async () => {
        await ParticipantActions.mute(id);
        this.#onEnd();
      },
    );
  };
}

import { isEqual } from 'es-toolkit';
import type { HotKey } from '@/core/constants';
import { Emitter, type StoreEvents } from '@/core/dispatcher';
import type { MessageId } from '@/locales';
import type { IconName } from '@/ui/icon/Icon';

/** How a command looks now, wherever it is offered. */
export interface CommandLook {
  readonly icon: IconName;
  readonly label: MessageId;
  /** What a press does, or why it does nothing now. */
  readonly tooltip?: MessageId;
  /** Whether a press does anything now. */
  readonly isPossible: boolean;
  /** As the control bar shows it: "live" is on, "off" is off. */
  readonly state?: 'live' | 'off' | 'open' | 'hand' | 'leave';
  /** How much is new; true is a mark without a number. */
  readonly badge?: number | boolean;
  /** People wait: the badge is amber. */
  readonly isWaiting?: boolean;
}

interface Followed {
  listen(event: 'CHANGE', listener: () => void): () => void;
}

export interface CommandDefinition<S> {
  /** Every store that `look` reads. */
  readonly follows: readonly Followed[];
  /** Nothing while the command isn't offered here at all. */
  look(subject: S): CommandLook | undefined;
  run(subject: S): void;
  /** With the keys that go with shortcuts on this kind of keyboard. */
  readonly hotKey?: HotKey;
  /**
   * For what the service carries out: the command waits until this value has changed, so that nothing is asked for
   * twice.
   */
  readonly outcome?: (subject: S) => unknown;
}

const OUTCOME_MS = 5_000;

/**
 * One thing that people can do in the room. The bar, its menu, the shortcut and the menu of a participant all press
 * the same object, so none can offer what another forbids. `S` is whom or what it is done to; most need nothing.
 */
export class Command<S = void> extends Emitter<StoreEvents> {
  readonly #definition: CommandDefinition<S>;
  #awaited: { readonly subject: S; readonly before: unknown } | undefined;
  #patience: ReturnType<typeof setTimeout> | undefined;

  constructor(definition: CommandDefinition<S>) {
    super();
    this.#definition = definition;
  }

  get hotKey(): HotKey | undefined {
    return this.#definition.hotKey;
  }

  look(subject: S): CommandLook | undefined {
    const look = this.#definition.look(subject);
    return look?.isPossible && this.#isAwaited(subject) ? { ...look, isPossible: false } : look;
  }

  /** Does it, unless that is impossible now. */
  press(subject: S): boolean {
    if (!this.look(subject)?.isPossible) return false;
    const { outcome, run } = this.#definition;
    if (outcome) {
      clearTimeout(this.#patience);
      this.#awaited = { subject, before: outcome(subject) };
      this.#patience = setTimeout(() => {
        this.#awaited = undefined;
        this.emit('CHANGE');
      }, OUTCOME_MS);
      this.emit('CHANGE');
    }
    run(subject);
    return true;
  }

  /** Hears of everything after which it may look different. */
  follow = (changed: () => void): (() => void) => {
    const ends = [
      ...this.#definition.follows.map((store) => store.listen('CHANGE', changed)),
      this.listen('CHANGE', changed),
    ];
    return () => {
      for (const end of ends) end();
    };
  };

  #isAwaited(subject: S): boolean {
    const awaited = this.#awaited;
    if (!awaited || !isEqual(awaited.subject, subject)) return false;
    return isEqual(this.#definition.outcome?.(subject), awaited.before);
  }
}

import type { HotKey } from '@/core/constants';
import { Emitter, type StoreEvents } from '@/core/dispatcher';
import type { Message, MessageId } from '@/locales';
import type { IconName } from '@/ui/icon/Icon';
import { awaitChange, type Followed } from './awaitChange';

/** How a command looks now, wherever it is offered. */
export interface CommandLook {
  readonly icon: IconName;
  readonly label: MessageId;
  /** What a press does, or why it does nothing now. */
  readonly tooltip?: Message;
  /** Whether a press does anything now. */
  readonly isPossible: boolean;
  /** Whether it ends or takes away something. */
  readonly isDangerous?: boolean;
  /** As the control bar shows it: "live" is on, "off" is off; "open" and "closed" is the panel that it shows. */
  readonly state?: 'live' | 'off' | 'open' | 'closed' | 'hand' | 'leave';
  /** How much is new; true is a mark without a number. */
  readonly badge?: number | boolean;
  /** People wait: the badge is amber. */
  readonly isWaiting?: boolean;
  /** A number beside the label, which is no news. */
  readonly count?: number;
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
  /** Nothing has come of it: the service refused, or didn't hear. */
  readonly onSilence?: (subject: S) => void;
}

/**
 * One thing that people can do in the room. The bar, its menu, the shortcut and the menu of a participant all press
 * the same object, so none can offer what another forbids. `S` is whom or what it is done to; most need nothing.
 */
export class Command<S = void> implements Followed {
  readonly #definition: CommandDefinition<S>;
  /** Hears when waiting for the service begins and ends. */
  readonly #waiting = new Emitter<StoreEvents>();
  /** The people or things on which it is being carried out. */
  readonly #awaited = new Set<S>();

  constructor(definition: CommandDefinition<S>) {
    this.#definition = definition;
  }

  get hotKey(): HotKey | undefined {
    return this.#definition.hotKey;
  }

  look(subject: S): CommandLook | undefined {
    const look = this.#definition.look(subject);
    return look?.isPossible && this.#awaited.has(subject) ? { ...look, isPossible: false } : look;
  }

  /** Does it, unless that is impossible now. */
  press(subject: S): boolean {
    if (!this.look(subject)?.isPossible) return false;
    const { follows, outcome, run, onSilence } = this.#definition;
    if (outcome) {
      this.#awaited.add(subject);
      awaitChange(
        follows,
        () => outcome(subject),
        (hasChanged) => {
          this.#awaited.delete(subject);
          this.#waiting.emit('CHANGE');
          if (!hasChanged) onSilence?.(subject);
        },
      );
      this.#waiting.emit('CHANGE');
    }
    run(subject);
    return true;
  }

  /** Hears of everything after which it may look different. Other commands follow this one like a store. */
  listen(event: 'CHANGE', changed: () => void): () => void {
    const ends = [...this.#definition.follows, this.#waiting].map((one) => one.listen(event, changed));
    return () => {
      for (const end of ends) end();
    };
  }
  follow = (changed: () => void) => this.listen('CHANGE', changed);
}

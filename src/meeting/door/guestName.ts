import { Emitter } from '@/core/dispatcher';

/** What a guest is asked while the room is still on its way. The room waits for the answer, and takes it from here. */
class GuestName extends Emitter<{ CHANGE: [] }> {
  #isAsked = false;
  #given: string | undefined;

  /** Whether somebody is about to type it. */
  isAsked = () => this.#isAsked;
  given = () => this.#given;

  #set(isAsked: boolean, given?: string): void {
    this.#isAsked = isAsked;
    this.#given = given;
    this.emit('CHANGE');
  }
  ask = () => this.#set(true);
  give = (name: string) => this.#set(false, name);
  /** The question is gone without an answer. */
  end = () => this.#set(false, this.#given);
  /** The next meeting asks anew. */
  forget = () => this.#set(this.#isAsked);
}

export const guestName = new GuestName();

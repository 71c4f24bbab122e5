import type { Subscriber } from '../../../ground/Cable';
import type { Participant } from '../meetings/Participant';
import type { Visit } from '../meetings/visits';

interface Pointer {
  readonly whiteboard_id: string;
  readonly colour?: string | undefined;
  readonly width?: number | undefined;
}
type Person = Subscriber<Visit>;
type Tell = (visit: Visit, event: string, data: object) => void;

/**
 * Who points where just now. Others only see a pointer that has entered: so those who come late hear of it, and it goes
 * with whoever is gone, or may draw no longer.
 */
export class Pointers {
  readonly #tell: Tell;
  readonly #held = new Map<Person, Pointer>();
  /** Pointers of people who lost their connection: they may be back in a moment, with the pointer where it was. */
  readonly #lost = new WeakMap<Participant, Pointer>();

  constructor(tell: Tell) {
    this.#tell = tell;
  }

  point(person: Person, what: string, { whiteboard_id, colour, width, ...at }: Pointer & object): void {
    const { participant } = person.who;
    const lost = this.#lost.get(participant);
    this.#lost.delete(participant);
    if (what !== 'move') this.#held.set(person, { whiteboard_id, colour, width });
    else if (!this.#held.has(person) && lost?.whiteboard_id === whiteboard_id) {
      this.#held.set(person, lost);
      this.#say(person.who, 'enter', lost);
    }
    this.#say(person.who, what, { whiteboard_id, colour, width, ...at });
  }

  takeAway(person: Person): void {
    const held = this.#held.get(person);
    if (!held) return;
    this.#held.delete(person);
    this.#say(person.who, 'leave', { whiteboard_id: held.whiteboard_id });
  }

  lose(person: Person): void {
    const held = this.#held.get(person);
    this.takeAway(person);
    if (held) this.#lost.set(person.who.participant, held);
  }

  showTo({ who, push }: Person): void {
    for (const [{ who: other }, pointer] of this.#held)
      if (other.meeting === who.meeting)
        push({ event: 'laser_pointer_enter', data: { ...pointer, participant_id: other.participant.id } });
  }

  #say(visit: Visit, what: string, data: object): void {
    this.#tell(visit, `laser_pointer_${what}`, { ...data, participant_id: visit.participant.id });
  }
}

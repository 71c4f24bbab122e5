import { beginningOf } from './beginningOf';
import { Refusal } from './Refusal';

/** Counts tries, so that nobody finds a password, a code or a PIN by guessing. */
export class Limits {
  private readonly tries = new Map<string, { count: number; end: number }>();
  private readonly now: () => number;

  constructor(now = Date.now) {
    this.now = now;
  }

  /**
   * Counts one try and refuses it (429) when it is one too many. The key names what is guessed and for whom:
   * `password:anna@example.com`. Count by the target, and by the caller's address with a higher number.
   */
  count(key: string, most: number, seconds: number) {
    const entry = this.entryOf(key, seconds);
    entry.count += 1;
    if (entry.count > most) throw new Refusal(429, 'Too many attempts, please try again later.');
  }

  /** Takes so much of what somebody may have in that time, or nothing when less is left. */
  take(key: string, amount: number, most: number, seconds: number): boolean {
    const entry = this.entryOf(key, seconds);
    if (entry.count + amount > most) return false;
    entry.count += amount;
    return true;
  }

  private entryOf(key: string, seconds: number) {
    key = shortened(key);
    const now = this.now();
    let entry = this.tries.get(key);
    if (!entry || entry.end <= now) {
      if (this.tries.size > 10_000)
        for (const [old, { end }] of this.tries) if (end <= now) this.tries.delete(old);
      entry = { count: 0, end: now + seconds * 1000 };
      this.tries.set(key, entry);
    }
    return entry;
  }

  /** The right answer was given: the next person starts anew. */
  clear(key: string) {
    this.tries.delete(shortened(key));
  }
}

/** Callers write a part of it: nobody fills the memory with names of a megabyte. */
const shortened = (key: string) => beginningOf(key, 200);

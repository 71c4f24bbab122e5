import type { Server } from 'node:http';
import type { Duplex } from 'node:stream';
import { maxBy } from 'es-toolkit';

/** What all people together may leave unread. */
const MOST_BYTES = 256e6;
const LOOK_MS = 100;

/**
 * What was sent to people and not taken yet lies in the service's memory: a few who ask for much and read nothing could
 * fill it. When it is too much, those who leave most are cut off. A page connects again and gets everything anew.
 */
export class Unread {
  /** All connections, with whoever has to answer for them: until that is known, each for itself. */
  private readonly lines = new Map<Duplex, object>();
  private readonly most: number;

  constructor(most = MOST_BYTES) {
    this.most = most;
  }

  follow(server: Server) {
    server.on('connection', (line) => {
      this.add(line, line);
      line.once('close', () => this.lines.delete(line));
    });
    const timer = setInterval(() => this.check(), LOOK_MS);
    server.once('close', () => clearInterval(timer));
  }

  add(line: Duplex, person: object) {
    this.lines.set(line, person);
  }

  check() {
    const unread = new Map<object, number>();
    let all = 0;
    for (const [{ writableLength }, person] of this.lines) {
      if (writableLength === 0) continue;
      all += writableLength;
      unread.set(person, (unread.get(person) ?? 0) + writableLength);
    }
    while (all > this.most) {
      const [worst, bytes] = maxBy([...unread], ([, amount]) => amount)!;
      for (const [line, person] of this.lines) if (person === worst) line.destroy();
      unread.delete(worst);
      all -= bytes;
    }
  }
}

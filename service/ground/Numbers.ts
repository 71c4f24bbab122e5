import type { Database } from './Database';

/** How many numbers are set aside at once, so that giving one out doesn't wait for the disk. */
const BLOCK = 1000;

/** Gives every record its number. None comes twice, also when the service was killed: then the rest of a block is lost. */
export class Numbers {
  private readonly database: Database;
  private last: number;
  private reserved: number;

  /** `least` is the highest number that anything may have already. */
  constructor(database: Database, least: number) {
    this.database = database;
    database.run('CREATE TABLE IF NOT EXISTS "_numbers" (id INTEGER PRIMARY KEY, reserved INTEGER NOT NULL)');
    const held = database.get<{ reserved: number }>('SELECT reserved FROM "_numbers"');
    this.last = Math.max(held?.reserved ?? 0, least);
    this.reserved = this.last;
  }

  next = () => {
    if (this.last >= this.reserved) this.reserve(this.last + BLOCK);
    this.last += 1;
    return this.last;
  };

  /** Gives back what is left of the block. */
  close() {
    this.reserve(this.last);
  }

  private reserve(number: number) {
    this.database.run('REPLACE INTO "_numbers" VALUES (1, ?)', number);
    this.reserved = number;
  }
}

import { existsSync, readFileSync, renameSync } from 'node:fs';
import { join } from 'node:path';
import type { Area, Data, SeedOptions } from './area';
import type { Database } from './Database';

type Stored = Record<string, unknown>;

const touched = new WeakSet<object>();
/**
 * Says that this record may be different now: an account, a meeting, a session. Needed in areas that are kept
 * `byRecord`; the functions that look their records up say it for everybody.
 */
export function touch<Found>(record: Found): Found {
  if (typeof record === 'object' && record !== null) touched.add(record);
  return record;
}

const RETRY_MS = 5000;
/** How often, and for how long, the service looks for changes that no `save` has announced. */
const SEARCH_MS = 2000;
const SEARCH_FOR_MS = 1;

/**
 * What stays small, all in memory, and its copy in the database. Only what became different is written: an area as a
 * whole, or record by record.
 */
export class Memory {
  readonly data: Data;
  /** The data as it was found, for tables that take over what older releases kept here. */
  old: Stored;
  private readonly database: Database;
  private readonly areas: readonly Area[];
  /** The text of each part as it is in the database: "site", "meetings/601". */
  private readonly written = new Map<string, string>();
  /** Records of lists that are in the database. */
  private readonly known = new WeakSet<object>();
  private readonly keysOf = new Map<string, Set<string>>();
  private waiting = false;
  /** The last sockets close a little later, and have nothing to say that counts. */
  private isClosed = false;
  private retry: NodeJS.Timeout | undefined;
  private readonly searching: NodeJS.Timeout;
  private place = 0;
  /** Grows with each change that is written. */
  version = 0;

  constructor(database: Database, folder: string, areas: readonly Area[], options: SeedOptions) {
    this.database = database;
    this.areas = areas;
    database.run('CREATE TABLE IF NOT EXISTS "_data" (part TEXT PRIMARY KEY, text TEXT NOT NULL)');
    this.old = this.read() ?? readFile(folder) ?? {};
    this.data = filled(this.old, areas, options);
    this.searching = setInterval(() => this.search(), SEARCH_MS);
  }

  /** Says that something changed outside a request or a perform. */
  save = () => {
    if (this.waiting) return;
    this.waiting = true;
    setImmediate(() => this.waiting && !this.isClosed && this.commit());
  };

  get isWaiting() {
    return this.waiting;
  }

  /** Writes what became different; nothing that was answered after this is lost. */
  commit(isThorough = false) {
    this.waiting = false;
    const changes: [part: string, text: string | undefined][] = [];
    for (const { name, byRecord } of this.areas) {
      const value = this.data[name] as object;
      const keys = this.keysOf.get(name);
      let kept = 0;
      if (!byRecord) this.compare(name, value, changes);
      else {
        this.compare(name, Array.isArray(value) ? [] : {}, changes);
        const look = (key: string | number, record: object) => {
          // Records keep their places, or are touched when they move: most need no look at their key.
          if (!isThorough && this.known.has(record) && !touched.has(record)) {
            kept += 1;
            return;
          }
          const part = `${name}/${key}`;
          const isWritten = this.written.has(part);
          if (isWritten) kept += 1;
          if (isThorough || !isWritten || touched.has(record)) this.compare(part, record, changes);
          if (isWritten) this.known.add(record);
        };
        if (Array.isArray(value)) for (const record of value) look(record.id, record);
        // a fifth of the time that `Object.entries` takes for many
        else for (const key in value) look(key, value[key as keyof typeof value]);
      }
      // Only when some are missing is it worth finding out which.
      if (keys && kept < keys.size) {
        const there = new Set(byRecord ? recordsOf(value).map(([key]) => `${name}/${key}`) : []);
        for (const part of keys) if (!there.has(part)) changes.push([part, undefined]);
      }
    }
    if (changes.length === 0) return;
    try {
      this.database.transaction(() => {
        for (const [part, text] of changes)
          if (text === undefined) this.database.run('DELETE FROM "_data" WHERE part = ?', part);
          else
            this.database.run(
              'INSERT INTO "_data" VALUES (?, ?) ON CONFLICT (part) DO UPDATE SET text = excluded.text',
              part,
              text,
            );
      });
    } catch (error) {
      // A full disk, say: people go on, and it is written when there is room.
      console.error("The data can't be written:", error);
      this.retry ??= setTimeout(() => {
        this.retry = undefined;
        this.commit(true);
      }, RETRY_MS);
      return;
    }
    this.version += 1;
    for (const [part, text] of changes) this.remember(part, text);
  }

  /** Drops what lives in a table now. */
  forget(names: readonly string[]) {
    this.old = {};
    for (const name of names) this.database.run('DELETE FROM "_data" WHERE part = ?', name);
  }

  close() {
    clearInterval(this.searching);
    clearTimeout(this.retry);
    this.commit(true);
    this.isClosed = true;
  }

  private compare(part: string, value: object, changes: [string, string | undefined][]) {
    const text = JSON.stringify(value);
    if (text !== this.written.get(part)) changes.push([part, text]);
    touched.delete(value);
  }

  private remember(part: string, text: string | undefined) {
    const [name, key] = part.split('/', 2) as [string, string?];
    if (text === undefined) this.written.delete(part);
    else this.written.set(part, text);
    if (key === undefined) return;
    const keys = this.keysOf.get(name) ?? new Set();
    this.keysOf.set(name, keys);
    if (text === undefined) keys.delete(part);
    else keys.add(part);
  }

  /** Looks at a few more records each time: what was changed without a word is kept too, a little later. */
  private search() {
    const records = this.areas.flatMap(({ name, byRecord }) =>
      byRecord
        ? recordsOf(this.data[name] as object).map(([key, record]) => [`${name}/${key}`, record] as const)
        : [],
    );
    const end = performance.now() + SEARCH_FOR_MS;
    for (let count = 0; count < records.length && performance.now() < end; count++) {
      this.place = (this.place + 1) % records.length;
      const [part, record] = records[this.place]!;
      if (JSON.stringify(record) === this.written.get(part)) continue;
      touch(record);
      this.save();
    }
  }

  private read(): Stored | undefined {
    const rows = this.database.all<{ part: string; text: string }>(
      'SELECT part, text FROM "_data" ORDER BY rowid',
    );
    if (rows.length === 0) return undefined;
    const stored: Stored = {};
    for (const { part, text } of rows) {
      this.remember(part, text);
      const [name, key] = part.split('/', 2) as [string, string?];
      if (key === undefined) stored[name] = JSON.parse(text);
    }
    for (const { part, text } of rows) {
      const [name, key] = part.split('/', 2) as [string, string?];
      const area = stored[name] as unknown[] | Stored;
      if (key === undefined) continue;
      if (Array.isArray(area)) area.push(JSON.parse(text));
      else area[key] = JSON.parse(text);
    }
    return stored;
  }
}

const recordsOf = (value: object): [key: string, record: object][] =>
  Array.isArray(value) ? value.map((record) => [String(record.id), record]) : Object.entries(value);

const pathOf = (folder: string) => join(folder, 'data.json');

/** Older releases kept everything in one file. */
function readFile(folder: string): Stored | undefined {
  const path = pathOf(folder);
  if (!existsSync(path)) return undefined;
  try {
    return JSON.parse(readFileSync(path, 'utf8'));
  } catch (error) {
    throw new Error(
      `${path} can't be read (${(error as Error).message}). Move it away to start with the demo data.`,
    );
  }
}
/** Renames the old file once it has been taken over. It stays for those who want to go back to an older release. */
export function putFileAside(folder: string) {
  if (existsSync(pathOf(folder))) renameSync(pathOf(folder), `${pathOf(folder)}.old`);
}

/**
 * What was stored, and the seed of every area that isn't there yet. An area is filled when somebody first reads it, so
 * that seeds can use each other.
 */
function filled(stored: Stored, areas: readonly Area[], options: SeedOptions): Data {
  const data = {} as Data;
  for (const { name, seed, upgrade } of areas) {
    const fill = () => {
      Object.defineProperty(data, name, {
        get: () => {
          throw new Error(`The seed of "${name}" needs itself`);
        },
      });
      const old = stored[name];
      const value = old === undefined ? seed(data, options) : (upgrade?.(old, data, options) ?? old);
      Object.defineProperty(data, name, { value, writable: true });
      return value;
    };
    Object.defineProperty(data, name, { get: fill, enumerable: true, configurable: true });
  }
  for (const { name } of areas) void data[name];
  return data;
}

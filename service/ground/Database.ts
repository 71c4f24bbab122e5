import { closeSync, existsSync, openSync } from 'node:fs';
import { join } from 'node:path';
import { DatabaseSync, type DatabaseSyncInstance, type StatementSyncInstance } from '@photostructure/sqlite';
import { isDiskFull } from './disk';

type Parameter = string | number | null;

/** SQLite's code for "somebody else holds the lock". */
const BUSY = 5;

/** A text by which records are sorted as people file them, without its accents: "Ärzte" stands before "Bau". */
const filed = (text: unknown) => String(text).normalize('NFKD').replace(/\p{M}/gu, '');

/**
 * The database file of a data folder. Whoever has it open holds its lock until their process ends, however it ends:
 * no second service can write into the same folder, and a crash leaves no lock behind.
 */
export class Database {
  private readonly connection: DatabaseSyncInstance;
  private readonly statements = new Map<string, StatementSyncInstance>();
  private isInTransaction = false;

  constructor(folder: string) {
    const path = join(folder, 'data.db');
    // Only its owner may read it. To close a file gives up the process's locks on it: never touch one that is there.
    if (!existsSync(path)) closeSync(openSync(path, 'a', 0o600));
    this.connection = new DatabaseSync(path);
    try {
      // A log beside the file: what was written outlives the process, whenever it is killed.
      this.connection.exec(`
        PRAGMA locking_mode = EXCLUSIVE;
        PRAGMA journal_mode = WAL;
        PRAGMA synchronous = NORMAL;
        PRAGMA secure_delete = ON;
        BEGIN EXCLUSIVE;
        COMMIT;
      `);
      // SQLite's own knows no letters but those of English.
      this.connection.function('lowered', { deterministic: true }, (text: unknown) =>
        text === null ? null : String(text).toLowerCase(),
      );
      this.connection.function('filed', { deterministic: true }, filed);
    } catch (error) {
      this.connection.close();
      if (isDiskFull(error)) throw error;
      if ((error as { errcode?: number }).errcode === BUSY)
        throw new Error(
          `Another running service uses the data folder ${folder}. End it first, or give this one its own folder: DATA_DIR=.data2 PORT=3001 npm start`,
        );
      throw new Error(
        `${path} can't be read (${(error as Error).message}). Move it away to start with the demo data.`,
      );
    }
  }

  run(sql: string, ...parameters: Parameter[]) {
    return Number(this.prepared(sql).run(...parameters).changes);
  }

  all<Row>(sql: string, ...parameters: Parameter[]) {
    return this.prepared(sql).all(...parameters) as Row[];
  }

  get<Row>(sql: string, ...parameters: Parameter[]) {
    return this.prepared(sql).get(...parameters) as Row | undefined;
  }

  /** Keeps everything that `work` writes, or nothing when it throws. It can't wait for anything. */
  transaction<Result>(work: () => Result): Result {
    if (this.isInTransaction) return work();
    this.run('BEGIN');
    this.isInTransaction = true;
    try {
      const result = work();
      this.run('COMMIT');
      return result;
    } catch (error) {
      // A full disk has ended it already.
      if (this.connection.isTransaction) this.run('ROLLBACK');
      throw error;
    } finally {
      this.isInTransaction = false;
    }
  }

  close() {
    try {
      // Statements that aren't collected yet would hold the lock beyond the end.
      this.connection.exec(`
        PRAGMA journal_mode = DELETE;
        PRAGMA locking_mode = NORMAL;
        SELECT name FROM sqlite_schema;
      `);
    } catch (error) {
      // The log has no room to become part of the file: it stays beside it, and the next start reads it.
      if (!isDiskFull(error)) throw error;
    } finally {
      this.connection.close();
    }
  }

  private prepared(sql: string) {
    let statement = this.statements.get(sql);
    if (!statement) {
      statement = this.connection.prepare(sql);
      this.statements.set(sql, statement);
    }
    return statement;
  }
}

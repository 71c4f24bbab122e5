import { fromAbsolute } from '@internationalized/date';
import type { Data, SeedOptions } from './area';
import { clockChanges } from './clocks';
import type { Database } from './Database';

export interface Row {
  id: number;
}
type Field<R> = keyof R & string;
type Value = string | number | boolean | null | undefined;
type Range<V> = { from?: V; to?: V; above?: V; below?: V; not?: V; has?: string };

/**
 * Which records: `{ account_id: 7 }`, one of several values `{ status: ['new', 'done'] }`, or a range
 * `{ created_at: { from, below } }`, or a part of a text, in capitals or not: `{ name: { has: 'berg' } }`. Nothing (`undefined`, `null`) finds the records that lack the field.
 */
export type Where<R> = {
  [F in keyof R as R[F] extends Value ? F : never]?: R[F] | readonly R[F][] | Range<R[F]>;
};

export interface Selection<R> {
  /** Words that all appear in the fields named by `search`, in any order, in capitals or not. */
  search?: string;
  /** Besides, at least one of these must fit. */
  any?: readonly Where<R>[];
  /** The field to sort by, downwards with a minus: `-id` is the newest first. Else the oldest first. */
  order?: Field<R> | `-${Field<R>}`;
  /** The most records to return, and how many to skip before them. */
  limit?: number;
  offset?: number;
}

// biome-ignore lint/suspicious/noExplicitAny: the form of another release
type Old = Record<string, any>;

export interface TableDefinition<R extends Row> {
  /**
   * The fields by which records are looked up: each gets an index. Several fields together serve a question about the
   * first ones in the order of the last: `['account_id', 'made_at']`. It may change at any time.
   */
  by?: readonly (Field<R> | readonly Field<R>[])[];
  /**
   * The fields in which a selection's `search` looks. It may change at any time. One that has an index of its own too is
   * searched for a part (`has`) by its values, which are far fewer than the records: names among a million calls.
   */
  search?: readonly Field<R>[];
  /** The records that an older release kept in memory: `old` is all that it kept there, by area. */
  takeOver?(old: Old): Iterable<R> | undefined;
  /** What a new table starts with, where nothing is taken over. */
  seed?(data: Data, options: SeedOptions, old: Old): Iterable<R>;
  /** For each change of the records' form what brings an older record into the next one. Only ever add to its end. */
  // biome-ignore lint/suspicious/noExplicitAny: the form of another release
  upgrades?: readonly ((old: any) => any)[];
}

interface Totals<R, B, S, M> {
  by: readonly B[];
  sum?: readonly S[];
  most?: readonly M[];
  days?: { of: Field<R>; zone: string };
}

interface Found {
  /** The values as JSON. */
  values: string;
  count: number;
}

/** How many records are read at once where there are many. */
const AT_ONCE = 500;

/** The most words of a search that count: the database can't take a thousand conditions. Fifty find a pasted page. */
const MOST_WORDS = 50;
/** The database takes some thirty thousand values one by one: more of them, all hosts say, go as one text. */
const MOST_MARKS = 1000;
/** A field with more values than this is read record by record. */
const MOST_VALUES = 100_000;
/** Up to this number of matches, a value counts as rare: its records are looked up one by one. */
const FEW = 20_000;

const SIGNS = { from: '>=', to: '<=', above: '>', below: '<', not: 'IS NOT' } as const;

/** A field's name becomes a part of the query: nothing but a name gets there. */
function column(field: string) {
  if (!/^\w+$/.test(field)) throw new Error(`"${field}" is no field`);
  return field === 'id' ? 'id' : `record ->> '$.${field}'`;
}
/** Texts as people file them; SQLite itself does that for those that have English letters alone, which is far quicker. */
const inWords = (text: string) =>
  `CASE WHEN ${text} GLOB '*[^ -~]*' THEN filed(${text}) ELSE ${text} END COLLATE NOCASE`;
const bound = (value: Value) => (typeof value === 'boolean' ? Number(value) : (value ?? null));

/**
 * Records that grow without end, in the database: each has a number as its `id`, and is plain JSON. What is found is
 * a copy: change it, and `put` it back.
 */
export class Table<R extends Row> {
  private readonly database: Database;
  private readonly name: string;
  private readonly searched: readonly Field<R>[];
  /** In these fields an index stands ready in their own order. */
  private readonly inOrder: ReadonlySet<string>;
  /** Each value of these fields is found in an index, without its records. */
  private readonly listed: ReadonlySet<string>;
  /** Count and page of a list ask for the same one after another. */
  private lastFound: { field: string; part: string; found: Found | undefined } | undefined;

  constructor(database: Database, name: string, { search = [], by = [] }: TableDefinition<R>) {
    column(name);
    this.database = database;
    this.name = `"${name}"`;
    this.searched = search;
    this.listed = new Set(search.filter((field) => by.includes(field)));
    this.inOrder = new Set(by.flatMap((fields) => (typeof fields === 'string' ? [] : fields.slice(-1))));
  }

  get(id: number): R | undefined {
    const row = this.database.get<{ record: string }>(`SELECT record FROM ${this.name} WHERE id = ?`, id);
    return row && JSON.parse(row.record);
  }

  /** Keeps a new record, or the new state of one. It is on the disk when this returns. */
  put(record: R): R {
    this.lastFound = undefined;
    const words = this.searched.map((field) => String(record[field] ?? '').toLowerCase()).join('\n');
    this.database.run(
      `INSERT INTO ${this.name} (id, words, record) VALUES (?, ?, ?)
       ON CONFLICT (id) DO UPDATE SET words = excluded.words, record = excluded.record`,
      record.id,
      words,
      JSON.stringify(record),
    );
    return record;
  }

  /** Changes some fields of one record. */
  change(id: number, fields: Partial<R>): R | undefined {
    const record = this.get(id);
    return record && this.put({ ...record, ...fields });
  }

  /** The records of one kind: `find({ room_id }, { order: '-id', limit: 25 })` gives the 25 newest of a room. */
  find(where: Where<R> = {}, selection: Selection<R> = {}): R[] {
    const { sql, values } = this.question(where, selection);
    return this.database.all<{ record: string }>(sql, ...values).map(({ record }) => JSON.parse(record));
  }

  /**
   * The same one after another, however many there are: only their ids are held, and others may read and write in
   * between.
   */
  *each(where: Where<R> = {}, selection: Selection<R> = {}): Iterable<R> {
    const { sql, values } = this.question(where, selection, 'id');
    // One text of numbers takes a tenth of what as many rows would.
    const { ids } = this.database.get<{ ids: string }>(
      `SELECT json_group_array(id) AS ids FROM (${sql})`,
      ...values,
    )!;
    const wanted: number[] = JSON.parse(ids);
    for (let place = 0; place < wanted.length; place += AT_ONCE) {
      const some = wanted.slice(place, place + AT_ONCE);
      const marks = some.map(() => '?');
      const records = new Map(
        this.database
          .all<{ id: number; record: string }>(
            `SELECT id, record FROM ${this.name} WHERE id IN (${marks})`,
            ...some,
          )
          .map(({ id, record }) => [id, record]),
      );
      for (const id of some) {
        const record = records.get(id);
        if (record) yield JSON.parse(record);
      }
    }
  }

  private question(where: Where<R>, selection: Selection<R>, wanted = 'record') {
    const { order = 'id', limit = -1, offset = 0 } = selection;
    const { condition, values } = this.condition(where, selection, true);
    const field = order.replace('-', '');
    const direction = order.startsWith('-') ? 'DESC' : 'ASC';
    const key = this.inOrder.has(field) ? column(field) : inWords(column(field));
    const sorting = field === 'id' ? '' : `${key} ${direction}, `;
    const sql = `SELECT ${wanted} FROM ${this.name} WHERE ${condition} ORDER BY ${sorting}id ${direction} LIMIT ? OFFSET ?`;
    return { sql, values: [...values, limit, offset] };
  }

  /** The newest of them. */
  last(where: Where<R> = {}): R | undefined {
    return this.find(where, { order: '-id' as const, limit: 1 })[0];
  }

  count(where: Where<R> = {}, selection: Pick<Selection<R>, 'search' | 'any'> = {}): number {
    const { condition, values } = this.condition(where, selection);
    return this.database.get<{ count: number }>(
      `SELECT count(*) AS count FROM ${this.name} WHERE ${condition}`,
      ...values,
    )!.count;
  }

  /** What a field comes to, for each value of another one: `sums('size', 'account_id')` is the room that each takes. */
  sums(field: Field<R>, by: Field<R>, where: Where<R> = {}): Map<Value, number> {
    const { condition, values } = this.condition(where);
    const rows = this.database.all<{ value: string | number | null; sum: number | null }>(
      `SELECT ${column(by)} AS value, sum(${column(field)}) AS sum FROM ${this.name} WHERE ${condition} GROUP BY 1`,
      ...values,
    );
    return new Map(rows.map(({ value, sum }) => [value, sum ?? 0]));
  }

  /**
   * Sums of several fields in one go, and the highest values of others, for each combination of what they are grouped
   * by: `totals({ by: ['status'], sum: ['minutes'], most: ['people'] })`. With `days` also for each `day` of a moment, as the
   * clocks of a time zone show it: `{ days: { of: 'made_at', zone: 'Asia/Tokyo' }, … }`.
   */
  totals<B extends Field<R>, S extends Field<R> = never, M extends Field<R> = never>(
    { by, sum = [], most = [], days }: Totals<R, B, S, M>,
    where: Where<R> = {},
  ): (Pick<R, B> & Record<S | M, number> & { count: number })[] {
    const { condition, values } = this.condition(where);
    const parts = [
      ...(days ? [`${this.dayOf(days.of, days.zone)} AS day`] : []),
      ...by.map((field) => `${column(field)} AS "${field}"`),
      ...sum.map((field) => `coalesce(sum(${column(field)}), 0) AS "${field}"`),
      ...most.map((field) => `coalesce(max(${column(field)}), 0) AS "${field}"`),
    ];
    const groups = (days ? ['day', ...by] : by).map((_, place) => place + 1);
    return this.database.all(
      `SELECT ${parts}, count(*) AS count FROM ${this.name} WHERE ${condition} GROUP BY ${groups} ORDER BY ${groups}`,
      ...values,
    );
  }

  private dayOf(field: Field<R>, zone: string): string {
    const name = column(field);
    const [first, last] = ['min', 'max'].map((end) => {
      const found = this.database.get<{ time: string | null }>(
        `SELECT ${end}(${name}) AS time FROM ${this.name}`,
      );
      return found?.time ? Date.parse(found.time) : Date.now();
    }) as [number, number];
    const ahead = (ms: number) => `'${ms < 0 ? '' : '+'}${ms / 1000} seconds'`;
    const changes = clockChanges(zone, first, last);
    const until = changes.map(
      ({ at, from }) => `WHEN ${name} < '${new Date(at).toISOString()}' THEN ${ahead(from)}`,
    );
    const since = ahead(changes.at(-1)?.to ?? fromAbsolute(last, zone).offset);
    return `date(${name}, ${until.length ? `CASE ${until.join(' ')} ELSE ${since} END` : since})`;
  }

  /** Says how many there were. */
  remove(where: Where<R>): number {
    this.lastFound = undefined;
    const { condition, values } = this.condition(where);
    return this.database.run(`DELETE FROM ${this.name} WHERE ${condition}`, ...values);
  }

  /** The values of a field that contain a part, and how many records have one; nothing where that isn't known quickly. */
  private valuesWith(field: string, wanted: string): Found | undefined {
    if (!this.listed.has(field)) return undefined;
    const part = wanted.toLowerCase();
    if (this.lastFound?.field === field && this.lastFound.part === part) return this.lastFound.found;
    const name = column(field);
    // From each value straight to the next one: the index holds them in order.
    const all = this.database.all<{ value: unknown }>(
      `WITH RECURSIVE held (value) AS (
         SELECT min(${name}) FROM ${this.name}
         UNION ALL
         SELECT (SELECT ${name} FROM ${this.name} WHERE ${name} > held.value ORDER BY ${name} LIMIT 1)
         FROM held WHERE held.value IS NOT NULL
       ) SELECT value FROM held WHERE value IS NOT NULL LIMIT ?`,
      MOST_VALUES + 1,
    );
    let found: Found | undefined;
    if (all.length <= MOST_VALUES) {
      const values = JSON.stringify(
        all.map(({ value }) => value).filter((value) => String(value).toLowerCase().includes(part)),
      );
      const { count } = this.database.get<{ count: number }>(
        `SELECT count(*) AS count FROM ${this.name} WHERE ${name} IN (SELECT value FROM json_each(?))`,
        values,
      )!;
      found = { values, count };
    }
    this.lastFound = { field, part, found };
    queueMicrotask(() => {
      this.lastFound = undefined;
    });
    return found;
  }

  private condition(
    where: Where<R>,
    { search = '', any }: Pick<Selection<R>, 'search' | 'any'> = {},
    isSorted = false,
  ) {
    const values: (string | number | null)[] = [];
    const entries = Object.entries(where);
    const found = new Map(
      entries.flatMap(([field, wanted]) => {
        const part = (wanted as Range<Value> | null)?.has;
        const held = typeof part === 'string' ? this.valuesWith(field, part) : undefined;
        return held ? [[field, held] as const] : [];
      }),
    );
    // SQLite can't know that a name is rare: a plus keeps it from the indexes of all other fields.
    const rare = [...found].find(([, { count }]) => count <= FEW)?.[0];
    const isAlone = entries.length === 1 && !search && !any && !isSorted;
    const placeOf = (field: string) => {
      const isLookedUp = rare === undefined ? isAlone || !found.has(field) : field === rare;
      return isLookedUp || field === 'id' ? column(field) : `+(${column(field)})`;
    };
    const parts = entries.flatMap(([field, wanted]) => {
      const name = placeOf(field);
      if (Array.isArray(wanted)) {
        const held = wanted.map(bound);
        values.push(...(held.length > MOST_MARKS ? [JSON.stringify(held)] : held));
        const marks = held.length > MOST_MARKS ? 'SELECT value FROM json_each(?)' : held.map(() => '?');
        return `${name} IN (${marks})`;
      }
      if (wanted === null || typeof wanted !== 'object') {
        if (wanted === undefined || wanted === null) return `${name} IS NULL`;
        values.push(bound(wanted as Value));
        return `${name} = ?`;
      }
      return Object.entries(wanted as Range<Value>).map(([sign, value]) => {
        const held = sign === 'has' && found.get(field);
        if (held) {
          values.push(held.values);
          return `${name} IN (SELECT value FROM json_each(?))`;
        }
        if (sign === 'has') {
          const part = String(value).toLowerCase();
          // What `search` looks through is ready to be read: few records are left to look at closely.
          const isReady = this.searched.some((searched) => searched === field);
          values.push(...(isReady ? [part, part] : [part]));
          return `${isReady ? 'instr(words, ?) AND ' : ''}instr(lowered(${name}), ?)`;
        }
        values.push(bound(value));
        return `${name} ${SIGNS[sign as keyof typeof SIGNS]} ?`;
      });
    });
    const words = new Set(search.toLowerCase().split(/\s+/).filter(Boolean));
    for (const word of [...words].slice(0, MOST_WORDS)) {
      parts.push('instr(words, ?)');
      values.push(word);
    }
    if (any) {
      const ways = any.map((way) => this.condition(way));
      parts.push(`(${ways.map(({ condition }) => `(${condition})`).join(' OR ') || 'false'})`);
      values.push(...ways.flatMap((way) => way.values));
    }
    return { condition: parts.join(' AND ') || 'true', values };
  }
}

/** Opens a table: makes, fills or upgrades it, and gives it today's indexes. */
export function openTable<R extends Row>(
  database: Database,
  name: string,
  definition: TableDefinition<R>,
  seed: () => Iterable<R>,
): Table<R> {
  const { by = [], search = [], upgrades = [] } = definition;
  const table = new Table<R>(database, name, definition);
  const form = search.join();
  database.transaction(() => {
    database.run(
      'CREATE TABLE IF NOT EXISTS "_tables" (name TEXT PRIMARY KEY, version INTEGER NOT NULL, search TEXT NOT NULL)',
    );
    const held = database.get<{ version: number; search: string }>(
      'SELECT version, search FROM "_tables" WHERE name = ?',
      name,
    );
    if (!held) {
      database.run(
        `CREATE TABLE "${name}" (id INTEGER PRIMARY KEY, words TEXT NOT NULL, record TEXT NOT NULL)`,
      );
      for (const record of seed()) table.put(record);
    } else if (held.version < upgrades.length || held.search !== form) {
      const steps = upgrades.slice(held.version);
      for (const { id } of database.all<Row>(`SELECT id FROM "${name}"`))
        table.put(steps.reduce((record, step) => step(record), table.get(id)!));
    }
    database.run('REPLACE INTO "_tables" VALUES (?, ?, ?)', name, upgrades.length, form);

    const wanted = new Map(
      by.map((fields) => [
        `${name} by ${fields}`,
        [fields]
          .flat()
          .map((field) => column(field))
          .join(),
      ]),
    );
    const indexes = database.all<{ name: string }>(
      "SELECT name FROM sqlite_schema WHERE type = 'index' AND tbl_name = ? AND sql IS NOT NULL",
      name,
    );
    for (const index of indexes) if (!wanted.has(index.name)) database.run(`DROP INDEX "${index.name}"`);
    for (const [index, field] of wanted)
      database.run(`CREATE INDEX IF NOT EXISTS "${index}" ON "${name}" (${field})`);
  });
  return table;
}

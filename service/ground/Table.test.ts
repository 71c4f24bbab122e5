/*
 * Tries tables on a real database, in a new temporary folder for each test. `open` makes the table
 * from `calls` the first time and finds it there afterwards, which is how tests reopen it in
 * another form. `database` is shared with the hooks: a test that closes it has to put an open one
 * in its place, for the next `open` and for `afterEach`.
 */
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdtempSync, rmSync, statSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { Database } from './Database';
import { Numbers } from './Numbers';
import { openTable, type TableDefinition } from './Table';

interface Call {
  id: number;
  account_id: number | null;
  title: string;
  begun_at?: string;
  is_missed?: boolean;
}
/**
 * Out of order by id, so that sorting shows. Between them they have a missing account, missing
 * fields, capitals, umlauts, quotes and a percent sign.
 */
const calls: Call[] = [
  { id: 3, account_id: 7, title: 'Über den Herbst', begun_at: '2027-01-03' },
  { id: 1, account_id: 7, title: 'budget', begun_at: '2027-01-01', is_missed: true },
  { id: 2, account_id: 8, title: 'Budget 100%', begun_at: '2027-01-02' },
  { id: 4, account_id: null, title: 'Ä "quoted" one' },
];
const definition: TableDefinition<Call> = { by: ['account_id'], search: ['title'], seed: () => calls };

let folder: string;
let database: Database;
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'velmora-'));
  database = new Database(folder);
});
afterEach(() => {
  database.close();
  rmSync(folder, { recursive: true });
});
/**
 * `more` replaces whole settings: `open({ by })` still searches the titles.
 */
const open = (more: Partial<TableDefinition<Call>> = {}) =>
  openTable(database, 'calls', { ...definition, ...more }, () => calls);
const ids = (found: Call[]) => found.map(({ id }) => id);

test('finds records by key, value, range and words, in any order, and counts them', () => {
  const table = open();
  expect(table.get(3)).toEqual(calls[0]);
  expect(table.get(9)).toBeUndefined();
  expect(ids(table.find())).toEqual([1, 2, 3, 4]);
  // What `find` is given, and the ids it should return in that order. The 40,000 accounts are more
  // than go into a query one by one, so they travel as one JSON text; of the 2000 words only the
  // first 50 are looked for. `not: 7` also finds record 4, which has no account, and `0%` is taken
  // literally, not as a pattern.
  const found: [Parameters<typeof table.find>, number[]][] = [
    [
      [{ account_id: 7 }, { order: '-id' }],
      [3, 1],
    ],
    [[{ account_id: 7, id: { below: 3 } }], [1]],
    [[{ account_id: [7, 8], is_missed: undefined }], [2, 3]],
    [[{ account_id: [] }], []],
    [[{ account_id: Array.from({ length: 40_000 }, (_, id) => id) }], [1, 2, 3]],
    [[{ account_id: null }], [4]],
    [[{ account_id: { not: 7 } }], [2, 4]],
    [[{ is_missed: true }], [1]],
    [[{ begun_at: { from: '2027-01-02', below: '2027-01-03' } }], [2]],
    [
      [{}, { search: ' BUDGET ' }],
      [1, 2],
    ],
    [[{}, { search: 'über' }], [3]],
    [[{}, { search: Array.from({ length: 2000 }, (_, word) => `word${word}`).join(' ') }], []],
    [[{}, { search: '0%' }], [2]],
    [
      [{}, { order: 'title', limit: 3 }],
      [4, 1, 2],
    ],
    [[{}, { order: '-begun_at', limit: 1 }], [3]],
  ];
  // The question stands on both sides, so that a failure shows which one it was.
  for (const [question, answer] of found)
    expect([question, ids(table.find(...question))]).toEqual([question, answer]);
  expect([table.count(), table.count({ account_id: 7 }), table.count({}, { search: 'budget' })]).toEqual([
    4, 2, 2,
  ]);
  // A field's name becomes part of the SQL, so one that is more than letters, digits and
  // underscores throws before a query is run.
  expect(() => table.find({ "id' OR '1": 1 } as object)).toThrow('no field');
});

test.each([['account_id'], ['title', 'account_id']] as const)(
  'finds parts of a text with indexes on %s',
  (...by) => {
    // With an index on `title`, a part is looked for among the values in that index; without one,
    // in each record's text. The answers must be the same both ways.
    const table = open({ by });
    const found: [Parameters<typeof table.find>, number[]][] = [
      [[{ title: { has: 'BUDG' } }], [1, 2]],
      [[{ title: { has: 'budget' }, account_id: 7 }, { order: '-begun_at' }], [1]],
      [[{ title: { has: 'Über' }, begun_at: { from: '2027-01-02' } }], [3]],
      [
        [
          { title: { has: 'e' }, id: { above: 1 } },
          { order: '-title', limit: 2 },
        ],
        [3, 2],
      ],
      [[{ title: { has: '"q' } }], [4]],
      [[{ title: { has: 'x' } }], []],
    ];
    for (const [[where, selection], answer] of found) {
      expect([where, ids(table.find(where, selection))]).toEqual([where, answer]);
      // `count` knows no limit, so it is compared only where `find` had none.
      if (!selection?.limit) expect([where, table.count(where)]).toEqual([where, answer.length]);
    }
    table.put({ id: 9, account_id: 7, title: 'Next budget' });
    expect(table.count({ title: { has: 'budget' } })).toBe(3);
    table.remove({ id: [1, 9] });
    expect(table.count({ title: { has: 'budget' } })).toBe(1);
  },
);

test('keeps changes, all of a transaction or none', () => {
  const table = open();
  // `change` goes through `put`, which writes the searched words anew: the new title is found at
  // once.
  table.change(1, { title: 'Budget, new' });
  expect(ids(table.find({}, { search: 'new' }))).toEqual([1]);
  expect(() =>
    database.transaction(() => {
      table.remove({ account_id: 7 });
      throw new Error('half way');
    }),
  ).toThrow('half way');
  // Records 1 and 3 were already removed when the error came, and are back.
  expect(table.count()).toBe(4);
  expect(table.remove({ account_id: 7 })).toBe(2);
  expect(ids(table.find())).toEqual([2, 4]);
});

test('brings an older table into the form of today, once', () => {
  open().put({ id: 5, account_id: 9, title: 'mine' });
  const shout = (old: Call) => ({ ...old, title: `${old.title}!` });
  const later = { by: ['begun_at'], upgrades: [shout] } as const;
  // The first round upgrades from version 0 to 1, the second finds version 1 and leaves the
  // records alone: a second run would give `mine!!`.
  for (const _ of [1, 2]) expect(open(later).get(5)?.title).toBe('mine!');
  // No upgrade is due here, but another `search` makes `openTable` write the words of each record
  // again; otherwise the dates wouldn't be found.
  expect(ids(open({ ...later, search: ['begun_at'] }).find({}, { search: '01-02' }))).toEqual([2]);
});

test('lets one service at a time into a folder, and nobody else read it', () => {
  expect(() => new Database(folder)).toThrow(folder);
  // The mask keeps the rights of group and others: 0o600 gives 0, 0o644 would give 0o044.
  expect(statSync(join(folder, 'data.db')).mode & 0o077).toBe(0);
  database.close();
  database = new Database(folder);
});

test('loses nothing that was kept, and gives no number twice, when it is killed', async () => {
  open();
  database.close();
  // Each id is printed only after `put` has returned, so whatever was printed must have been kept.
  const script = `
    import { Database } from './service/ground/Database';
    import { Numbers } from './service/ground/Numbers';
    import { openTable } from './service/ground/Table';
    const database = new Database(${JSON.stringify(folder)});
    const numbers = new Numbers(database, 1000);
    const table = openTable(database, 'calls', { by: ['account_id'], search: ['title'] }, () => []);
    setInterval(() => console.log(table.put({ id: numbers.next(), account_id: 1, title: 'late' }).id));`;
  const child = spawn(process.execPath, ['--import', 'tsx', '--input-type=module', '-e', script]);
  let said = '';
  child.stdout.on('data', (text) => {
    said += text;
    if (said.length > 200) child.kill('SIGKILL');
  });
  // `close` comes after the process has ended and its output has been read to the end, so `said`
  // is complete.
  await once(child, 'close');
  database = new Database(folder);
  const last = Number(said.trim().split('\n').at(-1));
  expect(open().get(last)?.title).toBe('late');
  expect(last).toBeGreaterThan(1000);
  // Compared with the highest id in the table, not the last one printed: the kill may have come
  // between `put` and the printing.
  expect(new Numbers(database, 1000).next()).toBeGreaterThan(Math.max(...ids(open().find())));
});

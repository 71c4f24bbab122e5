/*
 * Runs administration, administeredCompany, answerRows and selectionOf behind small routes of a
 * test service. One area seeds four charges and registers the routes. The first test compares what
 * different people get from administration; the second puts the same queries to the rows in memory
 * and to the database's table, and expects equal ids and totals from both. One service, started
 * before the tests, serves them all, and none of them changes the charges.
 */
import type { FastifyRequest } from 'fastify';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { pagedTable } from '../../../ground/paged';
import { startTestService, Visitor } from '../../../testing';
import { administeredCompany, administration } from './administration';
import { answerRows, type Columns, selectionOf } from './lists';

interface Charge {
  id: number;
  organization_id: number;
  name: string | null;
  email: string;
  made_at: string;
}
declare module '../../../ground/area' {
  interface Tables {
    test_charges: Charge;
  }
}

/**
 * The times lie on the edges of days: rows 1 and 2 are one second apart around a midnight in UTC,
 * and so are rows 3 and 4. The mixed case, the missing name and the "%_" each serve a query below.
 */
const charges: Charge[] = [
  { id: 1, organization_id: 1, name: 'Host 9', email: 'BERG@a.example', made_at: '2027-01-30T23:59:59.000Z' },
  { id: 2, organization_id: 1, name: 'Host 10', email: 'b@a.example', made_at: '2027-01-31T00:00:00.000Z' },
  { id: 3, organization_id: 2, name: null, email: 'c@berg.example', made_at: '2027-02-01T23:59:59.000Z' },
  { id: 4, organization_id: 2, name: '50%_off', email: 'd@a.example', made_at: '2027-02-02T00:00:00.000Z' },
];
const columns: Columns<Charge> = { id: 'id', name: 'name', 'people[email]': 'email', made_at: 'made_at' };

let service: Awaited<ReturnType<typeof startTestService>>;
beforeAll(async () => {
  service = await startTestService({
    areas: [
      {
        tables: { test_charges: { seed: () => charges } },
        start(own) {
          // An undefined company means that the question is about all of them, which 'all' makes
          // visible in the answer.
          const scope = (request: FastifyRequest) => administration(own, request).company?.id ?? 'all';
          own.http.get('/test/scope', (request) => ({ scope: scope(request) }));
          own.http.post('/test/scope', (request) => ({ scope: scope(request) }));
          own.http.get('/test/company', (request) => administeredCompany(own, request));
          own.http.get('/test/rows', (request, reply) => answerRows(request, reply, charges, columns));
          own.http.get('/test/table', (request, reply) => {
            const { conditions, order } = selectionOf(request, columns);
            return pagedTable(request, reply, own.tables.test_charges, conditions, order && { order });
          });
        },
      },
    ],
  });
});
afterAll(() => service.close());

const signedIn = (email: string) => Visitor.open(service, email);

test('administrators reach their own company, the reseller’s all of them, and nobody else any', async () => {
  const asked = async (email: string) => {
    const visitor = email ? await signedIn(email) : await Visitor.open(service);
    const answers = [
      await visitor.get('/test/scope'),
      await visitor.get('/test/scope?company=1'),
      await visitor.get('/test/scope?organization_id=2'),
      await visitor.post('/test/scope', { organization_id: 2 }),
      // a second name in the address can't stand in for the one that counts
      await visitor.get('/test/scope?company=1&organization_id=2'),
      await visitor.get('/test/scope?organization_id[]=1&organization_id[]=2'),
      await visitor.get('/test/scope?company=999'),
    ];
    return answers.map(({ status, body }) => (status === 200 ? body.scope : status));
  };
  // The fifth answer is 403 because organization_id counts before company, so company=1 beside it
  // doesn't help.
  expect(await asked('marta@northlight.example')).toEqual([1, 1, 403, 403, 403, 403, 403]);
  expect(await asked('priya@velmora.example')).toEqual(['all', 1, 2, 2, 2, 404, 404]);
  expect(await asked('hanna@northlight.example')).toEqual(Array(7).fill(403));
  expect(await asked('')).toEqual(Array(7).fill(401));
  // Without a name administration gives the reseller no company, so administeredCompany falls back
  // to the account's own.
  const own = await (await signedIn('priya@velmora.example')).get('/test/company');
  expect(own.body.name).toBe('Velmora');
});

test.each(['/test/rows', '/test/table'])(
  '%s finds, sorts and pages as the console’s tables ask',
  async (path) => {
    // Neither route calls administration, so a visitor who hasn't signed in will do.
    const visitor = await Visitor.open(service);
    const ids = async (query: string) => {
      const { body, headers } = await visitor.get(`${path}?${query}`);
      return [body.map(({ id }: Charge) => id), headers.get('total')];
    };
    const days = (from: string, to: string) =>
      `made_at[start_range]=${encodeURIComponent(from)}&made_at[end_range]=${encodeURIComponent(to)}`;
    expect(await ids('people[email]=berg')).toEqual([[1, 3], '2']);
    // This asks for the text "%_" as it stands. Read as wildcards, it would find other names too.
    expect(await ids('name=%25_')).toEqual([[4], '1']);
    expect(await ids('name=&made_at=&unknown=7')).toEqual([[1, 2, 3, 4], '4']);
    // No time_zone is given, so the days are those of UTC: from January 31, 00:00 to just before
    // February 2, 00:00. Row 1 is a second too early, and row 4 lies on the upper bound, which is
    // excluded.
    expect(await ids(days('January 31, 2027 EST', 'February 1, 2027 EST'))).toEqual([[2, 3], '2']);
    // where it is the last of January already
    const inSydney = `${days('January 31, 2027 GMT+11', 'January 31, 2027 GMT+11')}&time_zone=Australia/Sydney`;
    // Sydney is eleven hours ahead, so its January 31 runs from 13:00 UTC on the 30th to 13:00 UTC
    // on the 31st.
    expect(await ids(inSydney)).toEqual([[1, 2], '2']);
    // A start that is no day leaves that side open, while the end still counts and excludes row 4.
    expect(await ids(`${days('no day', 'February 1, 2027 GMT+2')}&people[email]=berg`)).toEqual([
      [1, 3],
      '2',
    ]);
    // Downwards by email the ids are 4, 3, 1, 2, so the second page of two holds 1 and 2. An order
    // by character codes would put "BERG" before "b" and give 2, 1.
    expect(await ids('sorted[0][id]=people[email]&sorted[0][desc]=true&per_page=2&page=2')).toEqual([
      [1, 2],
      '4',
    ]);
  },
);

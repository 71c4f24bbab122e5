/*
 * Starts a test service, fills its table of calls and then times the reports through a signed-in
 * visitor, as a client would ask for them. After that it exports the whole list to CSV and watches
 * the export from the same process, looking at its memory and at how long other work is held up.
 * The calls must all be in place before the first query.
 */
import { statSync } from 'node:fs';
import { startTestService, Visitor } from '../service/testing';
import { pause } from './bench';

/** Measures the console's reports with a million calls: `npm run bench:reports`. */
const CALLS = Number(process.argv[2] ?? 1_000_000);
const YEAR_MS = 365 * 24 * 3600_000;
const AT_ONCE = 20_000;
const megabytes = (bytes: number) => `${Math.round(bytes / 1e6)} MB`;

const service = await startTestService();
try {
  const { tables, transaction } = service;
  const [like] = tables.calls.find({ organization_id: 1 }, { limit: 1 });
  const begun = Date.now() - YEAR_MS;
  for (let first = 0; first < CALLS; first += AT_ONCE) {
    // One transaction for 20,000 calls spares a commit for each: a million calls take 50.
    transaction(() => {
      for (let n = first; n < first + AT_ONCE; n++) {
        // Spreads the calls evenly over the past year: with a million of them one starts about
        // every 31.5 seconds.
        const start = new Date(begun + (n * YEAR_MS) / CALLS);
        // Four calls in a row share a meeting and two share a usage id, while the organization
        // changes with each call. Meeting 30000007, which a query below asks for, thus holds the
        // calls with n from 28 to 31.
        tables.calls.put({
          ...like!,
          id: 20_000_000 + n,
          organization_id: 1 + (n % 3),
          conference_call_id: 30_000_000 + Math.floor(n / 4),
          minute_usage_id: 40_000_000 + Math.floor(n / 2),
          participant_id: 50_000_000 + n,
          name_of_attendee: `Guest ${n % 999}`,
          start_time: start.toISOString(),
          end_time: new Date(start.getTime() + 1800_000).toISOString(),
          month: start.toISOString().slice(0, 7),
        });
      }
    });
  }
  const priya = await Visitor.open(service, 'priya@velmora.example');
  const days = (ago: number) => encodeURIComponent(`${new Date(Date.now() - ago * 864e5).toUTCString()}`);
  const month = `end_time[start_range]=${days(29)}&end_time[end_range]=${days(0)}`;
  const newest = 'sorted[0][id]=start_time&sorted[0][desc]=true';
  for (const [name, query] of Object.entries({
    'all, newest first': newest,
    'a month of a company': `company=1&${month}&${newest}`,
    'one meeting': `conference_call_id=30000007&${newest}`,
    'a name in a month': `people_participants[name]=guest 77&${month}&${newest}`,
    'a name in all of them': `people_participants[name]=guest 77&${newest}`,
  })) {
    const before = performance.now();
    const { headers } = await priya.get(`/cdr_summaries?${query}`);
    console.log(`${name}: ${Math.round(performance.now() - before)} ms, ${headers.get('total')} calls`);
  }

  // Node has this function only when started with --expose-gc; without it the reading below
  // includes garbage left from the filling.
  global.gc?.();
  const before = process.memoryUsage().rss;
  const exporting = performance.now();
  const { body: made } = await priya.post(`/cdr_summaries/export_csv?${newest}`, { file_name: 'All' });
  // Each look comes after a pause of 20 ms, so a gap of 300 ms means that something held the event
  // loop for about 280. The pause itself is part of the figure.
  let [most, longest, last] = [before, 0, performance.now()];
  while (tables.csvExports.get(made.id)?.status === 'pending') {
    await pause(20);
    most = Math.max(most, process.memoryUsage().rss);
    longest = Math.max(longest, performance.now() - last);
    last = performance.now();
  }
  const { status, storage_key } = tables.csvExports.get(made.id)!;
  console.log(
    `export ${status}: ${Math.round((performance.now() - exporting) / 1000)} s, ${megabytes(statSync(service.files.path(storage_key)).size)}, memory ${megabytes(before)} to ${megabytes(most)}, others wait ${Math.round(longest)} ms at most`,
  );
} finally {
  await service.close();
}

/*
 * Checks the usage reports, the charges and the ledger against each other and against what
 * different people may read. Most tests share one service with its demo data, started once before
 * them; they run in order, and what one puts into the tables stays for the next unless it is
 * removed. The test about a restart has a service of its own, since it stops it. Expected sums are
 * mostly computed from the tables and compared with what the routes answer to visitors who are
 * logged in as hosts, company administrators or the reseller.
 */
import { readFileSync } from 'node:fs';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startTestService, Visitor } from '../../../testing';
import { openRoom } from '../../calls/breakout/openRoom';
import { endMeeting } from '../../calls/meetings/attendance';
import { newParticipant } from '../../calls/meetings/Participant';
import type { Call, Charge } from './Usage';
import { markBilled, unbilledCharges, usageBills } from './usageBills';

/**
 * Shared by nearly all tests, so a row that would upset the sums of a later one has to be removed
 * again.
 */
let service: Awaited<ReturnType<typeof startTestService>>;
beforeAll(async () => {
  service = await startTestService();
});
afterAll(() => service.close());

const administrator = (email: string) => Visitor.open(service, email);
/**
 * Fields that are missing or null count as 0, so rows of different kinds can be added with it.
 */
const sum = (rows: readonly object[], field: string) =>
  rows.reduce((total, row) => total + Number((row as Record<string, unknown>)[field] ?? 0), 0);

/** Costs have a tenth of the smallest unit; sums of such fractions have some dust behind it. */
const tenths = (cost: number | null | undefined) => Math.round((cost ?? 0) * 10);

test('the demo’s year adds up: calls to charges, charges to meetings and invoices, to the last cent', () => {
  const { calls, charges, meetingSummaries } = service.tables;
  const all = charges.find();
  // The comparisons below would also hold for an empty table, so there have to be charges first.
  expect(all.length).toBeGreaterThan(500);
  for (const [field, part] of [
    ['minutes', 'duration_in_minutes'],
    ['chargeable_minutes', 'chargeable_minutes'],
    ['cost', 'cost'],
  ] as const) {
    const byCharge = calls.sums(part, 'minute_usage_id');
    // Filtering leaves the charges that disagree, so a failure shows them and not just that there
    // are some.
    expect(all.filter((charge) => tenths(charge[field]) !== tenths(byCharge.get(charge.id)))).toEqual([]);
  }
  expect(tenths(sum(meetingSummaries.find(), 'cost'))).toBe(tenths(sum(all, 'cost')));
  const billed = usageBills(all).flatMap(({ lines }) => lines);
  // An invoice has whole cents. The sum is brought to tenths first, so that its dust cannot tip
  // the rounding: 12.4999999 becomes 125 tenths, then 12.5 and 13, while rounding it at once would
  // give 12.
  for (const { account_transaction_id, amount } of billed)
    expect(amount).toBe(
      Math.round(
        tenths(
          charges
            .sums('cost', 'account_transaction_id', { account_transaction_id })
            .get(account_transaction_id),
        ) / 10,
      ),
    );
});

test('a meeting that ends leaves its calls, its charges and what it came to', async () => {
  const { data, tables, newId } = service;
  const meeting = data.meetings.find(({ organizer_id, personal }) => organizer_id === 11 && !personal)!;
  const number = data.dialInNumbers.find(({ country_code }) => country_code === 'DE')!;
  // Another country's number was chosen for calls into this one.
  Object.assign(number, { grouped_billing_id: 3, dialout_country_codes: ['DE', 'SE'] });
  // The own number of another company calls nobody for this one.
  data.dialInNumbers.unshift({ ...number, id: newId(), organization_id: 2, grouped_billing_id: null });
  // All times are counted from this one moment, so the spans between them are exact however slowly
  // the test runs.
  const now = Date.now();
  const ago = (minutes: number) => new Date(now - minutes * 60_000).toISOString();
  const telephone = newParticipant({ id: newId(), person_id: newId(), name: 'Dorner' });
  Object.assign(telephone, { phone_number: '+4681230', country_code: 'se' });
  // The first call lasted 10 minutes. The second has no end yet and is still going on when the
  // meeting ends, about 5 minutes after it began.
  telephone.phone_calls = [
    { from: ago(20), to: ago(10) },
    { from: ago(5), to: null },
  ];
  meeting.participants.push(telephone);
  const [host] = meeting.participants;
  tables.connections.put({
    id: newId(),
    meeting_id: meeting.id,
    participant_id: host!.id,
    start_time: ago(30),
    end_time: ago(1),
    spoken_ms: 0,
  });
  // before that everybody was in a room beside it
  const room = openRoom(service, meeting, 'Prices', { kind: 'regular', person_ids: [] });
  // Connected from 60 to 30 minutes ago, which is just when the host's connection in the meeting
  // itself begins.
  const inRoom = newParticipant({ id: newId(), person_id: newId(), name: 'Dorner', last_viewed_call: now });
  room.participants.push(inRoom);
  tables.connections.put({
    id: newId(),
    meeting_id: room.id,
    participant_id: inRoom.id,
    start_time: ago(60),
    end_time: ago(30),
    spoken_ms: 0,
  });
  // The start lies before the first connection in the meeting itself, so that the time in the room
  // is part of its length.
  meeting.started_at = ago(60);
  endMeeting(service, meeting);
  // Two stretches on the telephone are two calls, and the host, who had no telephone, has an empty
  // dnis. Both lists are sorted because the order of the calls does not matter here.
  const calls = tables.calls.find({ conference_call_id: meeting.id });
  expect(calls.map(({ name_of_attendee, dnis }) => [name_of_attendee, dnis]).sort()).toEqual(
    [
      [host!.name, ''],
      ['Dorner', '+4681230'],
      ['Dorner', '+4681230'],
    ].sort(),
  );
  const [paid] = tables.charges.find({ conference_call_id: meeting.id, billing_group: 'international' });
  // 10 minutes and 5 begun ones, or one more by the clock, at 6.5 cents
  expect(paid!.cost).toBe(paid!.minutes * 6.5);
  expect([15, 16]).toContain(paid!.minutes);
  // The host was there from 30 minutes to 1 minute ago and the telephone during parts of that, so
  // two were there at once.
  expect(tables.meetingSummaries.get(meeting.id)).toMatchObject({
    participant_attended: 2,
    peak_participants: 2,
    cost: paid!.cost,
  });
  // Counted from the start an hour ago, not from the host's 30 minutes. The milliseconds that the
  // test itself takes can begin a 61st minute.
  expect([60, 61]).toContain(tables.meetingSummaries.get(meeting.id)!.duration_in_minutes);

  // The bound lies a minute ahead, so that the charges made just now fall before it.
  const { charges, lines } = unbilledCharges(service, 1, new Date(now + 60_000).toISOString());
  // Lines are whole cents while costs have tenths, so it is the rounded total that has to agree.
  expect(sum(lines, 'amount')).toBe(Math.round(sum(charges, 'cost')));
  markBilled(
    service,
    charges,
    77,
    ({ grouped_billing_id }) => grouped_billing_id && 700 + grouped_billing_id,
  );
  expect(unbilledCharges(service, 1, new Date(now + 60_000).toISOString()).charges).toEqual([]);
  // Marking a charge marks its calls too. 703 is 700 plus the grouped_billing_id of 3 that the
  // number was given above.
  expect(tables.calls.find({ minute_usage_id: paid!.id })[0]).toMatchObject({
    billing_account_invoice_id: 77,
    account_transaction_id: 703,
  });
});

test('hours for which the service was away count for nobody', async () => {
  // It is stopped and started again below, which the shared service must not be.
  const before = await startTestService();
  const now = Date.now();
  const ago = (hours: number) => new Date(now - hours * 3600_000).toISOString();
  const hanna = await Visitor.open(before, 'hanna@northlight.example');
  // Takes the service as an argument, because after the restart the meeting has to be looked up
  // again in the new service's data.
  const meetingOf = ({ data }: typeof before) =>
    data.meetings.find(({ organizer_id, personal }) => organizer_id === 11 && !personal)!;
  const { id, access_code } = meetingOf(before);
  const { participant } = (await hanna.get(`/conf/fetch/${access_code}?access_code=true`)).body;
  // Used once before the restart and once after it. Waiting for the first message makes sure that
  // the subscription stands before anything is sent over it.
  const arrive = async () => {
    const channel = hanna.subscribe('ParticipantsChannel', { participant_token: participant.token });
    await channel.next();
    return channel;
  };
  (await arrive()).perform('join_call', { audio: true });
  const connections = () => hanna.service.tables.connections.find({ meeting_id: id });
  // The connection is written some time after join_call was sent, so it is waited for.
  await expect.poll(() => connections().length).toBe(1);
  // Moves the arrival back to five hours ago, the same moment at which the telephone below begins.
  before.tables.connections.change(connections()[0]!.id, { start_time: ago(5) });
  const telephone = newParticipant({ id: before.newId(), person_id: 1, name: 'Dorner', is_internet: false });
  Object.assign(telephone, { on_call_status: 'on_call', phone_calls: [{ from: ago(5), to: null }] });
  meetingOf(before).participants.push(telephone);
  // nobody comes back to another one
  const leftOf = ({ data }: typeof before) =>
    data.meetings.findLast(({ organizer_id, personal }) => organizer_id === 11 && !personal)!;
  // The meeting itself is changed by this, not a copy; its start has to lie five hours back like
  // its connection.
  const { id: meeting_id, participants } = Object.assign(leftOf(before), { started_at: ago(5) });
  // Without an end the connection is still open when the service stops.
  const times = { start_time: ago(5), end_time: null, spoken_ms: 0 };
  const participant_id = participants[0]!.id;
  before.tables.connections.put({ id: before.newId(), meeting_id, participant_id, ...times });
  // Makes it look as if nobody had been seen for three hours, so that the service seems to have
  // been away since then. Of the five hours, the first two are left to count.
  for (const session of Object.values(before.data.sessions)) session.lastSeen = Date.parse(ago(3));
  await before.stop();

  // The second service reads the same folder, and so finds the meetings and open connections that
  // the first one left.
  hanna.service = await startTestService({ folder: before.folder });
  const after = hanna.service as typeof before;
  // her page has stayed open, and connects again
  await arrive();
  endMeeting(after, meetingOf(after));
  const calls = after.tables.calls.find({ conference_call_id: id });
  // The two stretches of 120 minutes are the host's first connection and the telephone, both from
  // five to three hours ago; the single minute is her connection after the restart. Sorting
  // compares as text, where "1" also comes before "120".
  expect(calls.map((call) => call.duration_in_minutes).sort()).toEqual([1, 120, 120]);
  // Two hours and a begun minute are 121. With the hours away it would be over 300.
  expect(after.tables.meetingSummaries.get(id)!.duration_in_minutes).toBeLessThan(122);
  endMeeting(after, leftOf(after));
  const { body: past } = await hanna.get('/conf/past_conferences');
  const shown = (past as { _id: number; _source: object }[]).find(({ _id }) => _id === meeting_id);
  // Nobody came back to this meeting, so it ended when people were last seen, not when endMeeting
  // was called.
  expect(shown?._source).toMatchObject({ end_time: ago(3) });
  await after.close();
});

test('reports show a company its own, follow links by whole ids, and export what is shown', async () => {
  const [marta, priya, hanna] = await Promise.all(
    ['marta@northlight.example', 'priya@velmora.example', 'hanna@northlight.example'].map(administrator),
  );
  // The header has the number of all matching rows, while the body holds a single page of them.
  const total = async (visitor: Visitor, path: string) =>
    Number((await visitor.get(path)).headers.get('total'));
  for (const path of ['/cdr_summaries', '/meeting_summaries', '/minute_usage_summaries']) {
    expect((await hanna!.get(path)).status).toBe(403);
    expect((await marta!.get(`${path}?company=2`)).status).toBe(403);
    const [own, all, other] = [
      await total(marta!, path),
      await total(priya!, path),
      await total(priya!, `${path}?company=2`),
    ];
    // If the company in the query were ignored, the reseller's two totals would be the same and
    // one of these comparisons would fail.
    expect(own).toBeGreaterThan(other);
    expect(all).toBeGreaterThan(own);
  }
  // A single charge is followed to its calls, whose minutes have to add up to the charge's own.
  const charge = service.tables.charges.last({ organization_id: 1, billing_group: 'local' })!;
  const followed = await marta!.get(`/cdr_summaries?minute_usage_id=${charge.id}`);
  expect(sum(followed.body, 'duration_in_minutes')).toBe(charge.minutes);
  // a part of an id is none
  expect(await total(marta!, `/cdr_summaries?minute_usage_id=${String(charge.id).slice(0, -1)}`)).toBe(0);
  const { body: days } = await marta!.get('/minute_usage_summaries/figures?usage_summaries[name]=hanna');
  const rows = service.tables.charges.find({ organization_id: 1, name: { has: 'hanna' } });
  expect(tenths(sum(days, 'cost'))).toBe(tenths(sum(rows, 'cost')));

  // The list's own filter and order go along with the export, so the file can be compared line by
  // line with the sorted calls.
  const query = `minute_usage_id=${charge.id}&sorted[0][id]=people_participants[name]&sorted[0][desc]=true`;
  const { body: made } = await marta!.post(`/cdr_summaries/export_csv?${query}`, { file_name: 'Calls' });
  // The answer comes before the file is finished, so its status is asked for until it is.
  await expect.poll(() => service.tables.csvExports.get(made.id)?.status).toBe('completed');
  const file = service.files.path(service.tables.csvExports.get(made.id)!.storage_key);
  const lines = readFileSync(file, 'utf8').trim().split('\r\n');
  const names = service.tables.calls
    .find({ minute_usage_id: charge.id }, { order: '-name_of_attendee' })
    .map(({ name_of_attendee }: Call) => name_of_attendee);
  // The first line holds the headings. Splitting at the quotes leaves one only at the outermost
  // cells, which are not read here.
  const cells = lines.slice(1).map((line) => line.split('","'));
  expect(cells.map((row) => [row[12], row[14]])).toEqual(names.map((name) => ['Local', name]));
});

test('a day is a day where its reader lives: in the list, the file and the chart, also when clocks change', async () => {
  const { tables, newId, files } = service;
  const marta = await administrator('marta@northlight.example');
  // A real charge is the pattern, so that the rows below differ from it only in id, name and time.
  const like = tables.charges.last({ organization_id: 1 })!;
  // In New York the first of November had 25 hours.
  const times = ['2026-11-01T03:59', '2026-11-01T04:00', '2026-11-02T04:59', '2026-11-02T05:00'];
  for (const time of times)
    tables.charges.put({ ...like, id: newId(), name: 'Late', conference_call_end_time: `${time}:00.000Z` });
  const day = encodeURIComponent('November 1, 2026 EST');
  // The same day stands at both ends, so the range has to reach to the end of that day and not
  // stop at its start.
  const range = `conference_call_end_time[start_range]=${day}&conference_call_end_time[end_range]=${day}`;
  // The name leaves only the four rows put in above, and finds them although it is written in
  // small letters.
  const all = '/minute_usage_summaries?usage_summaries[name]=late&time_zone=America/New_York';
  const daysOf = async (path: string) =>
    (await marta.get(path)).body.map((row: { day: string; count: number }) => [row.day, row.count]);
  expect(await daysOf(all.replace('?', '/figures?'))).toEqual([
    ['2026-10-31', 1],
    ['2026-11-01', 2],
    ['2026-11-02', 1],
  ]);
  expect((await marta.get(`${all}&${range}`)).body).toHaveLength(2);
  const { body: made } = await marta.post(`${all.replace('?', '/export_csv?')}&${range}`, {});
  await expect.poll(() => tables.csvExports.get(made.id)?.status).toBe('completed');
  const file = readFileSync(files.path(tables.csvExports.get(made.id)!.storage_key), 'utf8');
  // The same day begins four hours behind UTC and ends five hours behind it.
  expect(file.match(/2026-11-0[^"]*/g)).toEqual(['2026-11-01T00:00:00-04:00', '2026-11-01T23:59:00-05:00']);
  // These charges have no calls of their own. The next test compares sums of calls with sums of
  // charges, and would fail if they stayed.
  tables.charges.remove({ name: 'Late' });
});

test('sums of all companies are for the reseller, and agree with the charges', async () => {
  const [marta, priya] = await Promise.all(
    ['marta@northlight.example', 'priya@velmora.example'].map(administrator),
  );
  const all: Charge[] = service.tables.charges.find();
  const billed = service.tables.transactions.find({ transaction_type: [0, 1] });
  for (const [path, field, total] of [
    ['/plan_summaries', 'total_charges', sum(billed, 'amount')],
    ['/dial_in_number_summaries', 'usage_charges', sum(all, 'cost')],
  ] as const) {
    expect((await marta!.get(path)).status).toBe(403);
    // The large page is needed because only the rows in the body are summed.
    expect(tenths(sum((await priya!.get(`${path}?per_page=500`)).body, field))).toBe(tenths(total));
  }
  const groups = (await priya!.get('/dial_in_number_group_summaries?per_page=500')).body;
  // The summaries skip charges without a billing group, so this agrees only as long as those have
  // no chargeable minutes.
  expect(sum(groups, 'chargeable_minutes')).toBe(sum(all, 'chargeable_minutes'));
});

test('ledgers and invoices are found by what people type and choose, and agree with the charges', async () => {
  const [marta, priya] = await Promise.all(
    ['marta@northlight.example', 'priya@velmora.example'].map(administrator),
  );
  const { transactions } = service.tables;
  const usage = transactions.find({ organization_id: 1, transaction_type: 1 });
  const found = await marta!.get(
    '/account_transactions?per_page=500&transaction_type=account_transaction_types.usage_charge',
  );
  expect(found.body).toHaveLength(usage.length);
  const [line] = usage;
  const path = `/minute_usage_summaries?per_page=500&account_transaction_id=${line!.id}`;
  // Following a ledger line leads to the charges behind it, whose costs with their tenths round to
  // the line's whole amount.
  expect(Math.round(sum((await marta!.get(path)).body, 'cost'))).toBe(line!.amount);
  const exact = await marta!.get(`/account_transactions?amount=${line!.amount}`);
  // Other entries can have the same amount, so the line only has to be among those found.
  expect(exact.body.map(({ amount }: { amount: number }) => amount)).toContain(line!.amount);

  const paid = transactions.last({ organization_id: 1, transaction_type: 6 })!;
  // People type an amount with or without its minus sign, and the entry has to be found either
  // way.
  for (const amount of [paid.amount, -paid.amount]) {
    const { body } = await marta!.get(`/account_transactions?amount=${amount}`);
    expect(body.map(({ id }: { id: number }) => id)).toContain(paid.id);
  }

  // The copy keeps its id and so takes the place of the entry when it is put back.
  const noted = { ...transactions.last({ organization_id: 1 })!, note: 'Called them twice' };
  transactions.put(noted);
  const noteFor = async (visitor: Visitor) =>
    (await visitor.get(`/account_transactions?company=1&id=${noted.id}`)).body[0].note;
  expect([await noteFor(marta!), await noteFor(priya!)]).toEqual([null, 'Called them twice']);
  // nor does the company find them in the reseller's files
  const { body: made } = await priya!.post('/account_transactions/export_csv?company=1', {});
  // Both export the ledger of the same company, and differ only in who asked for it.
  const { body: own } = await marta!.post('/account_transactions/export_csv', {});
  const filesOf = async (visitor: Visitor) =>
    (await visitor.get('/csv_exports?organization_id=1')).body.map(({ id }: { id: number }) => id);
  expect(await filesOf(marta!)).not.toContain(made.id);
  // Exports from earlier tests can be listed as well, so only these two are looked for.
  expect(await filesOf(priya!)).toEqual(expect.arrayContaining([made.id, own.id]));
  expect((await marta!.fetch(`/export_csv/download/${made.id}`)).status).toBe(404);

  const invoices = async (query: string) =>
    Number((await priya!.get(`/billing_account_invoices?${query}`)).headers.get('total'));
  const [all, byCard, others] = [
    await invoices(''),
    await invoices('automatic_billing=true'),
    await invoices('automatic_billing=false'),
  ];
  // The product is above 0 only if both numbers are; otherwise a filter that finds nothing could
  // still pass the next check.
  expect(byCard * others).toBeGreaterThan(0);
  expect(byCard + others).toBe(all);
});

test('each host reads what all of the company have used of the included minutes', async () => {
  const { tables, newId } = service;
  const like = tables.charges.last({ organization_id: 1, billing_group: 'local' })!;
  const month = new Date().toISOString().slice(0, 7);
  // All 500 minutes go to a single account, so a figure made of each reader's own minutes could
  // not be the same for both.
  tables.charges.put({ ...like, id: newId(), month, account_id: 11, minutes: 500 });
  const used = tables.charges.sums('minutes', 'grouped_billing_id', { organization_id: 1, month }).get(1);
  for (const name of ['hanna', 'marta']) {
    const { body } = await (await administrator(`${name}@northlight.example`)).get('/purchased_products');
    expect(body[0].billing_group[0]).toMatchObject({ billing_group: 1, used });
  }
});

test('live meetings are those with somebody in them, and each company sees its own', async () => {
  const [marta, priya] = await Promise.all(
    ['marta@northlight.example', 'priya@velmora.example'].map(administrator),
  );
  // The places 0, 1 and 2 give the indexes 0, 1 and 0: the first two open meetings of company 1,
  // and the first of company 2.
  const [first, second, other] = [1, 1, 2].map((company, place) => {
    const meetings = service.data.meetings.filter(
      ({ organization_id, ended_at }) => organization_id === company && !ended_at,
    );
    return meetings[place % 2]!;
  });
  for (const meeting of [first!, second!, other!]) {
    const { newId } = service;
    const guest = newParticipant({ id: newId(), person_id: newId(), name: 'Guest' });
    // Only a guest who is viewing makes these meetings live. The lists below hold exactly these
    // three, although the companies have other open meetings.
    meeting.participants.push(Object.assign(guest, { viewing_call: true, inside: 1 }));
  }
  const ids = async (visitor: Visitor, query = '') =>
    (await visitor.get(`/live_conferences?${query}`)).body.map(({ id }: { id: number }) => id);
  // The list has the highest id first, on which the check of the second page below also relies.
  expect(await ids(marta!)).toEqual([first!.id, second!.id].sort((a, b) => b - a));
  expect((await ids(priya!)).sort()).toEqual([first!.id, second!.id, other!.id].sort());
  expect(await ids(priya!, 'organization_id=2')).toEqual([other!.id]);
  // The second page holds the second one.
  expect(await ids(marta!, 'per_page=1&page=2')).toEqual([Math.min(first!.id, second!.id)]);
  expect((await marta!.get('/live_conferences?organization_id=2')).status).toBe(403);
});

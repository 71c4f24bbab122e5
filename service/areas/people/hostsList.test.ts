/*
 * Tries the lists of companies and hosts, their filters and their exports against a running test
 * service, as visitors with different rights. The tests share one service and run in order: what
 * one changes in its data, such as a name, added figures or new companies, is still there for the
 * next. Expected counts are therefore often taken from the data or compared with an earlier count.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { startTestService, Visitor } from '../../testing';
import { companyFigures, newCompany } from './organizations/Company';

/**
 * Assigned in beforeAll, so it can be used inside tests and helpers but not while the file is
 * being loaded.
 */
let service: Awaited<ReturnType<typeof startTestService>>;
beforeAll(async () => {
  service = await startTestService();
});
afterAll(() => service.close());

const enter = (username: string) => Visitor.open(service, username);
const names = ({ body }: { body: { name: string }[] }) => body.map(({ name }) => name);

/**
 * Goes the whole way of an export: ask for it, wait for it, follow the download to the text. A
 * refused request comes back as its status, such as '403', so that tests can compare it like a
 * text.
 */
async function exported(visitor: Visitor, query: string, path = '/hosts_list/export_csv') {
  const { status, body } = await visitor.post(`${path}${query}`, { file_name: 'Hosts' });
  if (status !== 200) return String(status);
  // The answer comes before the file is written, so the table is asked until the export is
  // completed.
  await expect.poll(() => service.tables.csvExports.get(body.id)?.status).toBe('completed');
  // The export names its company as company, the download as organization_id: '?company=2' leads
  // to '/?organization_id=2'.
  const company = /company=(\d+)/.exec(query)?.[1];
  const scope = company ? `/?organization_id=${company}` : '';
  // The download answers with a location, which is read here and fetched in the next step.
  const moved = await visitor.fetch(`/export_csv/download/${body.id}${scope}`);
  return (await visitor.fetch(moved.headers.get('location') ?? '')).text();
}

test('the lists of companies and hosts show each administrator their own', async () => {
  const [priya, marta] = [await enter('priya@velmora.example'), await enter('marta@northlight.example')];
  expect(names(await marta.get('/organization'))).toEqual(['Northlight Studio']);
  expect(names(await priya.get('/organization?name=vale&per_page=10'))).toEqual([
    'Harbour & Vale Architects',
  ]);
  // The same search by two people: part of a name in small letters finds Tomas Novak for Priya,
  // but nothing for Marta, whose company he isn't in.
  expect(names(await marta.get('/hosts_list?people[name]=nova'))).toEqual([]);
  expect(names(await priya.get('/hosts_list?people[name]=nova'))).toEqual(['Tomas Novak']);
  expect((await marta.get('/hosts_list?company=2')).status).toBe(403);
  expect((await marta.get('/reseller_hosts')).status).toBe(403);
  // The route answers 404 for an unknown id and 422 for one's own account.
  expect((await priya.delete('/reseller_hosts/13')).status).toBe(422);
});

test('companies are found by what they have subscribed to', async () => {
  const priya = await enter('priya@velmora.example');
  // Gives figures to company 2 and an empty object to the others, so that each filter below can
  // match a single company.
  companyFigures
    .of(service)
    .add(({ id }) => (id === 2 ? { status: 'Grace Period', product_name: 'Tide', balance: [] } : {}));
  const late = await priya.get(`/organization?subscriptions[status]=${encodeURIComponent('Grace Period')}`);
  expect(names(late)).toEqual(['Harbour Clinic']);
  // The header counts the companies that the filter has left.
  expect(late.headers.get('total')).toBe('1');
  expect(names(await priya.get('/organization?products[name]=tid'))).toEqual(['Harbour Clinic']);
});

test('a list is exported as it was filtered, for those who see it, and computes nothing', async () => {
  const [priya, marta, hanna] = [
    await enter('priya@velmora.example'),
    await enter('marta@northlight.example'),
    await enter('hanna@northlight.example'),
  ];
  // A spreadsheet would take a cell that starts with "=" for a formula; the quotes try the
  // escaping as well.
  service.data.accounts.find(({ id }) => id === 20)!.person.name = '=1+1 "Rafael"';
  const all = await exported(priya, '');
  // Two more than the accounts: the line of titles, and the empty piece that split leaves after
  // the last line break.
  expect(all.split('\r\n')).toHaveLength(service.data.accounts.length + 2);
  // An apostrophe goes before the "=", and each quote inside the cell is doubled.
  expect(all).toContain(`"'=1+1 ""Rafael"""`);
  const own = await exported(marta, '?people[email]=tomas');
  // Only the titles are left, since no host of Marta's company matches.
  expect(own.trim().split('\r\n')).toHaveLength(1);
  expect(await exported(priya, '?company=2')).toContain('Tomas Novak');
  // Marta is refused for naming another company, Hanna even without naming one.
  expect([await exported(marta, '?company=2'), await exported(hanna, '')]).toEqual(['403', '403']);

  const files = async (visitor: Visitor, query = '') => (await visitor.get(`/csv_exports${query}`)).body;
  // One file each, although Priya has exported twice: the one for company 2 is listed under that
  // company. Refused exports leave no file.
  expect([(await files(priya)).length, (await files(marta)).length]).toEqual([1, 1]);
  const [foreign] = await files(priya, '?organization_id=2');
  // Knowing the id of another company's file is not enough to fetch or delete it.
  expect((await marta.fetch(`/export_csv/download/${foreign.id}`)).status).toBe(403);
  expect((await marta.delete(`/csv_exports/${foreign.id}`)).status).toBe(403);
  expect((await priya.delete(`/csv_exports/${foreign.id}?organization_id=2`)).status).toBe(200);
  expect(await files(priya, '?organization_id=2')).toEqual([]);

  // What a company's people can have holds no other company's rows, whatever the reseller's address names.
  const before = (await files(marta)).length;
  // Priya names Marta's company here, yet the file must not turn up among Marta's.
  await priya.post('/plan_summaries/export_csv?company=1', { file_name: 'Plans' });
  expect(await files(marta)).toHaveLength(before);
  // The counterpart: this export holds rows of company 1 alone, so it does appear in Marta's list,
  // which grows by one.
  const storage = await exported(priya, '?company=1', '/accounts/storage_export_csv');
  expect(storage).toContain('hanna@northlight.example');
  expect(storage).not.toContain('tomas@harbour.example');
  expect(await files(marta)).toHaveLength(before + 1);
});

test('a reseller’s administrator adds a company, whose own one is invited by mail', async () => {
  const priya = await enter('priya@velmora.example');
  const company = { name: 'Kite & Co', subdomain: 'kite', admin_name: 'Ada Kite', admin_email: 'ada' };
  // 'ada' is no email address, and the error has to stand under the field it belongs to.
  const refused = await priya.post('/organization', company);
  expect(refused.body.errors).toHaveProperty('admin_email');
  const taken = await priya.post('/organization', { ...company, admin_email: 'hanna@northlight.example' });
  expect(taken.status).toBe(422);
  const { body } = await priya.post('/organization', { ...company, admin_email: 'ada@kite.example' });
  const ada = service.data.accounts.find(({ person }) => person.email === 'ada@kite.example');
  expect(ada).toMatchObject({ organization_id: body.id, role: 'organization_admin' });
  // She starts without a password; the mail checked next is her invitation.
  expect(ada).not.toHaveProperty('password_hash');
  expect(service.data.mails.at(-1)).toMatchObject({ to: 'ada@kite.example' });
  // Adding a company must leave Priya signed in as herself.
  expect((await priya.get('/accounts')).body.person.name).toBe('Priya Nair');
});

test('finds one of 10,000 companies', async () => {
  const { data } = service;
  // Pushed straight into the data, with ids from 100000 to 109999. As this test is the last one,
  // the other lists stay short.
  for (let id = 100_000; id < 110_000; id++)
    data.organizations.push(newCompany({ id, name: `Company ${id}`, subdomain: `company-${id}` }));
  const priya = await enter('priya@velmora.example');
  const found = await priya.get(
    '/organization?name=109999&page=1&per_page=10&sorted[0][id]=created_at&sorted[0][desc]=true',
  );
  expect(names(found)).toEqual(['Company 109999']);
});

/*
 * Drives the console's host endpoints over HTTP against a running test service: inviting, changing
 * and removing hosts, limits, uploaded files and a search in a long list. The tests share that
 * service and its data, so what one adds is still there for the next, which is why they use
 * different email addresses. Before each test the company's own limit is lifted and two
 * administrators sign in: Marta for the company, Priya for the reseller. Within a test each step
 * builds on the one before. Only the import that goes on after a stop has a service to itself.
 */
import { afterAll, beforeAll, beforeEach, describe, expect, test, vi } from 'vitest';
import { startTestService, Visitor } from '../../../testing';
import { newAccount } from '../accounts/Account';
import type { Company } from '../organizations/Company';
import { hostSubscriptions } from './hostSubscriptions';

let service: Awaited<ReturnType<typeof startTestService>>;
beforeAll(async () => {
  service = await startTestService();
});
afterAll(() => service.close());

const signedIn = (email: string) => Visitor.open(service, email);
/**
 * Looked up in the service's live data at each call, so assigning to a field of the result changes
 * the limits the server goes by.
 */
const northlight = () => service.data.organizations.find(({ id }) => id === 1) as Company;
let marta: Visitor;
let priya: Visitor;
beforeEach(async () => {
  // The tests of limits leave both fields changed. Without this reset a locked limit would outlast
  // its test, and the next host would be refused with 422.
  Object.assign(northlight(), { organizer_limit: null, organizer_limit_locked: false });
  [marta, priya] = [await signedIn('marta@northlight.example'), await signedIn('priya@velmora.example')];
});

const owen = {
  name: 'Owen Vale',
  email: 'owen@northlight.example',
  country_code: 'GB',
  locale: 'en-GB',
  time_zone: 'Europe/London',
};
/**
 * What a test passes is spread last, so it wins over Owen's details and over company 1. Status and
 * body are compared together, so that a failure shows what the server answered.
 */
async function add(host: object, by = marta) {
  const { status, body } = await by.post('/organization_accounts', { ...owen, organization_id: 1, ...host });
  expect([status, body]).toEqual([200, expect.anything()]);
  return body;
}

test('an invited host chooses a password by the mailed link, and a removed one is out at once', async () => {
  // The code sent has seven digits and the one in the answer must have ten, which shows that the
  // server made its own.
  const host = await add({ access_code: '1234567', admin: true });
  // a company's administrator gives no codes
  expect(host).toMatchObject({
    admin: true,
    country_code: 'GB',
    access_code: expect.stringMatching(/^\d{10}$/),
  });
  const invitation = /create\/(\d+)\?token=(\S+)/.exec(service.mailbox.latest(owen.email)!.text)!;
  const visitor = await Visitor.open(service);
  const passwords = { password: 'Seven-Seas-7', password_confirmation: 'Seven-Seas-7' };
  await visitor.put('/accounts/create_password', { id: invitation[1], token: invitation[2], ...passwords });
  // No separate login comes in between: choosing the password has signed this visitor in.
  expect((await visitor.get('/accounts')).body.person.email).toBe(owen.email);

  // A mistyped address is somebody else's: what went there opens nothing once it is mended.
  const typo = await add({ email: 'owne@elsewhere.example' });
  const [, id, token] = /create\/(\d+)\?token=(\S+)/.exec(
    service.mailbox.latest('owne@elsewhere.example')!.text,
  )!;
  // The path takes the id of the credentials, which hostOf compares with `person.id`, and not the
  // id of the account.
  await marta.put(`/organization_accounts/${typo.account_credentials_id}`, {
    username: 'own@northlight.example',
  });
  const stranger = await Visitor.open(service);
  // The token itself is unchanged and was never used; the new address alone makes it worthless.
  expect((await stranger.put('/accounts/create_password', { id, token, ...passwords })).status).toBe(403);

  // in the room of a colleague
  const code = service.data.accounts[0]!.conference_code;
  const { body } = await visitor.get(`/conf/fetch/${code}?access_code=true`);
  const channel = visitor.subscribe('ParticipantsChannel', { participant_token: body.participant.token });
  await channel.confirmed;
  channel.perform('join_call', { audio: true });
  // Searches the live meetings again at each call, because the seat is there only once the server
  // has dealt with the join.
  const seat = () =>
    service.data.meetings.flatMap((one) => one.participants).find(({ account_id }) => account_id === host.id);
  await vi.waitFor(() => expect(seat()?.inside).toBeGreaterThan(0));

  const path = `/organization_accounts/${host.account_credentials_id}`;
  expect((await marta.delete(path, { organization_id: 1 })).status).toBe(200);
  expect((await visitor.get('/accounts')).body).toEqual({});
  // Checked without waiting: by the time the removal is answered, the host must have left the call
  // as well.
  expect(seat()?.inside).toBe(0);
  expect(
    (await marta.get('/organization_accounts')).body.users.map(({ id }: { id: number }) => id),
  ).not.toContain(host.id);
  // hostOf passes over accounts with `deleted_at`, so a second removal finds nobody.
  expect((await marta.delete(path, { organization_id: 1 })).status).toBe(404);
});

test('nobody reaches hosts who aren’t theirs, or comes by more than they have', async () => {
  const [hanna, guest] = [await signedIn('hanna@northlight.example'), await Visitor.open(service)];
  const priyasId = service.data.accounts.find(({ person }) => person.email === 'priya@velmora.example')!
    .person.id;
  const martasId = service.data.accounts.find(({ person }) => person.email === 'marta@northlight.example')!
    .person.id;
  const own = `/organization_accounts/${martasId}`;
  // The requests run one after another, and their statuses are matched by position with the list
  // below, so a request added here needs its status at the same place there. Priya's id under
  // company 1 gives 404, as hostOf searches that company's accounts only; the three 422s are for
  // what Marta tries on her own account.
  const answers = [
    await hanna.get('/organization_accounts'),
    await guest.get('/organization_accounts'),
    await marta.get('/organization_accounts?organization_id=3'),
    await marta.post('/organization_accounts', { ...owen, organization_id: 3 }),
    await marta.put(`/organization_accounts/${priyasId}`, { organization_id: 1, username: 'm@a.example' }),
    await marta.delete(`/organization_accounts/${priyasId}`, { organization_id: 3 }),
    await marta.delete(own, { organization_id: 1 }),
    await marta.put(own, { account: { billing_role: { role_type: 'MEMBER' } } }),
    await marta.put(own, { username: 'thief@northlight.example' }),
    await marta.post('/organization_accounts/resend_welcome_email', { id: priyasId, organization_id: 1 }),
  ];
  expect(answers.map(({ status }) => status)).toEqual([403, 401, 403, 403, 404, 403, 422, 422, 422, 404]);
  const host = await add({ email: 'climber@northlight.example' });
  const path = `/organization_accounts/${host.account_credentials_id}`;
  // The wish isn't refused but left without effect: the answer still describes the host, with the
  // right withheld.
  expect((await marta.put(path, { organization_id: 1, admin_login: true })).body.admin_login).toBe(false);
  expect((await marta.put(path, { organization_id: 1, role: 'reseller_admin' })).body.admin_login).toBe(
    false,
  );
  expect((await priya.put(path, { organization_id: 1, admin_login: true })).body.admin_login).toBe(true);
  // from now on she is none of Marta's
  expect((await marta.put(path, { organization_id: 1, username: 'x@a.example' })).status).toBe(403);
  // The host is still in Marta's company, but hostOf gives 403 for a reseller administrator when
  // whoever asks isn't one.
  expect((await marta.delete(path, { organization_id: 1 })).status).toBe(403);
});

test('a change is whole or nothing, and reaches the host', async () => {
  const host = await add({ email: 'ada@northlight.example', name: 'Ada' });
  const path = `/organization_accounts/${host.account_credentials_id}`;
  const { id: department } = (await marta.post('/departments', { label: 'Night shift' })).body;
  // One request touches the host's own fields, the person, the PIN and the billing role. The
  // dial-in numbers must come back in the order sent, 404 before 401.
  const { body } = await priya.put(path, {
    organization_id: 1,
    username: 'ada@northlight.example',
    entry_chime: false,
    disable_emails: { conference_summaries: true },
    dialin_number_ids: [404, 401],
    account: {
      pin: { number: '70707070' },
      person: {
        name: 'Ada King',
        email: 'ada@northlight.example',
        phone_numbers: { number: '+442079460142' },
      },
      billing_role: { department_id: department, role_type: 'ADMIN' },
    },
  });
  expect(body).toMatchObject({
    name: 'Ada King',
    access_code: '70707070',
    admin: true,
    department,
    disabled_email_types: ['conference_summaries'],
    phone_number: [{ number: '+442079460142' }],
    primary_dialins: [{ feature_id: 404 }, { feature_id: 401 }],
  });
  // The new name alone would be fine, but the address is Hanna's in other letter case. The name
  // must not be kept when the address is refused.
  const taken = await priya.put(path, {
    organization_id: 1,
    account: { person: { name: 'Nobody', email: 'HANNA@northlight.example' } },
  });
  expect([taken.status, taken.body.errors]).toEqual([422, { email: [expect.any(String)] }]);
  expect((await marta.put(path, { account: { billing_role: { department_id: 99_999 } } })).status).toBe(422);
  const { users } = (await marta.get(`/organization_accounts?user_id=${host.account_credentials_id}`)).body;
  // `body` is the answer from before the two refused changes, so equality shows that neither left
  // a trace.
  expect(users).toEqual([body]);
  // emptied, not left out
  const cleared = await marta.put(path, {
    account: { person: { phone_numbers: { number: '' } }, billing_role: { department_id: null } },
  });
  // The billing role was sent without a `role_type`, and that leaves the host an administrator.
  expect(cleared.body).toMatchObject({ phone_number: [], department: null, admin: true });
  expect((await marta.delete(`/departments/${department}`)).status).toBe(200);
});

describe('limits', () => {
  test('of the company hold when they are locked', async () => {
    // Counts as roomFor does, by accounts of the company that aren't deleted.
    const living = service.data.accounts.filter((one) => one.organization_id === 1 && !one.deleted_at).length;
    // The limit is now exactly used up, yet without the lock roomFor gives infinity and one more
    // gets in. Once locked, the room is -1, held at 0, and the next is refused.
    northlight().organizer_limit = living;
    await add({ email: 'more@northlight.example' });
    northlight().organizer_limit_locked = true;
    const { status, body } = await marta.post('/organization_accounts', {
      ...owen,
      email: 'last@northlight.example',
    });
    expect([status, body.error]).toEqual([422, "You've met the maximum host limit"]);
  });

  test('of a subscription are raised when somebody has agreed, and not before', async () => {
    // `raise` is a mere spy, so `host_limit` stays 1 however often it is called, and the plan
    // remains full from the first host on.
    const plan = { id: 71, plan: true, product_name: 'Business', host_limit: 1, raise: vi.fn() };
    // A second plan, not an addition, as `plan: true` is copied from the first. Having no limit,
    // it can't be the one that is full.
    const other = { ...plan, id: 72, host_limit: null };
    const list = ({ id }: Company) => (id === 1 ? [plan, other] : []);
    hostSubscriptions.of(service).add(list);
    const first = await add({ email: 'first@northlight.example', subscription_ids: [71] });
    expect(first.product_plans).toBe('Business');
    const second = { ...owen, email: 'second@northlight.example', subscription_ids: [71] };
    expect((await marta.post('/organization_accounts', second)).status).toBe(422);
    expect(plan.raise).not.toHaveBeenCalled();
    // Two plans at once are refused before makeRoom looks at places.
    expect(
      (await marta.post('/organization_accounts', { ...second, subscription_ids: [71, 72] })).status,
    ).toBe(422);
    expect((await marta.post('/organization_accounts', { ...second, subscription_ids: [99] })).status).toBe(
      422,
    );
    await add({ ...second, raises_host_limits: true });
    // One host holds the plan at this point, so makeRoom asks for 1 + 1 = 2 places.
    expect(plan.raise).toHaveBeenCalledExactlyOnceWith(2);
    // where the company's people may not change what it has, they can't agree to more
    northlight().organizer_limit_locked = true;
    const third = { ...second, email: 'third@northlight.example', raises_host_limits: true };
    expect((await marta.post('/organization_accounts', third)).status).toBe(422);
    await add(third, priya);
    expect(plan.raise).toHaveBeenCalledTimes(2);
    // who has a place keeps it
    const path = `/organization_accounts/${first.account_credentials_id}`;
    // Two more have joined since, against a limit of 1, but makeRoom doesn't count a subscription
    // as full for somebody who holds it.
    expect((await marta.put(path, { subscription_ids: [71] })).status).toBe(200);
    // The service is shared, so the tests that follow would otherwise be offered these plans too.
    hostSubscriptions.of(service).delete(list);
  });
});

describe('a file of hosts', () => {
  // The body is a form, and `fetch` sets its content type with the boundary itself; the token
  // against forged requests is put in by hand.
  async function upload(visitor: Visitor, text: string, organization = '1') {
    const form = new FormData();
    form.set('uploaded_file', new File([text], 'people.csv'));
    form.set('organization_id', organization);
    const headers = { 'x-csrf-token': visitor.token };
    const answer = await visitor.fetch('/organization_accounts/upload_csv', {
      method: 'POST',
      body: form,
      headers,
    });
    return { status: answer.status, body: await answer.json() };
  }
  // Throws until the import is done, which is what makes `vi.waitFor` ask again.
  const isDone = async () =>
    expect((await marta.get('/organization_accounts/upload_csv')).body.isDone).toBe(true);

  test('goes on after the service was ended halfway', async () => {
    const own = await startTestService();
    const hosts = ['Mina', 'Tom', 'Peg'].map((name) => ({ name, email: `${name}@northlight.example` }));
    // Puts the row of an unfinished import straight into the table, as a service that was ended
    // would leave it behind.
    own.tables.hostImports.put({ id: 1, account_id: 12, filename: 'people.csv', hosts });
    // Tom counts as added before the stop: his address is taken, in other letter case, so he must
    // not be added twice.
    own.data.accounts.find(({ id }) => id === 11)!.person.email = 'tom@northlight.example';
    await own.stop();
    const again = await startTestService({ folder: own.folder });
    const names = () => again.data.accounts.slice(-2).map(({ person }) => person.name);
    // addHosts sends this mail after its last host, so the names can be compared once it is there.
    await vi.waitFor(() =>
      expect(again.mailbox.latest('marta@northlight.example')?.subject).toContain('people.csv'),
    );
    expect(names()).toEqual(['Mina', 'Peg']);
    await vi.waitFor(() => expect(again.tables.hostImports.count()).toBe(0));
    await again.close();
  });

  test('is looked at as a whole, then adds and invites everybody who is new', async () => {
    const wrong = await upload(
      marta,
      'Name,Email,Country\nMina,mina@northlight.example\n,\nTom,tom@\nPeg,\nUri,uri@example.com,UK\n',
    );
    expect(wrong.status).toBe(422);
    expect(wrong.body.errors.uploaded_file[0].split('\n')).toEqual([
      'No one has been added yet.',
      'Line 4 (Tom): The email address is invalid.',
      'Line 5 (Peg): The email address is missing.',
      'Line 6 (Uri): There is no such country. Its code has two letters, such as "GB".',
    ]);
    // Mina's line had no fault, but one bad line anywhere keeps everybody out.
    expect(service.mailbox.latest('mina@northlight.example')).toBeUndefined();
    const long = await upload(
      marta,
      `Name,Email\n${'Mina Castellanos,mina@northlight.example\n'.repeat(150_000)}`,
    );
    expect(long.body.errors.uploaded_file[0]).toContain('A file can have 10000 hosts');

    // Semicolons part the cells here, and the quoted one is part of a surname. Ada's row is taken
    // for the template's example and skipped, Hanna is known in spite of her capitals, and Mina's
    // second line is dropped as a repeat, counted neither as new nor as known. That leaves a total
    // of 1 and 1 known.
    const text = `First Name;Last Name;Email;Country Code;Time Zone;Dial-In Number 1
Ada;Blom;ada.blom@example.com;DE;Europe/Berlin;
Mina;"Castellanos; Ruiz";mina@northlight.example;es;Europe/Madrid;+1 202 555 0143
Hanna;;HANNA@northlight.example;;;
Mina;again;Mina@northlight.example;;;`;
    expect(await upload(marta, text)).toMatchObject({ status: 200, body: { total: 1, known: 1 } });
    // The upload is answered before the hosts are added, so the test has to wait for the job.
    await vi.waitFor(isDone);
    const mina = service.data.accounts.at(-1)!;
    expect(mina).toMatchObject({
      organization_id: 1,
      country: 'ES',
      dial_in_ids: [401],
      person: { name: 'Mina Castellanos; Ruiz', time_zone: 'Europe/Madrid' },
    });
    expect(service.mailbox.latest('mina@northlight.example')?.text).toContain('/login/create/');
    expect(service.mailbox.latest('marta@northlight.example')?.subject).toContain('people.csv');
    expect((await upload(marta, text, '3')).status).toBe(403);
    expect((await upload(await signedIn('hanna@northlight.example'), text)).status).toBe(403);
  });
});

test('finds one of 20,000 hosts, and sends a page without the others', async () => {
  const { accounts } = service.data;
  const before = accounts.length;
  // Pushed straight into the data, since 20,000 requests would take too long; the high ids keep
  // clear of those in use.
  for (let index = 0; index < 20_000; index++)
    accounts.push(
      newAccount({
        id: 1_000_000 + index,
        organization_id: 2,
        role: 'organizer',
        conference_code: String(3_000_000_000 + index),
        person: { id: 2_000_000 + index, name: `Host ${index % 997}`, email: `host${index}@harbour.example` },
      }),
    );
  const ask = (query: string) => priya.get(`/organization_accounts?organization_id=2&${query}`);
  const all = await ask('sorted[0][id]=name');
  expect(all.body.all_users.length).toBeGreaterThan(19_999);
  const found = await ask('page_only=true&email=host1999&sorted[0][id]=account_id&page=1');
  // The search goes by part of the address: host1999 itself and host19990 to host19999 make 11,
  // and the lowest account id comes first.
  expect([found.headers.get('total'), found.body.users[0].email]).toEqual(['11', 'host1999@harbour.example']);
  expect(found.body.all_users).toBeUndefined();
  // Cuts off the added hosts, which works because they are the last in the array.
  accounts.length = before;
});

/*
 * Runs the address book's actions and stores against a real test service, with only the browser's
 * fetch replaced. Requests get the service's address and the visitor's cookie, unless a test sets
 * its own answer. Some tests dispatch what the service would send and look at the stores alone;
 * others go all the way and compare what the service made of the data. One service serves the
 * whole file, so people added by one test are still on it in the next, while the stores are
 * emptied by a sign-out.
 */
import { afterAll, beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { dispatch } from '@/core/dispatcher';
import { errorReporter } from '@/core/errors';
import { RequestHelper } from '@/core/requests';
import { startTestService, Visitor } from '../../service/testing';
import { ContactActions, ContactStore, GroupActions, GroupStore, type ReceivedContact } from './index';

const realFetch = globalThis.fetch;
let service: Awaited<ReturnType<typeof startTestService>>;
let visitor: Visitor;
/**
 * While this is set, it answers in place of the service, whatever the path.
 */
let answer: (() => Promise<Response>) | undefined;

beforeAll(async () => {
  service = await startTestService();
  visitor = await Visitor.open(service);
  await visitor.put('/login/login_page', { username: 'hanna@northlight.example', password: 'Velmora-2027' });
  RequestHelper.setCsrfToken(visitor.token);
});
afterAll(() => service.close());
beforeEach(() => {
  answer = undefined;
  // The client asks for bare paths and relies on the browser for cookies, so both the address and
  // the cookie are added here.
  vi.stubGlobal('fetch', (path: string, init: RequestInit) => {
    if (answer) return answer();
    const headers = { ...(init.headers as Record<string, string>), cookie: visitor.cookie };
    return realFetch(service.url + path, { ...init, headers });
  });
  // Cleared before each test, because one of them compares the exact number of reports.
  vi.spyOn(errorReporter, 'sendError').mockClear().mockReturnValue();
  dispatch({ type: 'ACCOUNT_SIGN_OUT' });
});

const names = (contacts: readonly { name: string }[]) => contacts.map(({ name }) => name);
const person = (id: number, name: string, more: Partial<ReceivedContact> = {}): ReceivedContact => ({
  id,
  name,
  email: `${id}@x.example`,
  ...more,
});
/**
 * Fills the store without asking the service.
 */
const receive = (...contacts: ReceivedContact[]) => dispatch({ type: 'RECEIVE_CONTACTS', contacts });

it('keeps the order of names, whatever changes', () => {
  // Case and accents only decide between names that are otherwise equal: emile, Emile, Émile.
  receive(person(1, 'Émile'), person(2, 'emile'), person(3, 'Emile'), person(4, 'Zoe'), person(5, 'anna'));
  expect(names(ContactStore.all())).toEqual(['anna', 'emile', 'Emile', 'Émile', 'Zoe']);
  // Zoe becomes Bo and has to move from the last place to the second.
  dispatch({ type: 'UPDATE_CONTACT', contact: person(4, 'Bo') });
  dispatch({ type: 'IMPORT_CSV_CONTACTS', left_out: [], contacts: [person(7, 'Zora'), person(6, 'Emil')] });
  expect(names(ContactStore.all())).toEqual(['anna', 'Bo', 'Emil', 'emile', 'Emile', 'Émile', 'Zora']);
  dispatch({ type: 'DELETE_CONTACT', contactId: 3 });
  dispatch({ type: 'UPDATE_CONTACT', contact: person(2, 'emile', { email: 'new@x.example' }) });
  // Number 3 is gone from between 2 and 1. Number 2 got a new email address but kept the name, and
  // so the place.
  expect(ContactStore.all().map(({ id }) => id)).toEqual([5, 4, 6, 2, 1, 7]);
});

it('finds people by how a name begins, then by what it holds, and never by half an id', () => {
  const contact_type = 'organization' as const;
  receive(
    person(1, 'Joan'),
    person(2, 'Bob', { contact_type }),
    person(7, 'Anna', { mobile_phone: '15550100000' }),
    person(4, 'Zed', { username: 'andy' }),
  );
  // Zed is found by the username andy, which begins with the letters, and so comes before Joan,
  // whose name only holds them.
  expect(names(ContactStore.search('AN'))).toEqual(['Anna', 'Zed', 'Joan']);
  expect([names(ContactStore.all('organization')), names(ContactStore.all('company_host'))]).toEqual([
    ['Bob'],
    [],
  ]);
  // Empty numbers are passed over, and the last is compared by its digits: 15550100000.
  expect(ContactStore.findByPhone('', null, '+1 (555) 010-0000')?.name).toBe('Anna');
  // Three of these people have no phone number, and an empty search must not find them. The text
  // 7c9e begins like the id 7 but isn't that number.
  expect([
    ContactStore.findByPhone('', null),
    ContactStore.findByEmail(''),
    ContactStore.find('7c9e'),
  ]).toEqual([undefined, undefined, undefined]);
  expect([ContactStore.find('7')?.name, ContactStore.findByEmail('7@X.example')?.name]).toEqual([
    'Anna',
    'Anna',
  ]);
});

it('shows somebody new at once, and knows them by their number when the service has answered', async () => {
  await ContactActions.getAll();
  const confirmed = vi.fn();
  const end = ContactStore.listen('CREATE', confirmed);
  const created = ContactActions.create({
    name: 'Nora Lind',
    email: 'nora@lind.example',
    mobile_phone: '+46 1',
  });
  // Nothing has been awaited since the contact was created, so this is the entry from before the
  // service's answer.
  expect(ContactStore.findCreated(created!._uuid)?.name).toBe('Nora Lind');
  // The same address in other letters is turned down at once, while the first request is still
  // open.
  expect(ContactActions.create({ name: 'Nora', email: 'NORA@lind.example' })).toBeUndefined();
  await ContactActions.whenCreated();
  end();
  // The service's number has joined the client's _uuid in one single event, and the phone number
  // has come back as digits.
  expect(confirmed.mock.calls).toEqual([
    [
      expect.objectContaining({ _uuid: created!._uuid, id: expect.any(Number), mobile_phone: '461' }),
      undefined,
    ],
  ]);
  expect(ContactStore.pending()).toEqual([]);
  expect(ContactStore.search('nora')).toHaveLength(1);
});

it('keeps somebody who was added while the list was on its way', async () => {
  await ContactActions.getAll();
  // A list from before Rita exists, held back to be handed out late.
  const late = await fetch('/address_book/', {});
  answer = async () => {
    // Cleared first, so that the request which adds Rita, and the second one for the list, reach
    // the service.
    answer = undefined;
    await ContactActions.add({ name: 'Rita Quick', email: 'rita@quick.example' });
    return late;
  };
  await ContactActions.getAll();
  expect(ContactStore.search('rita quick')).toHaveLength(1);
});

// The status, the error that the caller gets, and how many reports are sent. A refusal is an
// ordinary answer and isn't reported; a 500 is.
it.each([
  [409, 'errors.contact.create_duplicate', 0],
  [422, expect.objectContaining({ message: 'no' }), 0],
  [500, 'errors.contact.create', 1],
])('forgets somebody whom the service refused with %i', async (status, error, reports) => {
  const failed = vi.fn();
  const end = ContactStore.listen('ERROR', failed);
  answer = async () => Response.json({ error: 'no' }, { status });
  expect(await ContactActions.add({ name: 'Kim', email: 'kim@x.example' })).toEqual({ error });
  end();
  // The contact that was shown at once is gone again, and the error was told once.
  expect([failed.mock.calls, ContactStore.all()]).toEqual([[[error]], []]);
  expect(errorReporter.sendError).toHaveBeenCalledTimes(reports);
});

it("doesn't give one person's new contact to the next who signs in", async () => {
  // Not awaited, so that the sign-out falls between the request and its answer.
  const outcome = ContactActions.add({ name: 'Late', email: 'late@x.example' });
  dispatch({ type: 'ACCOUNT_SIGN_OUT' });
  await outcome;
  expect(ContactStore.all()).toEqual([]);
});

it('imports people from files, each once', async () => {
  await ContactActions.getAll();
  const upload = (name: string, text: string) =>
    ContactActions[name.toLowerCase().endsWith('csv') ? 'importCsv' : 'importVcard'](new File([text], name));
  const table = [
    'First Name,Last Name,E-mail Address,Mobile Phone',
    '"Berg, Dr.",Jan,jan@berg.example,+47 22 22',
    'Ada,Again,ADA.BLOM@papermill.example,',
    'Jan,Twice,jan@berg.example,',
    'Nobody,,,',
  ].join('\r\n');
  const { data } = await upload('People.CSV', table);
  expect([names(data!.contacts), data!.left_out]).toEqual([
    ['Berg, Dr. Jan'],
    [
      'Line 4 (Jan Twice): Someone else in this file has the same email address.',
      'Line 5 (Nobody): Enter an email address or a phone number.',
    ],
  ]);
  // In the first card =C3=85s is Ås, and the = at the end of a line joins it to =42o, which is Bo;
  // the family name stands first. In the second the comma is escaped, and the folded line loses
  // one of its two spaces.
  const cards = [
    'BEGIN:VCARD\nVERSION:2.1\nN;CHARSET=UTF-8;ENCODING=QUOTED-PRINTABLE:=C3=85s;=\n=42o;;;\nTEL;CELL:070 5\nEND:VCARD',
    'BEGIN:VCARD\r\nVERSION:3.0\r\nFN:Eva\\, the\r\n  first\r\nitem1.EMAIL;type=INTERNET:eva@x.example\r\nEND:VCARD',
  ].join('\n');
  expect((await upload('card.VCF', cards)).data?.contacts).toMatchObject([
    { name: 'Bo Ås', mobile_phone: '0705' },
    { name: 'Eva, the first', email: 'eva@x.example' },
  ]);
  expect(ContactStore.search('eva')).toHaveLength(1);
  // The content is a proper table, but the ending of the name isn't that of one.
  expect(await ContactActions.importCsv(new File([table], 'contacts.txt'))).toEqual({
    error: 'validations.contacts.invalid_file_format',
  });
  expect(await upload('empty.csv', '')).toMatchObject({
    error: { message: 'There are no people in this file.' },
  });
});

it('keeps groups of people, without those who are gone', async () => {
  await Promise.all([ContactActions.getAll(), GroupActions.getAll()]);
  const [ada, elias] = ['Ada Blom', 'Elias Stern'].map(
    (name) => ContactStore.findAllByName(name)[0]!.id as number,
  );
  // Nobody has the number 999999, so it is missing from the members below.
  const { data } = await GroupActions.create({ name: 'a team', members: [ada!, 999_999] });
  expect(GroupStore.all()).toMatchObject([
    { name: 'a team', members: [ada] },
    { name: 'Printers', members: [ada, elias] },
  ]);
  await GroupActions.update({ id: data!.id, name: 'b'.repeat(255), members: [ada!, elias!] });
  // One letter over the limit of 255. The empty list of members must be refused along with the
  // name, or Elias would be missing below.
  expect(await GroupActions.update({ id: data!.id, name: 'b'.repeat(256), members: [] })).toHaveProperty(
    'error',
  );
  // Only the contact is deleted. The client's groups must lose Ada without being fetched again.
  await ContactActions.delete({ id: ada! });
  expect(GroupStore.find(data!.id)?.members).toEqual([elias]);
  expect(names(ContactStore.getContactsForGroup(GroupStore.find(data!.id)!))).toEqual(['Elias Stern']);
  // the service has taken them out as well
  await GroupActions.getAll();
  expect(GroupStore.find(data!.id)?.members).toEqual([elias]);
  await GroupActions.delete(GroupStore.find(data!.id)!);
  expect(names(GroupStore.all())).toEqual(['Printers']);
});

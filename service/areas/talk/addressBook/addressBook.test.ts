/*
 * Drives the address book through real requests to one running service, then checks the answers
 * and, where these don't tell enough, the service's own tables and meetings. Visitors sign in as
 * people of the test data or come as guests. The service is shared by all tests and nothing is
 * reset between them, so contacts, groups and changed accounts stay for the tests that follow.
 */
import { afterAll, beforeAll, expect, it } from 'vitest';
import { startTestService, Visitor } from '../../../testing';
import { comings } from '../../calls/meetings/attendance';
import { newParticipant } from '../../calls/meetings/Participant';

let service: Awaited<ReturnType<typeof startTestService>>;
beforeAll(async () => {
  service = await startTestService();
});
afterAll(() => service.close());

const signedIn = (username: string) => Visitor.open(service, username);

it('lets nobody touch the contacts and groups of others', async () => {
  const [hanna, marta, guest] = [
    await signedIn('hanna@northlight.example'),
    await signedIn('marta@northlight.example'),
    await Visitor.open(service),
  ];
  const [ada] = service.tables.contacts.find({ name: 'Ada Blom' });
  const [printers] = service.tables.contact_groups.find();
  // With no account and only a company, this contact belongs to the directory of company 1. It
  // goes straight into the table.
  const kept = service.tables.contacts.put({
    id: service.newId(),
    account_id: null,
    organization_id: 1,
    name: 'Reception',
    email: 'reception@northlight.example',
    mobile_phone: null,
  });
  // Somebody signed in hears that there is no such record, while a guest is asked to sign in.
  for (const [visitor, status] of [
    [marta, 404],
    [guest, 401],
  ] as const) {
    const answers = [
      await visitor.put(`/address_book/${ada!.id}`, { name: 'Mine' }),
      await visitor.delete(`/address_book/${ada!.id}`),
      await visitor.put(`/group/${printers!.id}`, { name: 'Mine', group_data: '[]' }),
      await visitor.delete(`/group/${printers!.id}`),
    ];
    expect(answers.map((answer) => answer.status)).toEqual([status, status, status, status]);
  }
  // the company's own contacts are everybody's to see, and nobody's to change
  const { body } = await hanna.get('/address_book/');
  expect(body).toContainEqual(expect.objectContaining({ id: kept.id, contact_type: 'organization' }));
  // Hanna could just read this contact, yet deleting it is answered as if it weren't there.
  expect((await hanna.delete(`/address_book/${kept.id}`)).status).toBe(404);

  const { body: group } = await marta.post('/group/', {
    name: 'Spies',
    group_data: [{ id: ada!.id }, { id: kept.id }],
  });
  // Ada is in the book of somebody else, so her id is dropped without an error; the company's
  // contact stays.
  expect(group.members).toEqual([kept.id]);
  // renamed in a window that was opened before somebody was added
  const late = { name: 'Friends', group_data: '[]', known_members: [] };
  // The empty group_data removes only members the window knew of. It knew none, so the company's
  // contact stays in the group.
  const { body: renamed } = await marta.put(`/group/${group.id}`, late);
  expect(renamed.address_book_group).toMatchObject({ name: 'Friends', members: [kept.id] });
  // Without a name in the request, the group keeps the one it has.
  const { body: again } = await marta.put(`/group/${group.id}`, { group_data: '[]', known_members: [] });
  expect(again.address_book_group).toMatchObject({ name: 'Friends', members: [kept.id] });
  const called = await marta.post('/conferences/one_on_one_video_meeting', { contact_id: ada!.id });
  expect(called.status).toBe(404);
});

it('keeps numbers as they are dialled from everywhere', async () => {
  const yuki = await signedIn('yuki@northlight.example');
  const account = service.data.accounts.find(({ person }) => person.email === 'yuki@northlight.example')!;
  const kept = async (country: string, mobile_phone: string) => {
    // This changes the live account, so the next request is read with that country. The calls
    // below must therefore run one after another.
    account.country = country;
    const { body } = await yuki.post('/address_book/', { name: 'Ida', mobile_phone });
    return body[0].mobile_phone;
  };
  // Two of the US numbers have ten digits without a plus, yet only 415 555 0112 gets a 1 in front:
  // length alone doesn't decide. In Germany the 0 of 030 gives way to 49, and a leading 00 is
  // dropped.
  expect([
    await kept('US', '(415) 555-0112'),
    await kept('US', '+41 44 668 18 00'),
    await kept('US', '4930555010'),
    await kept('DE', '030 555010'),
    await kept('DE', '0041 44 668 18 00'),
    await kept('DE', '4930555010'),
  ]).toEqual(['14155550112', '41446681800', '4930555010', '4930555010', '41446681800', '4930555010']);
});

it('opens a meeting for two', async () => {
  const hanna = await signedIn('hanna@northlight.example');
  const [ada] = service.tables.contacts.find({ name: 'Ada Blom' });
  const { body } = await hanna.post('/conferences/one_on_one_video_meeting', { contact_id: ada!.id });
  const meeting = service.data.meetings.find(({ access_code }) => access_code === body.access_code);
  // The list must match in length too: the caller is no participant before coming in.
  expect(meeting?.participants).toMatchObject([{ name: 'Ada Blom', rsvp: 'invited' }]);
});

it('calls a telephone when the caller has come in', async () => {
  const hanna = await signedIn('hanna@northlight.example');
  const target = { country_code: 'DE', phone_number: '4930555010' };
  const { body } = await hanna.post('/conferences/phone_call', target);
  const meeting = service.data.meetings.find(({ access_code }) => access_code === body.access_code)!;
  const telephone = meeting.participants[0]!;
  // The request holds only a number, and the name is found by it. Nothing is dialled yet.
  expect([body.name, telephone.dialout_status]).toEqual(['Ada Blom', null]);
  // The organizer's account_id is what marks this participant as the caller.
  const caller = newParticipant({ id: 1, person_id: 1, name: 'Hanna', account_id: meeting.organizer_id });
  const come = (participant: typeof caller) => {
    for (const hear of comings.of(service)) hear(meeting, participant, 'in');
  };
  // Somebody else coming in must not start the call.
  come(newParticipant({ id: 2, person_id: 2, name: 'Somebody' }));
  expect(telephone.dialout_status).toBeNull();
  come(caller);
  expect(telephone).toMatchObject({ dialout_status: 'new', dialed_by: caller.id });
  expect((await (await Visitor.open(service)).post('/conferences/phone_call', target)).status).toBe(401);
});

it('reads the files that other programs write, and says so when it understands none of it', async () => {
  const yuki = await signedIn('yuki@northlight.example');
  // Answers with the error, else with the lines left out, else with pairs of name and address, so
  // one comparison covers each outcome.
  const send = async (kind: 'csv' | 'vcard', file: string | Uint8Array<ArrayBuffer>) => {
    const body = new FormData();
    body.append(kind === 'csv' ? 'csv_file' : 'vcard', new Blob([file]), 'people');
    const headers = { 'x-csrf-token': yuki.token };
    const answer = await yuki.fetch(`/address_book/${kind}_file_upload`, { method: 'POST', body, headers });
    const { error, contacts, left_out } = await answer.json();
    if (error || left_out.length) return error ?? left_out;
    return contacts.map(({ name, email }: { name: string; email: string }) => [name, email]);
  };
  const table = 'Name\tE-Mail\r\nÅsa Lund\tasa@lund.example\r\n';
  // The same table comes first as UTF-16 with a byte order mark, then as plain UTF-8.
  expect(await send('csv', new Uint8Array(Buffer.from(`\uFEFF${table}`, 'utf16le')))).toEqual([
    ['Åsa Lund', 'asa@lund.example'],
  ]);
  // all of it is known already
  expect(await send('csv', table)).toEqual([]);
  // Ida and Jon share an office number. As both have an address, the number counts only together
  // with the name, so neither is taken for the other; the second time both are known.
  const office =
    'Name,Email,Business Phone\nIda,ida@lund.example,+46 8 555\nJon,jon@lund.example,+46 8 555\n';
  expect([await send('csv', office), await send('csv', office)]).toEqual([
    [
      ['Ida', 'ida@lund.example'],
      ['Jon', 'jon@lund.example'],
    ],
    [],
  ]);
  for (const [country, titles] of [
    ['de', 'Vorname;Nachname;E-Mail-Adresse'],
    ['fr', 'Prénom;Nom;Adresse de messagerie'],
    ['es', 'Nombre;Apellidos;Correo electrónico'],
  ])
    expect(await send('csv', `${titles}\nAnna;Smit;anna@smit.${country}\n`)).toEqual([
      ['Anna Smit', `anna@smit.${country}`],
    ]);
  expect(await send('csv', 'Name,E-Mail\nnobody,nowhere\n')).toEqual([
    'Line 2 (nobody): This is not an email address.',
  ]);
  expect(await send('csv', 'Name,E-Mail\n')).toBe('There are no people in this file.');
  // One line too many is refused, even though all of them name the same person.
  expect(await send('csv', `Name,E-Mail\n${'Ole,ole@fjord.example\n'.repeat(10_001)}`)).toBe(
    'A file can have 10000 people. Put the others into a second file.',
  );

  // Only the first "name;" is replaced, which makes the second column the address. With 100,000
  // columns and 9,000 empty rows, visiting each cell would mean 900 million steps, and the test
  // has ten seconds.
  const wide = `${'name;'.repeat(100_000)}\n${';\n'.repeat(9_000)}Ole;ole@fjord.example\n`;
  expect(await send('csv', `${wide.replace('name;', 'name;email;')}`)).toEqual([
    ['Ole', 'ole@fjord.example'],
  ]);

  // a large picture comes in many short lines, and nobody else waits for it
  const picture = `PHOTO;ENCODING=b:x\r\n${' abcd\r\n'.repeat(300_000)}`;
  // The two bytes of "Å", C3 and 85, lie on different lines, so lines must be joined before the
  // bytes are decoded. The name below splits its "ö" likewise.
  const words = 'NOTE;ENCODING=QUOTED-PRINTABLE:=C3=\r\n=85=\r\nsa\r\n'.repeat(2);
  const name = 'N;CHARSET=UTF-8;ENCODING=QUOTED-PRINTABLE:L=C3=\r\n=B6f;Bo\r\n';
  const card = `BEGIN:VCARD\r\n${picture}${words}${name}EMAIL:bo@lof\r\n .example\r\nEND:VCARD\r\n`;
  expect(await send('vcard', card)).toEqual([['Bo Löf', 'bo@lof.example']]);
}, 10_000);

it('has room for so many people that nobody else waits for them', async () => {
  const oskar = await signedIn('oskar@northlight.example');
  const send = async (first: number) => {
    const lines = Array.from({ length: 10_000 }, (_, index) => `P,p${first + index}@crowd.example`);
    const body = new FormData();
    body.append('csv_file', new Blob([`Name,Email\n${lines.join('\n')}`]), 'people');
    const headers = { 'x-csrf-token': oskar.token };
    return (await oskar.fetch('/address_book/csv_file_upload', { method: 'POST', body, headers })).status;
  };
  // The second file overlaps the first by 1,000 people, which makes 19,000. The third would add
  // 10,000 and pass the limit of 20,000. The last brings nobody new, so it fits even in a nearly
  // full book.
  expect([await send(0), await send(9_000), await send(19_000), await send(0)]).toEqual([200, 200, 422, 200]);
});

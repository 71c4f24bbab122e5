/*
 * Tests the drive's lists, sizes, retention and limits through requests to one running service,
 * and now and then through its tables and functions directly. All tests share that service, so
 * files, policies and meetings put in by one are still there for the next. Those that count exact
 * bytes or files therefore empty `driveFiles` first, or start from the numbers that the service
 * reports. Most files belong to the account at place `owner`; `stranger` is the second one.
 */
import { existsSync } from 'node:fs';
import { afterAll, beforeAll, expect, it } from 'vitest';
import { startTestService, Visitor } from '../../../testing';
import { newMeeting } from '../../calls/meetings/Meeting';
import { checkShare } from '../driveFiles/checkShare';
import { keepRecording, newFile, removeFile } from '../driveFiles/keptFiles';
import type { StoredFile } from '../driveFiles/StoredFile';
import { dayBefore, outlived } from './keepClean';
import { billedFile } from './StoredSpan';

let service: Awaited<ReturnType<typeof startTestService>>;
beforeAll(async () => {
  service = await startTestService();
  // The first test counts on exactly 31 library files, so any that are there from the start have
  // to go.
  service.tables.driveFiles.remove({ content_library: true });
});
afterAll(() => service.close());

const enter = (username: string) => Visitor.open(service, username);
const daysAgo = (days: number) => new Date(Date.now() - days * 24 * 3600_000).toISOString();
/**
 * Places in `data.accounts`, not ids.
 */
const [owner, stranger] = [0, 1];
const account = (place: number) => service.data.accounts[place]!;
/**
 * Writes a row straight into the table, past the checks that a request would meet. Unless `more`
 * says otherwise, it is a library file of 100 bytes that belongs to the owner.
 */
const put = (filename: string, more: Partial<StoredFile> = {}) =>
  service.tables.driveFiles.put(
    newFile(service, {
      filename,
      person_id: account(owner).person.id,
      account_id: account(owner).id,
      size: 100,
      content_library: true,
      ...more,
    }),
  );

it('lists one’s own files page by page, in order, found by their names, the trash apart', async () => {
  const [mine, other] = [
    await enter(account(owner).person.email),
    await enter(account(stranger).person.email),
  ];
  // Each size equals its number, so the order by size is known: after the 5000 bytes of
  // Strategy.pdf comes Plan 30.
  for (let number = 1; number <= 30; number++) put(`Plan ${number}.txt`, { size: number });
  put('Strategy.pdf', { size: 5000 });
  // The names mislead: `first` went into the trash two days ago and `last` one day ago, so the
  // trash, latest first, lists `last` before `first`.
  const [first, last] = [
    put('Old plan.txt', { added_to_trash_at: daysAgo(2) }),
    put('Older plan.txt', { added_to_trash_at: daysAgo(1) }),
  ];
  const read = async (who: Visitor, query: string) => {
    const { body, headers } = await who.get(`/drive_files?${query}`);
    return [headers.get('total'), body.map(({ filename }: StoredFile) => filename)];
  };
  const library = 'file_type=content_library&order_by=';
  expect(await read(mine, `${library}size&per_page=2`)).toEqual(['31', ['Strategy.pdf', 'Plan 30.txt']]);
  // 31 files in pages of ten leave one for page 4, and with the newest first that is the one put
  // in first.
  expect(await read(mine, `${library}date&per_page=10&page=4`)).toEqual(['31', ['Plan 1.txt']]);
  // The plus stands for a space, and capitals make no difference.
  expect(await read(mine, `${library}date&filename=PLAN+29`)).toEqual(['1', ['Plan 29.txt']]);
  expect(await read(mine, 'file_type=trash&order_by=date')).toEqual(['2', [last.filename, first.filename]]);
  expect(await read(other, `${library}date`)).toEqual(['0', []]);

  // restored with others that aren't theirs: nothing happens
  const records = [{ id: first.id, added_to_trash_at: null }];
  expect((await other.put('/drive_files', { records })).status).toBe(404);
  await mine.put('/drive_files', { records });
  expect(await read(mine, 'file_type=trash')).toEqual(['1', [last.filename]]);
  // `first` has been restored just before, so emptying the trash may take only `last`.
  await mine.delete('/drive_files', { records: 'trash_delete_all' });
  expect(service.tables.driveFiles.get(last.id)).toBeUndefined();
  expect(service.tables.driveFiles.get(first.id)).toBeDefined();
});

it('keeps a recording in its owner’s drive, opens it by its link, and deletes its bytes with it', async () => {
  const mine = await enter(account(owner).person.email);
  const storage_key = service.files.newKey('call.mp4');
  // The recording is given no size. The 15 expected below is the length of these bytes, so they
  // have to be stored before `keepRecording` runs.
  await service.files.write(storage_key, Buffer.from('moving pictures'));
  const recording = { filename: 'Weekly call.mp4', storage_key, recording_id: 7, conference_call_id: 8 };
  const file = keepRecording(service, { account: account(owner), ...recording });
  const [listed] = (await mine.get('/drive_files?file_type=recordings')).body;
  expect(listed).toMatchObject({ id: file.id, uploaded: true, size: 15, recording_id: 7 });

  // Opened without a name, so nobody is signed in: the key in the link is enough.
  const anybody = await Visitor.open(service);
  // A function, because the link is asked twice: first it redirects to the bytes, and once the
  // file is in the trash it answers 404.
  const open = () => anybody.fetch(`/drive_files/shared/${file.key}`);
  const shown = await anybody.fetch((await open()).headers.get('location')!);
  expect(await shown.text()).toBe('moving pictures');
  await mine.put(`/drive_files/${file.id}`, { added_to_trash_at: 'now' });
  expect((await open()).status).toBe(404);

  removeFile(service, service.tables.driveFiles.get(file.id)!);
  // The bytes may still be there when `removeFile` returns, so this asks again until they are
  // gone.
  await expect.poll(() => existsSync(service.files.path(storage_key))).toBe(false);
  // the bill still knows it
  expect(service.tables.storedSpans.get(file.id)).toMatchObject({ size: 15, deleted_at: expect.any(String) });
});

it('says how much room files take, to their owner and to administrators of the company', async () => {
  // An empty condition matches every row, so the sums below come from the next two files alone.
  service.tables.driveFiles.remove({});
  put('a.txt', { size: 1000, added_to_trash_at: daysAgo(1) });
  put('b.mp4', { size: 500, content_library: false, recording_id: 1 });
  const mine = await enter(account(owner).person.email);
  const [own] = (await mine.get('/accounts/storage_size')).body;
  // The trashed file counts twice on purpose: its 1000 bytes are in the library's size and so in
  // the total of 1000 + 500, and `trash_size` shows them once more without adding to it.
  expect(own).toMatchObject({
    recordings_size: 500,
    content_library_size: 1000,
    shared_during_meetings_size: 0,
    total_size: 1500,
    trash_size: 1000,
  });
  const administrator = service.data.accounts.find(({ role }) => role === 'reseller_admin')!;
  const plain = service.data.accounts.find(
    ({ role }) => role !== 'reseller_admin' && role !== 'organization_admin',
  )!;
  const [lead, host] = [await enter(administrator.person.email), await enter(plain.person.email)];
  // One host per page, largest first, brings the owner, who alone has files now. The `total`
  // header still sums up all hosts of the company.
  const address = `/accounts/storage_size?organization_id=${account(owner).organization_id}&per_page=1`;
  const { headers, body } = await lead.get(address);
  expect([headers.get('total'), body]).toMatchObject(['1500', [{ id: account(owner).id, total_size: 1500 }]]);
  for (const path of [
    address,
    '/files_retentions?organization_id=1',
    '/accounts/billing_storage?year_month=2027-01',
  ])
    expect((await host.get(path)).status).toBe(403);
});

it('lets go what has lain there for as long as it may', async () => {
  const company = account(owner).organization_id;
  const administrator = service.data.accounts.find(({ role }) => role === 'reseller_admin')!;
  const lead = await enter(administrator.person.email);
  const [policy] = (await lead.get(`/files_retentions?organization_id=${company}`)).body;
  // The value goes out as text, as a form field would send it, and has to come back as the number
  // 1.
  const sent = { ...policy, recordings_value: '1', recordings_interval: 'month' };
  // Zero is below the smallest value allowed, so the whole policy is refused; null is what stands
  // for no limit.
  expect((await lead.put(`/files_retentions/${company}`, { ...sent, recordings_value: 0 })).status).toBe(422);
  expect((await lead.put(`/files_retentions/${company}`, sent)).body.recordings_value).toBe(1);

  // nothing runs in between: the service itself looks for such files too
  service.tables.driveFiles.remove({});
  // 40 days are longer than any month, so the policy of one month applies whatever today's date
  // is.
  const old = { created_at: daysAgo(40), content_library: false };
  // Together with the file thrown away 13 days ago, the first one holds the trash's term between
  // 13 and 15 days.
  const gone = [
    put('thrown away', { added_to_trash_at: daysAgo(15) }),
    put('recorded', { ...old, recording_id: 3 }),
    put('never sent', { size: null, created_at: daysAgo(3) }),
  ];
  put('thrown away lately', { added_to_trash_at: daysAgo(13) });
  // Age alone doesn't remove a library file that has its size: no retention rule covers it.
  put('library', { created_at: daysAgo(400) });
  put('shared', { ...old, conference_call_id: 5 });
  // `outlived` looks through the trash first, then for files never sent, then by each company's
  // rule, hence this order.
  expect(outlived(service, new Date()).map(({ id }) => id)).toEqual(
    [gone[0], gone[2], gone[1]].map((file) => file!.id),
  );
});

it('counts months and their parts', () => {
  // Three months back from 31 May gives 31 February, which JavaScript turns into 3 March;
  // `dayBefore` then steps back to 28 February. The times have no zone because it counts in local
  // time.
  expect(dayBefore(new Date('2027-05-31T10:00:00'), 3, 'month')).toBe(
    new Date('2027-02-28T10:00:00').toISOString(),
  );
  const [from, to] = [new Date('2027-04-01T00:00:00Z'), new Date('2027-05-01T00:00:00Z')];
  const file = { id: 1, account_id: 1, organization_id: 1, filename: 'a', size: 3000 };
  const span = (created_at: string, deleted_at: string | null) =>
    billedFile({ ...file, created_at, deleted_at }, from, to).gb_month;
  // A file that was there all month counts in full. One kept from the 11th to the 21st has ten of
  // April's thirty days: 3000 × 10 / 30 = 1000.
  expect(span('2027-01-01T00:00:00Z', null)).toBe(3000);
  expect(span('2027-04-11T00:00:00Z', '2027-04-21T00:00:00Z')).toBe(1000);
});

it('takes no more files than there is room for, however many were announced before', async () => {
  const mine = await enter(account(stranger).person.email);
  const { total_size, storage_limit } = (await mine.get('/accounts/storage_size')).body[0];
  // Leaves exactly five bytes free, whatever the account held before.
  put('Films.zip', {
    account_id: account(stranger).id,
    person_id: account(stranger).person.id,
    size: storage_limit - total_size - 5,
  });
  const announce = () =>
    mine.post('/drive_files', {
      content_library: true,
      files: [{ filename: 'a.txt' }, { filename: 'b.txt' }],
    });
  const { body: files } = await announce();
  // Sends five bytes, then reports the file as uploaded, and gives the status of both answers.
  const send = async ({ upload_url, id }: { upload_url: string; id: number }) => [
    (await mine.fetch(upload_url, { method: 'PUT', body: '12345' })).status,
    (await mine.put(`/drive_files/${id}`, { uploaded: true })).status,
  ];
  // The files go one after the other: the first fills the drive to its limit, which is still
  // allowed, and the second finds no room. Sent side by side, either might win.
  expect([await send(files[0]), await send(files[1])]).toEqual([
    [204, 200],
    [409, 409],
  ]);
  // With the drive full, even an announcement that names no size is refused.
  expect((await announce()).status).toBe(409);

  // nor films that they bring themselves; what they share with others has room of its own
  const meeting = newMeeting(account(stranger), { id: service.newId(), access_code: '9000000001' });
  service.data.meetings.push(meeting);
  const film = { conference_call_id: meeting.id, size: 100 };
  expect((await mine.post('/recordings', film)).status).toBe(409);
  const shared = put('Shared.txt', {
    account_id: account(stranger).id,
    content_library: false,
    size: null,
  });
  // Shared files are measured against their own sum, so 100 bytes fit although the drive is full.
  // One byte more than the limit never fits.
  expect(() => checkShare(service, shared, 100)).not.toThrow();
  expect(() => checkShare(service, shared, storage_limit + 1)).toThrow('too little room');
});

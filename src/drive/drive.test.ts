/*
 * Checks the lists of files against a faked cable and mocked requests: how news, late answers,
 * deletions, paging and uploads change what `sliceStore` holds. Records go in through the channel,
 * `followFiles` or actions of a list, and are mostly read back through `getAll`, so with their
 * derived fields. The lists and the store are shared by the tests and aren't reset in between.
 * What one test leaves in a list is there for the next, so the order of the tests and the ids they
 * use matter.
 */
import { expect, it, vi } from 'vitest';
import { fakeCable } from '@/core/channels/fakeCable';
import { dispatch } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import { sliceStore } from '@/core/slices';
import { followFiles } from './driveFiles';
import {
  contentLibraryFiles,
  type DriveFileRecord,
  DriveFilesChannel,
  DriveFilesSlice,
  participantFiles,
  recordingsFiles,
  sharedDuringMeetingsFiles,
  trashFiles,
} from './index';

const file = (id: number, more: Partial<DriveFileRecord> = {}): DriveFileRecord => ({
  id,
  filename: `${id}.pdf`,
  mimetype: 'application/pdf',
  ...more,
});
const held = (list: DriveFilesSlice) => list.getAll()(sliceStore.getState());

it('tells what a file is good for', () => {
  // Each row gives the fields, then the expected `isPresentable` and `isAVFile`. Audio can be
  // presented even while 'processing', other types only once 'ready'. A null type is tested as
  // empty text and matches neither pattern.
  const cases = [
    [{ mimetype: 'audio/mpeg', presentation_status: 'processing' }, true, true],
    [{ presentation_status: 'processing' }, false, false],
    [{ presentation_status: 'ready' }, true, false],
    [{ mimetype: null }, false, false],
  ] as const;
  expect(
    cases.map(([more]) => {
      const { isPresentable, isAVFile } = DriveFilesSlice.transformFile(file(1, more));
      return [isPresentable, isAVFile];
    }),
  ).toEqual(cases.map(([, ...flags]) => flags));
});

it('follows a file in every list that holds it, and never back to before it was done', () => {
  const cable = fakeCable();
  DriveFilesChannel.subscribe({ account_token: 't' });
  const lists = [participantFiles, sharedDuringMeetingsFiles];
  for (const list of lists)
    sliceStore.dispatch(list.addRecords([file(1, { uploadPercentage: 40 }), file(2)]));
  const done = file(1, { uploaded: true, presentation_status: 'ready' });
  cable.push('DriveFilesChannel', { event: 'UPDATE', record: done });
  // Answers from before that, one to the upload and one to a reading of the list.
  sliceStore.dispatch(
    participantFiles.updateRecord(file(1, { uploaded: true, presentation_status: 'processing' })),
  );
  // This record lacks `uploaded`, so `laterOf` keeps the held one whole. The 'processing' answer
  // before it is taken over, but with the held 'ready' put back in.
  sliceStore.dispatch(sharedDuringMeetingsFiles.addRecords([file(1)]));
  for (const list of lists)
    expect(held(list).map(({ uploaded, presentation_status: status }) => [uploaded, status])).toEqual([
      [undefined, undefined],
      [true, 'ready'],
    ]);
  cable.push('DriveFilesChannel', { event: 'DELETE', record: { id: 2 } });
  // Empties only the list made with `ofMeeting`, so file 1 outlives the meeting in the other one.
  dispatch({ type: 'RESET_CONFERENCE_CALL_STORES' });
  expect(lists.map((list) => held(list).map(({ id }) => id))).toEqual([[], [1]]);
  vi.restoreAllMocks();
});

it('takes a file into the trash before the trash was read', () => {
  // `day` must be a single digit, or the date can't be parsed.
  const thrown = (id: number, day: number) => file(id, { added_to_trash_at: `2027-01-0${day}T10:00:00Z` });
  sliceStore.dispatch(trashFiles.addRecordsBeforeLoaded([thrown(1, 3)]));
  expect(trashFiles.isLoaded()(sliceStore.getState())).toBe(false);
  sliceStore.dispatch(trashFiles.addRecords([thrown(5, 1), thrown(4, 2), thrown(1, 3)]));
  // Sorted by the time of throwing away, day 3 before 2 before 1, which here is the reverse of the
  // order by id. File 1 came twice and is held once.
  expect(held(trashFiles).map(({ id }) => id)).toEqual([1, 4, 5]);
});

it('keeps saying that an upload failed, whatever the service still believes, until the file is there', () => {
  sliceStore.dispatch(participantFiles.addRecords([file(7, { uploadFailed: true })]));
  // The first answer isn't uploaded, so `laterOf` carries the held failure over into it. The
  // second is uploaded and replaces the record as it is, without the flag.
  const states = [{ uploaded: false }, { uploaded: true }].map((more) => {
    sliceStore.dispatch(participantFiles.addRecords([file(7, more)]));
    return held(participantFiles).find(({ id }) => id === 7)?.uploadFailed;
  });
  expect(states).toEqual([true, undefined]);
});

it('takes back one file while another is still being taken back', async () => {
  const remove = vi.spyOn(RequestHelper, 'deleteJSON').mockImplementation(async (path) => {
    return { id: Number(path.split('/').at(-1)) } as never;
  });
  sliceStore.dispatch(participantFiles.addRecords([file(30), file(31)]));
  await Promise.all([30, 31].map((id) => sliceStore.dispatch(participantFiles.delete({ id }))));
  // File 7 from the test before is still in this list, hence the filter.
  expect(held(participantFiles).filter(({ id }) => id >= 30)).toEqual([]);
  remove.mockRestore();
});

const page = (records: DriveFileRecord[], number: number, total: number) => ({
  data: records,
  page: number,
  per_page: 2,
  total,
});

it('skips nothing of a list from which files were thrown away, and keeps what is on its way', async () => {
  const list = contentLibraryFiles;
  const asked: unknown[] = [];
  // Once 9 is gone, the service's pages shift: 8 and 7, then 6 and 5. The second page is therefore
  // asked for twice, and page 3 would have passed over 5.
  const answers = [
    page([file(9), file(8)], 1, 6),
    page([file(7), file(6)], 2, 6),
    page([file(6), file(5)], 2, 5),
  ];
  const get = vi.spyOn(RequestHelper, 'getJSON').mockImplementation(async (_, params) => {
    asked.push((params as { page: number }).page);
    return answers[asked.length - 1] as never;
  });
  const next = () => list.getNextPage()(sliceStore.getState());
  const read = () => sliceStore.dispatch(list.fetch({ page: next(), order_by: 'date' }));
  // an upload into a list that was never read doesn't count as a reading
  sliceStore.dispatch(list.addRecords([file(20, { uploaded: false })]));
  expect(next()).toBe(1);
  await read();
  await read();
  followFiles([file(9, { content_library: true, added_to_trash_at: '2027-01-01T10:00:00Z' })]);
  // Page 2 was read last and one file was removed, at two to a page: 2 + 1 - ceil(1 / 2) = 2. File
  // 6 comes again and is merged by its id.
  expect(next()).toBe(2);
  await read();
  expect(asked).toEqual([1, 2, 2]);
  expect(held(list).map(({ id }) => id)).toEqual([20, 8, 7, 6, 5]);
  expect(held(trashFiles).map(({ id }) => id)).toContain(9);
  followFiles([file(9, { content_library: true, added_to_trash_at: null })]);
  expect(held(list).map(({ id }) => id)).toEqual([20, 9, 8, 7, 6, 5]);
  // Only files whose `uploaded` is exactly false survive; the others here have none at all.
  sliceStore.dispatch(list.clear());
  expect(held(list).map(({ id }) => id)).toEqual([20]);
  get.mockRestore();
});

it('brings a list up to date while people look at it, and keeps what has come and gone since it asked', async () => {
  const list = recordingsFiles;
  const recording = (id: number, more = {}) => file(id, { recording_id: id, uploaded: true, ...more });
  const get = vi.spyOn(RequestHelper, 'getJSON');
  get.mockResolvedValueOnce(page([recording(4), recording(3)], 1, 3) as never);
  await sliceStore.dispatch(list.fetch({ page: 1, order_by: 'date' }));
  let answer: (page: never) => void = () => {};
  get.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  // Runs up to its first request at once, so it has noted 4 and 3 as known before the changes
  // below.
  const reading = list.readAgain({}, () => true);
  followFiles([recording(6), recording(3, { added_to_trash_at: '2027-01-01T10:00:00Z' })]);
  expect(held(list).map(({ id }) => id)).toEqual([6, 4]);
  // 4 is gone, 5 is new; nobody has told
  answer(page([recording(5), recording(3)], 1, 5) as never);
  await reading;
  // 6 wasn't known when the question was asked, so it stays though the answer lacks it. 5 is new
  // in the answer. 4 was known and is missing there, so it goes; 3 is in the answer but was thrown
  // away meanwhile, so it stays out.
  expect(held(list).map(({ id }) => id)).toEqual([6, 5]);
  // The new reading sets `removed` back to 0, so 1 + 1 - 0 = 2. With the removal of 3 still
  // counted, page 1 would be asked for again.
  expect(list.getNextPage()(sliceStore.getState())).toBe(2);
  get.mockRejectedValueOnce(new Error('offline'));
  await list.readAgain({}, () => true);
  expect(held(list)).toHaveLength(2);
  get.mockRestore();
});

it('sends three files at a time, leaves out those that were given up, and sends failed ones again', async () => {
  const list = contentLibraryFiles;
  // File 20 is left from the paging test, as clearing keeps unfinished uploads.
  sliceStore.dispatch(list.deleteRecords([{ id: 20 }]));
  const going: { url: string; end: () => void; fail: () => void }[] = [];
  vi.spyOn(RequestHelper, 'uploadFile').mockImplementation((url, _, __, end, fail) => {
    going.push({ url, end: end as () => void, fail: fail as () => void });
  });
  vi.spyOn(RequestHelper, 'postJSON').mockResolvedValue(
    [1, 2, 3, 4, 5].map((id) => file(id, { uploaded: false, upload_url: `/${id}` })) as never,
  );
  vi.spyOn(RequestHelper, 'putJSON').mockImplementation(
    async (path) => file(Number(path.split('/').pop()), { uploaded: true }) as never,
  );
  const files = [1, 2, 3, 4, 5].map((id) => new File(['a'], `${id}.pdf`));
  await sliceStore.dispatch(list.uploadFiles({ files }));
  const urls = () => going.map(({ url }) => url);
  expect(urls()).toEqual(['/1', '/2', '/3']);
  // 4 is still waiting for its turn. When the failure of 1 frees a place, it is passed over and 5
  // is sent.
  sliceStore.dispatch(list.deleteRecord({ id: 4 }));
  going[0]!.fail();
  await vi.waitFor(() => expect(urls()).toEqual(['/1', '/2', '/3', '/5']));
  const first = () => held(list).find(({ id }) => id === 1);
  expect([first()?.uploadFailed, list.canUploadAgain(1)]).toEqual([true, true]);
  sliceStore.dispatch(list.uploadAgain(1));
  expect(first()?.uploadFailed).toBe(false);
  // Ends 2, 3 and 5; the first entry has already failed. Only then is there room for the second
  // attempt at 1, which becomes the fifth entry.
  for (const { end } of going.slice(1)) end();
  await vi.waitFor(() => expect(urls()).toHaveLength(5));
  going[4]!.end();
  await vi.waitFor(() => expect(first()?.uploaded).toBe(true));
  vi.restoreAllMocks();
});

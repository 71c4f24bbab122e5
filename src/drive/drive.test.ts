import { expect, it, vi } from 'vitest';
import { fakeCable } from '@/core/channels/fakeCable';
import { dispatch } from '@/core/dispatcher';
import { sliceStore } from '@/core/slices';
import {
  type DriveFileRecord,
  DriveFilesChannel,
  DriveFilesSlice,
  participantFiles,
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
  sliceStore.dispatch(sharedDuringMeetingsFiles.addRecords([file(1)]));
  for (const list of lists)
    expect(held(list).map(({ uploaded, presentation_status: status }) => [uploaded, status])).toEqual([
      [undefined, undefined],
      [true, 'ready'],
    ]);
  cable.push('DriveFilesChannel', { event: 'DELETE', record: { id: 2 } });
  dispatch({ type: 'RESET_CONFERENCE_CALL_STORES' });
  expect(lists.map((list) => held(list).map(({ id }) => id))).toEqual([[], [1]]);
  vi.restoreAllMocks();
});

it('takes a file into the trash before the trash was read', () => {
  const thrown = (id: number, day: number) => file(id, { added_to_trash_at: `2027-01-0${day}T10:00:00Z` });
  sliceStore.dispatch(trashFiles.addRecordsBeforeLoaded([thrown(1, 3)]));
  expect(trashFiles.isLoaded()(sliceStore.getState())).toBe(false);
  sliceStore.dispatch(trashFiles.addRecords([thrown(5, 1), thrown(4, 2), thrown(1, 3)]));
  expect(held(trashFiles).map(({ id }) => id)).toEqual([1, 4, 5]);
});

it('keeps saying that an upload failed, whatever the service still believes, until the file is there', () => {
  sliceStore.dispatch(participantFiles.addRecords([file(7, { uploadFailed: true })]));
  const states = [{ uploaded: false }, { uploaded: true }].map((more) => {
    sliceStore.dispatch(participantFiles.addRecords([file(7, more)]));
    return held(participantFiles).find(({ id }) => id === 7)?.uploadFailed;
  });
  expect(states).toEqual([true, undefined]);
});

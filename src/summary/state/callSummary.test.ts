// @vitest-environment jsdom
import { expect, it, vi } from 'vitest';
import { CallSummaryTab, PublishingState } from '@/core/constants/recordings';
import { dispatch } from '@/core/dispatcher';
import { RequestError, RequestHelper } from '@/core/requests';
import type { Recording } from '@/recordings/list';
import type { ReceivedCallSummary } from './CallSummary';
import { CallSummaryActions, DocumentFileActions } from './CallSummaryActions';
import { CallSummaryStore } from './CallSummaryStore';
import { RecordingPlayerActions, RecordingPlayerStore } from './RecordingPlayer';

/**
 * Lasts exactly two minutes, on which the expected length of 120 in the last test rests, and
 * belongs to meeting 7 unless a test overrides that.
 */
const recording = (id: number): Recording => ({
  id,
  conference_call_id: 7,
  start_time: '2027-01-05T10:00:00Z',
  end_time: '2027-01-05T10:02:00Z',
  publishing_state: PublishingState.PROCESSING,
  download_link: null,
});
/**
 * `more` is spread last, so a test states just the fields it is about.
 */
const summary = (id: number, more: Partial<ReceivedCallSummary> = {}): ReceivedCallSummary => ({
  id,
  subject: `Meeting ${id}`,
  organizer_id: 1,
  start_time: '2027-01-05T10:00:00Z',
  end_time: '2027-01-05T11:00:00Z',
  duration: 3600,
  is_active: false,
  attendees: [],
  recordings: [],
  chat: [],
  uploaded_documents: [],
  polls: [],
  sentiment: { available: false, positive_segments: 0, negative_segments: 0 },
  tags: [],
  agenda: null,
  ...more,
});
/**
 * Dispatches what a request would, without sending one, so a test decides in which order questions
 * and answers come. The stores live on from test to test; asking for a meeting drops the record of
 * another.
 */
const ask = (id: number) => dispatch({ type: 'CALL_SUMMARY_REQUEST_STARTING', requestType: 'CHANGE', id });
const answer = (id: number, more?: Partial<ReceivedCallSummary>) =>
  dispatch({ type: 'RECEIVE_CALL_SUMMARY', callSummary: summary(id, more) });

it('shows one meeting at a time, whichever answer comes first', () => {
  ask(1);
  answer(1, { agenda: 'Numbers' });
  ask(2);
  // Asking for 2 has already removed 1, before any answer.
  expect(CallSummaryStore.get()).toBeUndefined();
  // The late answer about 1 carries an id that is no longer wanted.
  answer(1, { agenda: 'Numbers' });
  expect(CallSummaryStore.get()).toBeUndefined();
  answer(2);
  // The null agenda shows that the new record replaced the old one and wasn't merged into it.
  expect([CallSummaryStore.get('subject'), CallSummaryStore.get('agenda')]).toEqual(['Meeting 2', null]);
});

it('opens on the transcript when something is searched there, and only then', () => {
  const opened = () => {
    answer(2);
    return CallSummaryStore.getCurrentTab();
  };
  CallSummaryActions.setCurrentTab(CallSummaryTab.TRANSCRIPT, true);
  // The entries are evaluated from left to right: the first answer uses up the search, so the
  // second opens on the attendees.
  expect([opened(), opened()]).toEqual([CallSummaryTab.TRANSCRIPT, CallSummaryTab.ATTENDEES]);
});

it('follows a meeting that goes on, and closes nothing that somebody reads meanwhile', async () => {
  ask(3);
  answer(3, { is_active: true });
  CallSummaryActions.setCurrentTab(CallSummaryTab.CHAT);
  const errors = vi.fn();
  const end = CallSummaryStore.listen('ERROR', errors);
  const get = vi.spyOn(RequestHelper, 'getJSON');
  // A failed connection has no status, so it isn't taken for a refusal and the refresh stays
  // silent.
  get.mockRejectedValueOnce(new TypeError('Failed to fetch'));
  await CallSummaryActions.refresh(3);
  get.mockResolvedValueOnce(summary(3, { agenda: 'More' }));
  await CallSummaryActions.refresh(3);
  // The agenda comes from the second refresh, and the chat is still open because a refresh doesn't
  // choose a tab.
  expect([CallSummaryStore.get('agenda'), CallSummaryStore.getCurrentTab()]).toEqual([
    'More',
    CallSummaryTab.CHAT,
  ]);
  // Has to be checked before the 401 below, which does raise an error.
  expect(errors).not.toHaveBeenCalled();
  get.mockRejectedValueOnce(new RequestError('call_summary.error.not_authorized', 401));
  await CallSummaryActions.refresh(3);
  expect(errors).toHaveBeenCalledWith('call_summary.error.not_authorized');
  end();
  // Without this the replaced `getJSON` would stay in place for the tests that follow.
  get.mockRestore();
});

it('takes a document off the list that somebody else has deleted', async () => {
  const documents = [3, 4].map((doctalk_id) => ({ id: doctalk_id, doctalk_id }));
  ask(2);
  answer(2, { uploaded_documents: documents as never });
  // The removal is dispatched on success alone, so this passes only if a 404 on deleting counts as
  // done: the document is gone either way.
  vi.spyOn(RequestHelper, 'deleteJSON').mockRejectedValue(new RequestError('This document is gone.', 404));
  await DocumentFileActions.removeFile(2, 3);
  expect(CallSummaryStore.get('uploaded_documents')).toEqual([documents[1]]);
});

it('selects the first recording, and keeps the selected one while others change', () => {
  ask(7);
  answer(7, { recordings: [recording(1), recording(2), recording(3)] });
  // Id, index and number of recordings, noted after each step and compared together at the end.
  const seen = () => [
    RecordingPlayerStore.selected?.id,
    RecordingPlayerStore.index,
    RecordingPlayerStore.total,
  ];
  const steps = [seen()];
  RecordingPlayerActions.next();
  steps.push(seen());
  // Deletes one in front of the selected recording: the id stays 2 while its index falls from 1 to
  // 0.
  dispatch({ type: 'RECORDING_DELETED', id: 1 });
  steps.push(seen());
  dispatch({
    type: 'RECORDING_UPDATE_SUCCESS',
    result: { ...recording(2), publishing_state: PublishingState.PUBLISHED, download_link: '/film' },
  });
  // Recording 9 belongs to meeting 8, so the total must stay at 2.
  dispatch({ type: 'RECORDING_UPDATE_SUCCESS', result: { ...recording(9), conference_call_id: 8 } });
  steps.push(seen());
  expect(RecordingPlayerStore.selected?.download_link).toBe('/film');
  // Now the selected one itself goes, and 3, the first of those left, takes its place.
  dispatch({ type: 'RECORDING_DELETED', id: 2 });
  steps.push(seen());
  // Another meeting is asked for: the record is dropped, and with it the selection.
  ask(8);
  steps.push(seen());
  expect(steps).toEqual([
    [1, 0, 3],
    [2, 1, 3],
    [2, 0, 2],
    [2, 0, 2],
    [3, 0, 1],
    [undefined, -1, 0],
  ]);
});

it('waits with another recording until it can play', () => {
  ask(7);
  answer(7, { recordings: [recording(1), recording(2)] });
  const heard: string[] = [];
  // Writes an event and its arguments as one text, such as 'QUEUE_SEEK_TO 40', so that the order
  // across all events can be compared.
  const note = (name: string) => vi.fn((...args: unknown[]) => void heard.push([name, ...args].join(' ')));
  const ends = (['PAUSE', 'PLAY', 'SEEK_TO', 'QUEUE_SEEK_TO', 'QUEUE_PLAY'] as const).map((event) =>
    RecordingPlayerStore.listen(event, note(event)),
  );
  RecordingPlayerActions.setSelected(1);
  RecordingPlayerActions.seekTo(40, false);
  RecordingPlayerActions.queuePlay();
  for (const end of ends) end();
  // Neither PLAY nor SEEK_TO may be heard, as the other recording hasn't loaded. No duration was
  // reported, so the length comes from the recording's own times.
  expect([heard, RecordingPlayerStore.length]).toEqual([['PAUSE', 'QUEUE_SEEK_TO 40', 'QUEUE_PLAY'], 120]);
});

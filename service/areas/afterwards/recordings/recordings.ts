import { Extensions } from '../../../ground/Extensions';
import type { Service } from '../../../ground/service';
import type { Where } from '../../../ground/Table';
import { removeFile } from '../../files/driveFiles/keptFiles';
import type { StoredFile } from '../../files/driveFiles/StoredFile';
import type { Recording, TranscriptSegment } from './Recording';

/** The recordings of a meeting, in the order in which they were made. */
export const recordingsOf = (tables: Service['tables'], conference_call_id: number): Recording[] =>
  tables.recordings.find({ conference_call_id }, { order: 'start_time' });

/** What its owner has thrown away is nowhere but in the trash. */
export function thrownRecordings(
  tables: Service['tables'],
  of: Pick<Where<StoredFile>, 'conference_call_id' | 'recording_id'>,
): ReadonlySet<number | null> {
  const thrown = tables.driveFiles.find({
    recording_id: { not: null },
    ...of,
    added_to_trash_at: { not: null },
  });
  return new Set(thrown.map(({ recording_id }) => recording_id));
}

/** The recordings as people find them afterwards. */
export function shownRecordings(tables: Service['tables'], conference_call_id: number): Recording[] {
  const recordings = recordingsOf(tables, conference_call_id);
  // The drive forgets the meeting of a file when that is deleted, and an episode still plays the recording.
  const thrown = thrownRecordings(tables, { recording_id: recordings.map(({ id }) => id) });
  return recordings.filter(({ id }) => !thrown.has(id));
}

/** Hear of each recording that was added or changed, and of those that are gone. */
export const recordingChanges = new Extensions<(recording: Recording, isGone: boolean) => void>();

const tell = (service: Service, recording: Recording, isGone = false) => {
  for (const hear of recordingChanges.of(service)) hear(recording, isGone);
};

export function addRecording(
  service: Service,
  recording: Pick<
    Recording,
    'conference_call_id' | 'owner_id' | 'organization_id' | 'kind' | 'mimetype' | 'storage_key'
  > &
    Partial<Recording>,
): Recording {
  const added = service.tables.recordings.put({
    id: service.newId(),
    size: null,
    start_time: new Date().toISOString(),
    end_time: null,
    publishing_state: 'recording',
    transcribe: false,
    finished_transcribing: false,
    ...recording,
  });
  tell(service, added);
  return added;
}

/** Changes a recording, and tells everybody who looks at it. Nothing where it is gone. */
export function changeRecording(
  service: Service,
  id: number,
  fields: Partial<Recording>,
): Recording | undefined {
  const changed = service.tables.recordings.change(id, fields);
  if (changed) tell(service, changed);
  return changed;
}

/** Forgets a recording whose file is gone, and what was written down of it. */
export function dropRecording(service: Service, id: number): void {
  const recording = service.tables.recordings.get(id);
  if (!recording) return;
  service.transaction(() => {
    service.tables.recordings.remove({ id });
    service.tables.transcript_segments.remove({ recording_id: id });
  });
  tell(service, recording, true);
}

/** Takes a recording away, with its file, from its owner's drive too. */
export function removeRecording(service: Service, { id, storage_key }: Recording): void {
  const file = service.tables.driveFiles.last({ recording_id: id });
  if (file) removeFile(service, file);
  else service.files.delete(storage_key).catch(console.error);
  dropRecording(service, id);
}

const MONTH = 30 * 24 * 3600;
/** Opens what is left of a meeting to everybody who has the link, guests too ("conf_key" in the address). */
export const summaryKey = ({ tokens }: Pick<Service, 'tokens'>, meetingId: number) =>
  tokens.sign('summary', meetingId, 12 * MONTH);
export const opensSummary = ({ tokens }: Pick<Service, 'tokens'>, meetingId: number, key: unknown) =>
  tokens.read<number>('summary', key) === meetingId;

/** A recording as clients read it. Give its address only to those who may hear it. */
export function recordingDocument(
  { tables, files }: Pick<Service, 'tables' | 'files'>,
  recording: Recording,
) {
  const { id, conference_call_id, start_time, end_time, publishing_state, size, kind, mimetype } = recording;
  const isReady = publishing_state === 'published';
  return {
    id,
    conference_call_id,
    start_time,
    end_time,
    publishing_state,
    size,
    mimetype,
    video_task_id: kind === 'video' ? id : null,
    download_link: isReady ? files.address(recording.storage_key) : null,
    transcribe: recording.transcribe,
    finished_transcribing: recording.finished_transcribing,
    has_transcriptions: tables.transcript_segments.count({ recording_id: id }) > 0,
  };
}

export interface Said {
  conference_call_id: number;
  participant_id: number | null;
  participant_name: string;
  hypothesis: string;
  /** When they began and ended, as time stamps. */
  from: number;
  to: number;
  confidence?: number | null;
  sentiment?: { score: number } | null;
  question_flag?: boolean;
}

/** Keeps what somebody has said, beside the recording that ran meanwhile. */
export function addSegment(service: Service, said: Said, meetingBegan = said.from): TranscriptSegment {
  const { from, to, confidence = null, sentiment = null, question_flag, ...words } = said;
  const { conference_call_id, hypothesis } = words;
  const recording = recordingsOf(service.tables, conference_call_id).findLast(
    ({ start_time, end_time }) =>
      Date.parse(start_time) < to && (end_time === null || Date.parse(end_time) > from),
  );
  const start = recording ? Date.parse(recording.start_time) : meetingBegan;
  const seconds = (time: number) => Math.max(0, (time - start) / 1000);
  return service.tables.transcript_segments.put({
    id: service.newId(),
    ...words,
    recording_id: recording?.id ?? null,
    beginSec: seconds(from),
    endSec: seconds(to),
    confidence,
    sentiment,
    question_flag: question_flag ?? hypothesis.trimEnd().endsWith('?'),
  });
}

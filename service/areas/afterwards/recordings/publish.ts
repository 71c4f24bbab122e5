import { plainLine } from '../../../../src/core/validation';
import type { Service } from '../../../ground/service';
import { meetingById } from '../../calls/meetings/findMeeting';
import { keepRecording } from '../../files/driveFiles/keptFiles';
import { findAccount } from '../../people/accounts/rights';
import type { Recording } from './Recording';
import { finishFilm } from './recorder/FilmFile';
import { changeRecording, removeRecording } from './recordings';

/** A disk may have room again. */
const AGAIN_MS = 30_000;

const ENDINGS: Readonly<Record<string, string>> = { 'video/mp4': 'mp4', 'audio/mp4': 'm4a' };

/** Puts a recording into its owner's drive, where it counts among what their files take. */
function putIntoDrive(service: Service, recording: Recording): void {
  const { id, owner_id, conference_call_id, storage_key, start_time, mimetype } = recording;
  const account = findAccount(service.data, owner_id);
  if (!account) return;
  const subject = meetingById(service, conference_call_id)?.subject ?? '';
  const filename = `${plainLine(`${subject} ${start_time.slice(0, 10)}`)}.${ENDINGS[mimetype] ?? 'mp3'}`;
  keepRecording(service, { account, filename, storage_key, recording_id: id, conference_call_id });
}

/** People can play it, and it is in the drive: both or neither, and once, however many windows ask for it. */
export const release = (
  service: Service,
  id: number,
  fields: Pick<Recording, 'size' | 'end_time'>,
): Recording | undefined =>
  service.transaction(() => {
    const held = service.tables.recordings.get(id);
    if (held?.publishing_state === 'published') return held;
    const released = changeRecording(service, id, { ...fields, publishing_state: 'published' });
    if (released) putIntoDrive(service, released);
    return released;
  });

/** Makes what the recorder has left on the disk a recording that people can play, and puts it into its owner's drive. */
export async function publish(service: Service, id: number): Promise<void> {
  const { tables, files } = service;
  const recording = tables.recordings.get(id);
  if (!recording || recording.publishing_state === 'published') return;
  try {
    const film = await finishFilm(files.path(recording.storage_key));
    // it ended before its first second
    if (!film) return removeRecording(service, recording);
    const end = Date.parse(recording.start_time) + film.seconds * 1000;
    release(service, id, {
      size: film.bytes,
      end_time: recording.end_time ?? new Date(end).toISOString(),
    });
  } catch (error) {
    console.error('A recording could not be finished yet:', error);
    const timer = setTimeout(() => void publish(service, id), AGAIN_MS);
    service.onClose(() => clearTimeout(timer));
  }
}

import { z } from 'zod';
import { seedRecordings, seedSegments } from '../../../demo/demoSummary';
import { type Data, defineArea } from '../../../ground/area';
import { Refusal } from '../../../ground/Refusal';
import type { Session } from '../../../ground/Sessions';
import { meetingById } from '../../calls/meetings/findMeeting';
import { fileEnds } from '../../files/driveFiles/fileEnds';
import { admitAccount } from '../../people/accounts/accountToken';
import { signedIn } from '../../people/accounts/rights';
import { viewerIfAny } from '../callSummary/access';
import { ownShow } from '../shows/shows';
import { release } from './publish';
import type { Recording } from './Recording';
import { serveRecorder } from './recorder/serveRecorder';
import {
  addRecording,
  dropRecording,
  recordingChanges,
  recordingDocument,
  removeRecording,
  shownRecordings,
} from './recordings';
import { mayBeSound, soundLength } from './soundLength';

/** The largest file that people may bring as a recording, in bytes. */
const MOST_BYTES = 1024 * 1024 * 1024;

const List = z.object({ conference_call_id: z.coerce.number().optional() });
const NewRecording = z.object({ conference_call_id: z.coerce.number() });
const Publishing = z.object({ publishing_state: z.literal('published') });

/** So long a large one may take over a slow line. */
const UPLOAD_SECONDS = 24 * 3600;
/** A file of which nothing has come for so long never arrives. */
const LOST_MS = 2 * 3600_000;
const LOOK_MS = 10 * 60_000;

/** Who looks at the recordings of a meeting. */
interface Watcher {
  meetingId: number;
  session: Session;
  key: unknown;
}

/** The demo's recording goes with its meeting: folders of older releases have neither. */
const inNewFolders =
  <R>(seed: (data: Data) => R[]) =>
  (data: Data, _: unknown, old: object) =>
    Object.keys(old).length ? [] : seed(data);

/** The recordings of meetings, and what was said in them. */
export default defineArea({
  tables: {
    recordings: { by: ['conference_call_id', 'owner_id'], seed: inNewFolders(seedRecordings) },
    transcript_segments: {
      by: ['conference_call_id', 'recording_id'],
      search: ['hypothesis'],
      seed: inNewFolders(seedSegments),
    },
  },
  start(service) {
    const { http, data, tables, cable, files } = service;
    serveRecorder(service);
    // deleted from their drive
    fileEnds.of(service).add(({ recording_id }) => {
      if (recording_id !== null) dropRecording(service, recording_id);
    });
    const document = (recording: Recording) => recordingDocument(service, recording);

    // Those hear of a recording who find it in the meeting's summary by now.
    const channel = cable.channel<Watcher>('RecordingsChannel', {
      admit: ({ conference_call_id, conf_key: key }, session) => {
        const viewer = viewerIfAny(service, session, conference_call_id, key);
        return viewer && { meetingId: viewer.meeting.id, session, key };
      },
    });
    recordingChanges.of(service).add((recording, isGone) => {
      channel.push(
        isGone
          ? { event: 'DELETE', data: { id: recording.id } }
          : { event: 'UPDATE', data: document(recording) },
        ({ meetingId, session, key }) =>
          meetingId === recording.conference_call_id &&
          viewerIfAny(service, session, meetingId, key)?.reads === true,
      );
    });

    // Whoever brings recordings learns here whether they may; it says nothing else.
    cable.channel<number>('RecordingUploadChannel', {
      admit: (params, session) => {
        const id = admitAccount(service)(params, session);
        const meeting = meetingById(service, params.conference_call_id);
        return id !== undefined && meeting?.organizer_id === id ? id : undefined;
      },
    });

    http.get('/recordings', ({ session, query }) => {
      const { id: owner_id } = signedIn(data, session);
      const { conference_call_id } = List.parse(query);
      if (conference_call_id === undefined)
        return tables.recordings.find({ owner_id }, { order: '-start_time' }).map(document);
      const reads = viewerIfAny(service, session, conference_call_id)?.reads;
      return shownRecordings(tables, conference_call_id)
        .filter((recording) => reads || recording.owner_id === owner_id)
        .map(document);
    });

    /** What an episode plays is its podcast's: while that is locked, its host changes nothing about it. */
    function checkShow(session: Session, conference_call_id: number): void {
      const episode = tables.episodes.get(conference_call_id);
      const show = episode && tables.shows.get(episode.show_id);
      if (show) ownShow(service, session, show.slug);
    }

    /** A file that somebody brings: their meeting's sound, recorded elsewhere. */
    http.post('/recordings', ({ session, body }) => {
      const account = signedIn(data, session);
      const meeting = meetingById(service, NewRecording.parse(body).conference_call_id);
      if (!meeting || meeting.organizer_id !== account.id)
        throw new Refusal(403, 'This is not your meeting.');
      checkShow(session, meeting.id);
      const now = new Date().toISOString();
      const { id, storage_key } = addRecording(service, {
        conference_call_id: meeting.id,
        owner_id: account.id,
        organization_id: account.organization_id,
        kind: 'audio',
        mimetype: 'audio/mpeg',
        storage_key: files.newKey('recording.mp3'),
        start_time: now,
        end_time: now,
        publishing_state: 'processing',
      });
      return { id, upload_url: files.uploadAddress(storage_key, MOST_BYTES, UPLOAD_SECONDS) };
    });

    // whoever closed the page meanwhile doesn't read for ever that it is being prepared
    const dropLost = () => {
      for (const recording of tables.recordings.find({ publishing_state: 'processing' })) {
        const last = files.lastArrival(recording.storage_key) ?? Date.parse(recording.start_time);
        if (!recording.is_filmed && last + LOST_MS < Date.now()) removeRecording(service, recording);
      }
    };
    const timer = setInterval(() => {
      try {
        dropLost();
      } catch (error) {
        console.error('Lost recordings stay for now:', error);
      }
    }, LOOK_MS);
    service.onClose(() => clearInterval(timer));

    function own(session: Session, id: string): Recording {
      const { id: owner_id } = signedIn(data, session);
      const recording = tables.recordings.get(Number(id));
      if (recording?.owner_id !== owner_id) throw new Refusal(404, 'You have no such recording.');
      checkShow(session, recording.conference_call_id);
      return recording;
    }

    http.put<{ Params: { id: string } }>('/recordings/:id', async ({ session, params, body }) => {
      const recording = own(session, params.id);
      Publishing.parse(body);
      if (recording.publishing_state === 'published') return document(recording);
      const size = files.size(recording.storage_key);
      if (recording.publishing_state !== 'processing' || !size)
        throw new Refusal(409, 'The recording has not arrived.');
      if (!(await mayBeSound(files.path(recording.storage_key))))
        throw new Refusal(422, 'This file is not an MP3.');
      const seconds = (await soundLength(files.path(recording.storage_key))) ?? 0;
      const end_time = new Date(Date.parse(recording.start_time) + seconds * 1000).toISOString();
      const released = release(service, recording.id, { size, end_time });
      if (!released) throw new Refusal(404, 'You have no such recording.');
      return document(released);
    });

    http.delete<{ Params: { id: string } }>('/recordings/:id', ({ session, params }) => {
      const recording = own(session, params.id);
      if (recording.end_time === null) throw new Refusal(409, 'This recording is still running.');
      removeRecording(service, recording);
      return { id: recording.id };
    });
  },
});

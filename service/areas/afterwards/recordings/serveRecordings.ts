/*
 * Answers the requests that list, bring, publish and delete recordings, and adds a check each to
 * the drive's locks and the file store. A brought file takes three steps: POST keeps a row in the
 * state 'processing' and hands out an upload address, the client sends the sound there, and PUT
 * examines what came and releases it. Until its release, the room it takes is counted here through
 * that row. PUT and DELETE find their recording by the same ownership check.
 */
import { z } from 'zod';
import { Refusal } from '../../../ground/Refusal';
import type { Session } from '../../../ground/Sessions';
import type { Service } from '../../../ground/service';
import { meetingById } from '../../calls/meetings/findMeeting';
import { fileLocks } from '../../files/driveFiles/fileEnds';
import { checkRoom } from '../../files/storage/room';
import { findAccount, signedIn } from '../../people/accounts/rights';
import { shareOf } from '../../people/accounts/shareOf';
import { viewerIfAny } from '../callSummary/access';
import { ownShow } from '../shows/shows';
import { release } from './publish';
import type { Recording } from './Recording';
import { addRecording, recordingDocument, removeRecording, shownRecordings } from './recordings';
import { soundTools, soundType } from './soundType';

/** The largest file that people may bring as a recording, in bytes. */
export const MOST_BYTES = 1024 * 1024 * 1024;

/**
 * Queries come as text, hence the coercion. An empty value becomes 0, which asks for a meeting and
 * not for the caller's own list.
 */
const List = z.object({ conference_call_id: z.coerce.number().optional() });
const NewRecording = z.object({
  conference_call_id: z.coerce.number(),
  /** The announced size in bytes: a file of another size is refused. */
  size: z.number().int().positive().max(MOST_BYTES, 'The file is too large.').optional(),
});
const Publishing = z.object({ publishing_state: z.literal('published') });

/** How long a large file may take over a slow line. */
const UPLOAD_SECONDS = 24 * 3600;

/** The recordings that somebody finds, brings, publishes and deletes. */
export function serveRecordings(service: Service): void {
  const { http, data, tables, files } = service;
  const document = (recording: Recording) => recordingDocument(service, recording);
  const soundLength = soundTools(service);

  http.get('/recordings', ({ session, query }) => {
    const { id: owner_id } = signedIn(data, session);
    const { conference_call_id } = List.parse(query);
    // Without a meeting, the caller gets what they own, latest start first, straight from the
    // table.
    if (conference_call_id === undefined)
      return tables.recordings.find({ owner_id }, { order: '-start_time' }).map(document);
    // Somebody without access isn't refused: `reads` is then undefined, and the filter leaves them
    // just their own recordings.
    const reads = viewerIfAny(service, session, conference_call_id)?.reads;
    return shownRecordings(tables, conference_call_id)
      .filter((recording) => reads || recording.owner_id === owner_id)
      .map(document);
  });

  /** What an episode plays is its podcast's: while that is locked, its host changes nothing about it. */
  function checkShow(session: Session, conference_call_id: number): void {
    // An episode has the id of its meeting, so no search is needed. Meetings without an episode or
    // a show pass.
    const episode = tables.episodes.get(conference_call_id);
    const show = episode && tables.shows.get(episode.show_id);
    if (show) ownShow(service, session, show.slug);
  }
  // The same rule for files in the drive. A file that belongs to no recording, or to one that is
  // gone, passes.
  fileLocks.of(service).add(({ recording_id }, session) => {
    const recording = recording_id === null ? undefined : tables.recordings.get(recording_id);
    if (recording) checkShow(session, recording.conference_call_id);
  });

  /** Refuses what an owner's drive has no room for, beside what has come and isn't in the drive yet. */
  function checkDrive(owner_id: number, bytes = 1, storage_key = ''): void {
    const account = findAccount(data, owner_id);
    if (!account) return;
    // Leaves out the recording with the given key, whose size is already in `bytes` and would
    // count twice. A file that has no size yet counts as 0.
    const unpublished = tables.recordings
      .find({ owner_id, publishing_state: 'processing', storage_key: { not: storage_key } })
      .reduce((sum, recording) => sum + (files.size(recording.storage_key) ?? 0), 0);
    // If 50 MB are asked for, 200 MB wait to be published and 30 MB are on their way, there must
    // be room for 280 MB.
    checkRoom(service, account, bytes + unpublished + files.onTheirWay(shareOf(owner_id), storage_key));
  }
  files.checks.add((storage_key, bytes) => {
    const recording = tables.recordings.last({ storage_key });
    if (recording) checkDrive(recording.owner_id, bytes, storage_key);
  });

  /** A file that somebody brings: their meeting's sound, recorded elsewhere. */
  http.post('/recordings', ({ session, body }) => {
    const account = signedIn(data, session);
    const { conference_call_id, size } = NewRecording.parse(body);
    const meeting = meetingById(service, conference_call_id);
    // A meeting that doesn't exist gets the same answer as somebody else's, so the refusal doesn't
    // tell which ids are in use.
    if (!meeting || meeting.organizer_id !== account.id) throw new Refusal(403, 'This is not your meeting.');
    checkShow(session, meeting.id);
    // Comes before the row is made, so that a refusal leaves nothing behind. Without an announced
    // size, a single byte is asked for.
    checkDrive(account.id, size);
    const now = new Date().toISOString();
    // How long it plays isn't known yet, so it ends when it starts. An end of null would mean that
    // it is still running, and DELETE would refuse it.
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
    return {
      id,
      upload_url: files.uploadAddress(storage_key, {
        owner: shareOf(account.id),
        size,
        most: MOST_BYTES,
        seconds: UPLOAD_SECONDS,
      }),
    };
  });

  // The recording with this id, if it is the caller's. A missing one has no owner and fails the
  // same comparison, so both cases give the same 404.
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
    // Asking again after success is harmless: nothing is measured or released twice.
    if (recording.publishing_state === 'published') return document(recording);
    const size = files.size(recording.storage_key);
    if (recording.publishing_state !== 'processing' || !size)
      throw new Refusal(409, 'The recording has not arrived.');
    // the page has looked already, other callers haven't
    if ((await soundType(files.path(recording.storage_key))) !== 'audio/mpeg')
      throw new Refusal(422, 'This file is not an MP3.');
    // A length that can't be read doesn't stop the publishing: any failure here counts as unknown.
    const seconds = await soundLength(
      shareOf(recording.owner_id),
      'soundLength',
      files.path(recording.storage_key),
      'audio/mpeg',
    ).catch(() => undefined);
    // A start at 10:00:00 and 90.5 seconds give an end at 10:01:30.500. With an unknown length,
    // the end stays at the start.
    const end_time = new Date(Date.parse(recording.start_time) + (seconds ?? 0) * 1000).toISOString();
    const released = release(service, recording.id, { size, end_time });
    // The steps above wait, and the recording may be deleted meanwhile, so it is looked at once
    // more.
    if (!released) throw new Refusal(404, 'You have no such recording.');
    return document(released);
  });

  http.delete<{ Params: { id: string } }>('/recordings/:id', ({ session, params }) => {
    const recording = own(session, params.id);
    // Brought files have an end from the beginning and can be deleted before they are published.
    if (recording.end_time === null) throw new Refusal(409, 'This recording is still running.');
    removeRecording(service, recording);
    return { id: recording.id };
  });
}

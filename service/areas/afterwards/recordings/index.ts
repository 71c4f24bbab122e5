import { defineArea } from '../../../ground/area';
import type { Session } from '../../../ground/Sessions';
import { meetingById } from '../../calls/meetings/findMeeting';
import { fileEnds } from '../../files/driveFiles/fileEnds';
import { admitAccount } from '../../people/accounts/accountToken';
import { viewerIfAny } from '../callSummary/access';
import { serveRecorder } from './recorder/serveRecorder';
import { dropRecording, recordingChanges, recordingDocument, removeRecording } from './recordings';
import { serveRecordings } from './serveRecordings';

/** How long a file may stand still before it counts as lost. */
const LOST_MS = 2 * 3600_000;
const LOOK_MS = 10 * 60_000;

/** Who looks at the recordings of a meeting. */
interface Watcher {
  meetingId: number;
  session: Session;
  key: unknown;
}

/** The recordings of meetings, and what was said in them. */
export default defineArea({
  tables: {
    recordings: { by: ['conference_call_id', 'owner_id', 'storage_key'] },
    transcript_segments: {
      by: ['conference_call_id', 'recording_id'],
      search: ['hypothesis'],
    },
  },
  start(service) {
    const { tables, cable, files } = service;
    serveRecorder(service);
    // deleted from their drive
    fileEnds.of(service).add(({ recording_id }) => {
      if (recording_id !== null) dropRecording(service, recording_id);
    });

    // News of a recording go to those who find it in the meeting's summary by now.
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
          : { event: 'UPDATE', data: recordingDocument(service, recording) },
        ({ meetingId, session, key }) =>
          meetingId === recording.conference_call_id &&
          viewerIfAny(service, session, meetingId, key)?.reads === true,
      );
    });

    // This channel only says whether a person may upload recordings.
    cable.channel<number>('RecordingUploadChannel', {
      admit: (params, session) => {
        const id = admitAccount(service)(params, session);
        const meeting = meetingById(service, params.conference_call_id);
        return id !== undefined && meeting?.organizer_id === id ? id : undefined;
      },
    });

    serveRecordings(service);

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
  },
});

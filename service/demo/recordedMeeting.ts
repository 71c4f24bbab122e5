/*
 * Gives the past meetings their connections, and one of them, found by its subject, a recording, a
 * transcript, a chat and shared files. The seed functions only return rows and leave the disk
 * unwritten. `keepDemoRecording` runs later on the filled tables, writes the files and adds the
 * messages that belong to them. It does so once, as the stored recording file itself is the mark
 * that the work is done.
 */
import { readFileSync, writeFileSync } from 'node:fs';
import type { Connection } from '../areas/afterwards/callSummary/connections';
import type { Recording, TranscriptSegment } from '../areas/afterwards/recordings/Recording';
import { keepRecording, newFile } from '../areas/files/driveFiles/keptFiles';
import type { Data } from '../ground/area';
import type { Service } from '../ground/service';
import { keepDemoFiles } from './files';
import { seedPastMeetings } from './pastMeetings';
import said from './summary/transcript.json';

/**
 * Must equal the subject of a plan in `pastMeetings`; without a match there is neither recording
 * nor transcript.
 */
const RECORDED = 'Product weekly';
/**
 * Both the recording's storage key and the sign for `keepDemoRecording` that it has run before.
 */
const KEY = 'demo-recording.webm';
const RECORDING = 1;
/** How long after the meeting's start the recording began. */
const LATE_MS = 20_000;
/**
 * Resolved against this module, so it doesn't matter from which folder the service is started.
 */
const fileOf = (name: string) => readFileSync(new URL(`./summary/${name}`, import.meta.url));

const recorded = (data: Data) =>
  seedPastMeetings(data).find(({ meeting }) => meeting.subject === RECORDED)?.meeting;
/**
 * A negative `ms` gives an earlier time, as for those who leave before the end.
 */
const after = (time: string, ms: number) => new Date(Date.parse(time) + ms).toISOString();

/** The demo's people were in their meetings, some late, some not to the end. */
export function seedConnections(data: Data): Connection[] {
  // Counts on across the meetings, and only for people who were there, so the ids have no gaps.
  let id = 0;
  return seedPastMeetings(data).flatMap(({ meeting }) => {
    const { started_at, ended_at, participants } = meeting;
    const length = Date.parse(ended_at!) - Date.parse(started_at!);
    return participants.flatMap(({ id: participant_id, last_viewed_call }, place): Connection[] => {
      // 0 marks those who were invited and didn't come; they have no connection.
      if (last_viewed_call === 0) return [];
      id += 1;
      // Places 2, 5, 8 and so on come late, by one to four twelfths of the meeting. With 180
      // seconds, participant 595 at place 2 has 595 % 4 = 3 and comes 180 * 4 / 12 = 60 seconds
      // late.
      const late = place % 3 === 2 ? (length * ((participant_id % 4) + 1)) / 12 : 0;
      // Places 3, 7, 11 and so on leave one to three tenths early. Even somebody with both the
      // longest delay and the earliest leave stays for over a third of the meeting, so the start
      // is before the end.
      const early = place % 4 === 3 ? (length * ((participant_id % 3) + 1)) / 10 : 0;
      return [
        {
          id,
          meeting_id: meeting.id,
          participant_id,
          start_time: after(started_at!, late),
          end_time: after(ended_at!, -early),
          spoken_ms: Math.round(length / (place + 2)),
        },
      ];
    });
  });
}

type Old = Readonly<Record<string, unknown>>;
/** The recording goes with its meeting: folders of older releases have neither. */
const isOfOlderRelease = (old: Old) => Object.keys(old).length > 0;

export function seedRecordings(data: Data, _: unknown, old: Old): Recording[] {
  const meeting = recorded(data);
  if (!meeting || isOfOlderRelease(old)) return [];
  // Seconds in the transcript count from this moment, not from the meeting's start. The recording
  // ends one second after the last words.
  const start_time = after(meeting.started_at!, LATE_MS);
  return [
    {
      id: RECORDING,
      conference_call_id: meeting.id,
      owner_id: meeting.organizer_id,
      organization_id: meeting.organization_id,
      kind: 'video',
      mimetype: 'video/webm',
      storage_key: KEY,
      size: fileOf('recording.webm').length,
      start_time,
      end_time: after(start_time, (said.at(-1)!.endSec + 1) * 1000),
      publishing_state: 'published',
      transcribe: true,
      finished_transcribing: true,
    },
  ];
}

/**
 * Uses the same conditions as `seedRecordings`, so no segment stands without its recording. A
 * speaker is the first participant whose lowercased name begins with `who`, which must therefore
 * be in lower case itself. Lines without a speaker are left out, and their ids stay unused.
 */
export function seedSegments(data: Data, _: unknown, old: Old): TranscriptSegment[] {
  const meeting = isOfOlderRelease(old) ? undefined : recorded(data);
  return said.flatMap(({ who, text, beginSec, endSec }, index): TranscriptSegment[] => {
    const speaker = meeting?.participants.find(({ name }) => name.toLowerCase().startsWith(who));
    if (!meeting || !speaker) return [];
    return [
      {
        id: index + 1,
        conference_call_id: meeting.id,
        recording_id: RECORDING,
        participant_id: speaker.id,
        participant_name: speaker.name,
        hypothesis: text,
        beginSec,
        endSec,
        confidence: null,
        sentiment: null,
        question_flag: text.endsWith('?'),
      },
    ];
  });
}

/**
 * Beginning of the name, seconds after the meeting's start, text. The seconds also make the
 * message's `uuid`, so no two lines may share them.
 */
const CHAT = [
  ['Rafael', 35, 'Numbers for December are in. Sign-ups up 8 %, support calls down a third.'],
  ['Ines', 52, 'The shorter checkout did that. I have a recording of two customers using it.'],
  ['Kwame', 118, 'I am on the train at noon, write to me if the mail can’t wait.'],
] as const;

/** The first time that the service runs with the demo's data: brings the recording's file, and what belongs to it. */
export function keepDemoRecording(service: Service): void {
  const { data, tables, files, newId } = service;
  const recording = tables.recordings.get(RECORDING);
  // Stops if the recording is missing or isn't the demo's, or if its file is there already;
  // otherwise each start would add the chat again.
  if (recording?.storage_key !== KEY || files.size(KEY) !== undefined) return;
  const past = tables.pastMeetings.get(recording.conference_call_id);
  const account = data.accounts.find(({ id }) => id === recording.owner_id);
  if (past?.meeting.subject !== RECORDED || !account) {
    // data of an older release know nothing of this meeting
    tables.recordings.remove({ id: RECORDING });
    // Segments point to the recording by id and have to go with it.
    tables.transcript_segments.remove({ recording_id: RECORDING });
    return;
  }
  const { meeting } = past;
  const chat_room_id = meeting.id;
  const wrote = (name: string, seconds: number) => {
    // Names are compared with their capitals, and somebody must match, or taking the fields apart
    // throws.
    const { id, person_id, account_id, ...person } = meeting.participants.find((one) =>
      one.name.startsWith(name),
    )!;
    return {
      participant: { id, name: person.name },
      sender: { person_id, account_id, participant_id: id, name: person.name },
      at: after(meeting.started_at!, seconds * 1000),
    };
  };
  for (const [name, seconds, content] of CHAT) {
    const { sender, at } = wrote(name, seconds);
    tables.messages.put({
      id: newId(),
      uuid: `demo-${seconds}`,
      chat_room_id,
      message_type: 'user_message',
      content,
      timestamp: at,
      ...sender,
    });
  }
  // 40 seconds puts the file between the first two chat messages, at 35 and 52.
  const { participant, sender, at } = wrote('Rafael', 40);
  // Put before the file is made, because the file carries the message's id.
  const message = tables.messages.put({
    id: newId(),
    uuid: 'demo-file',
    chat_room_id,
    message_type: 'drive_files_shared',
    content: '',
    timestamp: at,
    ...sender,
  });
  const slide = fileOf('slide.png');
  const file = newFile(service, {
    filename: 'A shorter checkout.png',
    person_id: sender.person_id,
    account_id: sender.account_id,
    participant,
    participant_id: participant.id,
    conference_call_id: meeting.id,
    chat_room_id,
    chat_message_id: message.id,
    created_at: at,
    size: slide.length,
    presentation_status: 'ready',
    preview_size: { width: 1600, height: 1000 },
    page_count: 1,
  });
  tables.driveFiles.put(file);
  writeFileSync(files.path(file.storage_key), slide);
  // From here on the check at the top finds the file, and later starts return early.
  writeFileSync(files.path(KEY), fileOf('recording.webm'));
  const film = keepRecording(service, {
    account,
    filename: `${meeting.subject}.webm`,
    storage_key: KEY,
    recording_id: recording.id,
    conference_call_id: meeting.id,
  });
  // Dates the film to the end of the recording, or leaves its own date if the recording has no
  // end.
  tables.driveFiles.put({ ...film, created_at: recording.end_time ?? film.created_at });
  keepDemoFiles(service);
}

/*
 * Puts together what one viewer gets to see of a meeting. `summaryDocument` asks the other
 * functions for attendees, chat, documents and mood, and each of them leaves out what this viewer
 * may not see. The viewer's `reads` decides about the content as a whole: without it the lists are
 * empty, while subject, times and agenda are still sent. Presence comes from the connections, and
 * everything about speech from the transcripts of the recordings that are still shown, so a hidden
 * recording takes its sentences, topics and mood with it.
 */
import { setTimeout } from 'node:timers/promises';
import type {
  Attendee,
  ReceivedCallSummary,
  SummaryDocument,
  SummaryMessage,
  SummarySentiment,
  TranscriptionSegment,
} from '../../../../src/summary/state/CallSummary';
import type { Service } from '../../../ground/service';
import { isOver, type Meeting } from '../../calls/meetings/Meeting';
import type { Participant } from '../../calls/meetings/Participant';
import { attended, beganAt } from '../../calls/meetings/PastMeeting';
import { launchedPolls, pollDocument } from '../../calls/polls/heldPolls';
import type { StoredFile } from '../../files/driveFiles/StoredFile';
import { briefNumber } from '../../people/accounts/DialInNumber';
import { pictureAddress } from '../../people/accounts/pictures';
import { findAccount } from '../../people/accounts/rights';
import { linkTo } from '../../people/site/addresses';
import { recordingDocument, shownRecordings, summaryKey } from '../recordings/recordings';
import { showOfMeeting } from '../shows/showOfMeeting';
import { isBehind, mayReadMessage, type Viewer } from './access';
import type { Connection } from './connections';
import { moodOf, termsOf } from './terms';

/** From here on a sentence counts as good or bad. */
const STRONG_MOOD = 0.9;

/** What was said while the meeting's recordings ran, in the order in which it was said. */
export const segmentsOf = ({ tables }: Pick<Service, 'tables'>, conference_call_id: number) =>
  tables.transcript_segments
    .find({ recording_id: shownRecordings(tables, conference_call_id).map(({ id }) => id) })
    .sort((a, b) => a.recording_id! - b.recording_id! || a.beginSec - b.beginSec);

/**
 * The underscored names only take two fields out of what is sent. A stored sentiment is kept; a
 * segment without one is rated from its text. The recording's id can't be null, as the segments
 * were found by it.
 */
export const segmentDocuments = (service: Service, meetingId: number): TranscriptionSegment[] =>
  segmentsOf(service, meetingId).map(
    ({ conference_call_id: _, confidence: __, recording_id, sentiment, ...segment }) => ({
      ...segment,
      recording_id: recording_id!,
      sentiment: sentiment ?? { score: moodOf(segment.hypothesis) },
    }),
  );

/**
 * Passes the names of all participants, also of those who never came, since people speak of the
 * absent too.
 */
export const spokenTerms = (service: Service, meeting: Meeting) =>
  termsOf(
    service,
    meeting,
    segmentsOf(service, meeting.id),
    meeting.participants.map(({ name }) => name),
  );

const isInAudience = ({ webinar_registration, watches }: Participant) =>
  webinar_registration !== undefined || watches === true;

/** Who came, for how long, and how much they spoke. The audience of a webinar doesn't learn who else watched. */
export function attendeesOf(service: Service, viewer: Viewer): Attendee[] {
  const { meeting, participant, leads, manages } = viewer;
  // By participant, because somebody who leaves and comes back has several connections.
  const connections = new Map<number, Connection[]>();
  // whoever watches a webinar is at it; a meeting's live stream is for everybody
  for (const one of service.tables.connections.find({ meeting_id: meeting.id }))
    if (meeting.is_webinar || !one.watches)
      connections.set(one.participant_id, [...(connections.get(one.participant_id) ?? []), one]);
  // Seconds by speaker, from the transcript: sentences from 4 to 9 and from 20 to 22.5 make 7.5.
  // Sentences without a known speaker gather under null, which matches no participant.
  const spoken = new Map<number | null, number>();
  for (const { participant_id, beginSec, endSec } of segmentsOf(service, meeting.id))
    spoken.set(participant_id, (spoken.get(participant_id) ?? 0) + endSec - beginSec);
  return meeting.participants.flatMap((one) => {
    const times = connections.get(one.id) ?? [];
    // Either sign of presence is enough, `attended` or a connection. Whoever is blocked is left
    // out even with both.
    if (one.blocked || !(attended(one) || times.length > 0)) return [];
    const isPanelist = !isInAudience(one);
    // Somebody from the audience is seen by those who lead or manage, and by themselves.
    if (!isPanelist && !leads && !manages && one !== participant) return [];
    // The speech that was measured during the connections, in seconds. It is added when a
    // connection ends, so for somebody still there the current stretch is missing. It counts only
    // if the meeting has no transcript: 1500 and 2000 ms then give 3.5, sent as 4. With a
    // transcript, who has no sentence in it spoke for 0 seconds.
    const heard = times.reduce((sum, { spoken_ms }) => sum + spoken_ms, 0) / 1000;
    return {
      id: one.id,
      name: one.name,
      picture_url: pictureAddress(service, findAccount(service.data, one.account_id)?.picture),
      is_you: one === participant,
      is_panelist: isPanelist,
      live_cdrs: times.map(({ start_time, end_time }) => ({ start_time, end_time })),
      spoken: Math.round(spoken.size > 0 ? (spoken.get(one.id) ?? 0) : heard),
    };
  });
}

function chatOf(service: Service, viewer: Viewer): SummaryMessage[] {
  const { data, tables } = service;
  // Each message is checked for this viewer, since not everything in a room is written to
  // everybody. The name is the one kept with the message, the picture the one the account has now.
  return tables.messages
    .find({ chat_room_id: viewer.meeting.id, message_type: 'user_message' })
    .filter((message) => mayReadMessage(viewer, message))
    .map(({ id, name, timestamp, content, account_id }) => ({
      id,
      name,
      timestamp,
      content,
      picture_url: pictureAddress(service, findAccount(data, account_id)?.picture),
    }));
}

/** What was shared in the chat, and what was only presented: that its owner alone can fetch. */
export function documentsOf(service: Service, viewer: Viewer): StoredFile[] {
  const { tables } = service;
  const { id } = viewer.meeting;
  // A file can belong to the meeting both by its chat and by its call. The map by id keeps it from
  // being listed twice.
  const files = new Map(
    [
      ...tables.driveFiles.find({ chat_room_id: id }),
      ...tables.driveFiles.find({ conference_call_id: id }),
    ].map((file) => [file.id, file]),
  );
  return [...files.values()].filter((file) => {
    if (file.size === null || file.added_to_trash_at || file.recording_id !== null) return false;
    // two people's own
    if (file.chat_room_id !== null && file.chat_room_id !== id) return false;
    // A file from the chat is as visible as its message: if that is gone, or not for this viewer,
    // the file isn't listed. A file that was never in a chat is listed for everybody who reads,
    // but `fileOf` gives its link only to its owner.
    const message = file.chat_message_id === null ? undefined : tables.messages.get(file.chat_message_id);
    return file.chat_room_id === null || (message !== undefined && mayReadMessage(viewer, message));
  });
}

/**
 * Takes the viewer first and then each file. A guest has no account, so their person comes from
 * the participant. `doctalk_id` repeats the id for those who may remove the file.
 */
const fileOf =
  ({ files }: Service, { account, participant, manages }: Viewer) =>
  ({ id, filename, created_at, storage_key, chat_room_id, person_id }: StoredFile): SummaryDocument => ({
    id,
    filename,
    created_at,
    ...((chat_room_id !== null || person_id === (account?.person.id ?? participant?.person_id)) && {
      download_link: files.address(storage_key, filename),
    }),
    ...(manages && { doctalk_id: id }),
  });

/** How much of what was said sounds good, and how much bad. */
export function sentimentOf(segments: readonly TranscriptionSegment[]): SummarySentiment {
  // A segment without a score is neutral. Scores of 0.95, 0.5 and -0.9 give one positive and one
  // negative segment, as the limit itself counts.
  const scores = segments.map(({ sentiment }) => sentiment?.score ?? 0);
  return {
    available: scores.length > 0,
    positive_segments: scores.filter((score) => score >= STRONG_MOOD).length,
    negative_segments: scores.filter((score) => score <= -STRONG_MOOD).length,
  };
}

/** A long meeting takes a while to read: its topics come with the next answer, and nobody waits for them. */
const TOPICS_MS = 300;
/**
 * This `setTimeout` is the one that returns a promise: after 300 ms it yields the empty list. The
 * slower reading isn't cancelled, it just no longer matters for this answer. If it fails before
 * the time is up, the whole summary fails. Without `ref: false` the timer could keep a stopping
 * process alive.
 */
const topicsOf = (service: Service, meeting: Meeting) =>
  Promise.race([
    spokenTerms(service, meeting).then(({ topics }) => topics),
    setTimeout(TOPICS_MS, [], { ref: false }),
  ]);

/** Where a meeting's own telephone number is the first one, as everywhere. */
function firstNumber({ data }: Service, { dial_in_ids }: Meeting) {
  // Undefined if the meeting has no number of its own or none is known by that id, and the field
  // then goes without a value.
  const number = data.dialInNumbers.find(({ feature_id }) => feature_id === dial_in_ids[0]);
  return number && briefNumber(number).international_format;
}

/** What is left of a meeting, for somebody who may see it. */
export async function summaryDocument(service: Service, viewer: Viewer): Promise<ReceivedCallSummary> {
  const { tables } = service;
  const { meeting, participant, isOrganizer, manages, leads, reads } = viewer;
  const { id, subject, agenda, is_webinar, organizer_id } = meeting;
  const show = showOfMeeting(service, meeting);
  const attendees = reads ? attendeesOf(service, viewer) : [];
  const start_time = beganAt(meeting);
  // The room stays open for a while after the last one has gone.
  const left = attendees.flatMap(({ live_cdrs }) => live_cdrs.map(({ end_time }) => end_time ?? ''));
  // ISO times sort as text, and an open connection, as '', comes first: '', 10:05 and 10:40 give
  // 10:40. If nobody's end is known, `||` skips both '' and undefined and takes the time at which
  // the meeting was ended. Before it is behind, its own `end_time` stands.
  const end_time = isBehind(meeting) ? left.sort().at(-1) || meeting.ended_at : meeting.end_time;
  const feedback = participant && tables.callFeedback.last({ guid: participant.guid });
  // The duration is in seconds, 2430 for 10:00:00 to 10:40:30, and 0 without an end or with one
  // before the start. Parts that don't apply are left out and not sent as null. Feedback is
  // offered only to a participant who has been in the call, with an empty rating until they give
  // one.
  return {
    id,
    subject,
    organizer_id,
    start_time,
    end_time,
    duration: end_time ? Math.max(0, Math.round((Date.parse(end_time) - Date.parse(start_time)) / 1000)) : 0,
    is_active: meeting.started_at !== null && !isBehind(meeting),
    is_webinar,
    // Whoever only has the summary's link reads what is left. The room, open for a while still, isn't theirs.
    ...(!isOver(meeting) &&
      (participant || manages || !isBehind(meeting)) && {
        room_url: linkTo(service, `/conf/call/${meeting.access_code}`),
        access_code: meeting.access_code,
        primary_dialin_number: firstNumber(service, meeting),
      }),
    ...(show && { show: { rating: show.rating, original_key: show.original_key } }),
    ...(manages && { manages }),
    ...(isOrganizer && { conf_key: summaryKey(service, id) }),
    attendees,
    recordings: reads
      ? shownRecordings(tables, id).map((recording) => recordingDocument(service, recording))
      : [],
    chat: reads ? chatOf(service, viewer) : [],
    uploaded_documents: reads ? documentsOf(service, viewer).map(fileOf(service, viewer)) : [],
    polls: reads ? launchedPolls(meeting).map((poll) => pollDocument(meeting, poll, leads)) : [],
    ...(participant &&
      participant.last_viewed_call > 0 && {
        feedback: {
          ...(feedback && { id: feedback.id }),
          rating: feedback?.rating ?? null,
          comment: feedback?.comment ?? '',
          guid: participant.guid,
        },
      }),
    sentiment: sentimentOf(reads ? segmentDocuments(service, id) : []),
    tags: reads ? await topicsOf(service, meeting) : [],
    agenda,
  };
}

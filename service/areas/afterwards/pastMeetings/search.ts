/*
 * Searches a given list of meetings for wanted words, and builds the entry that a person's list
 * shows for one of them. The search first settles what the account may read, then gathers matching
 * chat messages, transcript lines and file names for all meetings together, keyed by meeting id.
 * After that it marks each meeting's texts place by place, and drops the meeting if a wanted word
 * is missing.
 */
import { groupBy } from 'es-toolkit';
import { getReactionEmoji } from '../../../../src/core/validation';
import type { PastConference } from '../../../../src/scheduling/past/PastConference';
import type { Service } from '../../../ground/service';
import type { Meeting } from '../../calls/meetings/Meeting';
import { isModerator } from '../../calls/meetings/Participant';
import { attended } from '../../calls/meetings/PastMeeting';
import { faceOf } from '../../calls/meetings/participantDocument';
import type { Account } from '../../people/accounts/Account';
import type { StoredMessage } from '../../talk/chat/ChatRoom';
import { shownRecordings, thrownRecordings } from '../recordings/recordings';
import { type Found, mark } from './mark';

type Highlight = Record<string, string[]>;
/** A search: words anywhere, and words in one place. */
export interface Wish {
  /**
   * These may be spread over different places of one meeting; each list below binds its words to
   * one place.
   */
  words: readonly string[];
  participant: readonly string[];
  subject: readonly string[];
  description: readonly string[];
  chat: readonly string[];
  filename: readonly string[];
  transcript: readonly string[];
}

type MayRead = (message: StoredMessage) => boolean;

/** What was for the moderators alone stays so, as in the meetings' summaries. */
function readerOf({ id: account_id, person }: Account, meetings: readonly Meeting[]): MayRead {
  // Holds meeting ids, yet is asked for chat_room_id below: a meeting's chat goes by the meeting's
  // own id. The organizer counts even when missing from the participants.
  const led = new Set(
    meetings
      .filter(
        ({ organizer_id, participants }) =>
          organizer_id === account_id ||
          participants.some((one) => one.account_id === account_id && isModerator(one)),
      )
      .map(({ id }) => id),
  );
  return ({ moderators_only, chat_room_id, person_id }) =>
    !moderators_only || led.has(chat_room_id) || person_id === person.id;
}

/** What was written in these meetings, as far as this person may read it, by meeting. */
function chatOf(
  { tables }: Service,
  meetings: readonly Meeting[],
  words: readonly string[],
  mayRead: MayRead,
) {
  const byMeeting = new Map<number, Set<string>>();
  const chat_room_id = meetings.map(({ id }) => id);
  // A message that holds two of the words can come back twice, and the inner Set keeps its text
  // once. Equal texts of one meeting merge as well, so three messages "ok" count as one in the
  // score.
  for (const search of new Set(words)) {
    for (const message of tables.messages.find({ chat_room_id, message_type: 'user_message' }, { search })) {
      const { chat_room_id: id, content } = message;
      // a sign that somebody gave is no message
      if (!mayRead(message) || getReactionEmoji(content)) continue;
      const texts = byMeeting.get(id) ?? new Set();
      byMeeting.set(id, texts.add(content));
    }
  }
  return byMeeting;
}

/** What was shared in their chats with one of the words in its name, by meeting. */
function filesOf(
  { tables }: Service,
  meetings: readonly Meeting[],
  words: readonly string[],
  mayRead: MayRead,
) {
  const chat_room_id = meetings.map(({ id }) => id);
  const shared = tables.driveFiles
    .find({ chat_room_id, size: { not: null }, added_to_trash_at: null })
    .filter(({ filename, chat_message_id }) => {
      // The name is tested first, so messages are looked up for matching files only. A file may be
      // read by whoever may read the message it came with; without such a message it is left out.
      const message =
        mark(filename, words).words.size > 0 ? tables.messages.get(chat_message_id ?? 0) : undefined;
      return message !== undefined && mayRead(message);
    });
  return groupBy(shared, (file) => file.chat_room_id ?? 0);
}

/** What was said in these meetings with one of the words in it, by meeting. */
function speechOf({ tables }: Service, meetings: readonly Meeting[], words: readonly string[]) {
  const byMeeting = new Map<number, Set<string>>();
  const conference_call_id = meetings.map(({ id }) => id);
  // What was said in these recordings is skipped below, and segments without a recording aren't
  // asked for at all.
  const thrown = thrownRecordings(tables, { conference_call_id });
  for (const search of new Set(words))
    for (const { conference_call_id: id, recording_id, hypothesis } of tables.transcript_segments.find(
      { conference_call_id, recording_id: { not: null } },
      { search },
    ))
      if (!thrown.has(recording_id)) byMeeting.set(id, (byMeeting.get(id) ?? new Set()).add(hypothesis));
  return byMeeting;
}

/**
 * Maps each place of a wish to the name its matches get in the highlight. searchMeetings walks
 * these keys, so a new place needs texts and a weight too.
 */
const PLACES = {
  subject: 'subject',
  description: 'agenda',
  participant: 'participants.name',
  chat: 'live_wall_posts.content',
  filename: 'uploaded_documents.filename',
  transcript: 'recordings.transcription_segments.hypothesis',
} as const;
type Place = keyof typeof PLACES;
/**
 * Counted per matching text, not per word: a hit in the subject and in two chat messages gives 8 +
 * 2 × 1 = 10.
 */
const WEIGHTS: Record<Place, number> = {
  subject: 8,
  participant: 4,
  description: 3,
  filename: 2,
  chat: 1,
  transcript: 1,
};

/** The meetings in which everything that is wanted was found, with the places and how well each fits. */
export function searchMeetings(
  service: Service,
  account: Account,
  meetings: readonly Meeting[],
  wish: Wish,
): { meeting: Meeting; highlight: Highlight; score: number }[] {
  const mayRead = readerOf(account, meetings);
  const chats = chatOf(service, meetings, [...wish.words, ...wish.chat], mayRead);
  const speech = speechOf(service, meetings, [...wish.words, ...wish.transcript]);
  const files = filesOf(service, meetings, [...wish.words, ...wish.filename], mayRead);
  return meetings.flatMap((meeting) => {
    const texts: Record<Place, readonly string[]> = {
      subject: [meeting.subject],
      description: meeting.agenda ? [meeting.agenda] : [],
      participant: meeting.participants.filter(attended).map(({ name }) => name),
      chat: [...(chats.get(meeting.id) ?? [])],
      filename: (files[meeting.id] ?? []).map(({ filename }) => filename),
      transcript: [...(speech.get(meeting.id) ?? [])],
    };
    const highlight: Highlight = {};
    const found = new Set<string>();
    let score = 0;
    let isWhole = true;
    for (const place of Object.keys(PLACES) as Place[]) {
      const own = wish[place];
      const seen: Found[] = texts[place].map((text) => mark(text, [...wish.words, ...own]));
      for (const { words } of seen) for (const word of words) found.add(word);
      const here = new Set(seen.flatMap(({ words }) => [...words]));
      // A place's own words must all turn up there, though not in one text: two chat words may
      // stand in two different messages. An empty list passes. Only the wanted word is lowered
      // here, so the comparison relies on mark giving its words in lower case.
      if (!own.every((word) => here.has(word.toLowerCase()))) isWhole = false;
      const marked = seen.filter(({ words }) => words.size > 0).map(({ text }) => text);
      if (marked.length > 0) highlight[PLACES[place]] = marked;
      score += marked.length * WEIGHTS[place];
    }
    // With the words "budget" and "Anna", a meeting with budget in its subject and Anna among
    // those who attended passes with 8 + 4 = 12, if nothing else matches. A wish without words
    // keeps every meeting.
    isWhole &&= wish.words.every((word) => found.has(word.toLowerCase()));
    return isWhole ? [{ meeting, highlight, score }] : [];
  });
}

/** A past meeting as this person's list shows it. */
export function pastDocument(
  service: Pick<Service, 'data' | 'files' | 'tables'>,
  account: Account,
  meeting: Meeting,
  start_time: string,
): PastConference {
  // For a meeting that began, end_time below comes from its summary, or else from ended_at; one
  // that never began keeps its planned end. Where neither is known, start_time stands in.
  const { data } = service;
  const is_organizer = meeting.organizer_id === account.id;
  // The room stays open for a while after the last one has gone, and longer where the service was away meanwhile.
  const left = service.tables.meetingSummaries.get(meeting.id)?.end_time ?? meeting.ended_at;
  return {
    id: meeting.id,
    subject: meeting.subject,
    agenda: meeting.agenda,
    start_time,
    end_time: (meeting.started_at ? left : meeting.end_time) ?? start_time,
    recurring: data.series.find(({ id }) => id === meeting.series_id)?.recurring_settings.period ?? '',
    is_organizer,
    // whoever was only invited learns nobody's address
    participants: meeting.participants.filter(attended).map((one) => ({
      name: one.name,
      ...(is_organizer && one.email && { email: one.email }),
      is_organizer: one.role === 'organizer',
      is_you: one.account_id === account.id,
      picture_url: faceOf(service, meeting, one),
    })),
    is_webinar: meeting.is_webinar,
    is_recorded: shownRecordings(service.tables, meeting.id).length > 0,
    pormiel_studio: meeting.plan?.pormiel_studio ?? false,
    broadcast_stream: Boolean(meeting.plan?.broadcast_stream_url),
  };
}

import { setImmediate as letOthersRun } from 'node:timers/promises';
import { perService } from '../../../ground/perService';
import type { Service } from '../../../ground/service';
import type { Meeting } from '../../calls/meetings/Meeting';
import type { PastMeeting } from '../../calls/meetings/PastMeeting';
import { segmentDocuments, sentimentOf, spokenTerms } from '../callSummary/document';
import { shownRecordings } from '../recordings/recordings';

declare module '../../calls/meetings/PastMeeting' {
  interface PastMeeting {
    /** The topics, and from how many sentences they were found. */
    heard?: { sentences: number; topics: string[] };
  }
}

/** One after the other: reading what was said takes a while, and everybody else goes on meanwhile. */
let last: Promise<unknown> = Promise.resolve();
const reading = perService(() => new Set<number>());

function readLater(service: Service, { id, meeting }: PastMeeting, sentences: number): void {
  const own = reading(service);
  if (own.has(id)) return;
  own.add(id);
  const read = async () => {
    const { topics } = await spokenTerms(service, meeting);
    // The meeting may have been deleted meanwhile.
    const past = service.tables.pastMeetings.get(id);
    const heard = { sentences, topics: topics.map(({ label }) => label) };
    if (past) service.tables.pastMeetings.put({ ...past, heard });
  };
  last = last
    .then(read)
    .catch(() => undefined)
    .finally(() => own.delete(id));
}

/** What was spoken about, the weightiest first. Nobody waits for it: the first time it comes with the next answer. */
export function topicsOf(service: Service, past: PastMeeting): readonly string[] | undefined {
  const sentences = service.tables.transcript_segments.count({
    recording_id: shownRecordings(service.tables, past.id).map(({ id }) => id),
  });
  if (sentences === 0) return undefined;
  if (past.heard?.sentences !== sentences) readLater(service, past, sentences);
  return past.heard?.topics;
}

/** The meetings in which more was said that sounds like that than like the opposite. */
export async function soundingLike<Found extends { meeting: Meeting }>(
  service: Service,
  found: readonly Found[],
  moods: readonly string[],
): Promise<Found[]> {
  const fitting: Found[] = [];
  for (const one of found) {
    const { positive_segments, negative_segments } = sentimentOf(segmentDocuments(service, one.meeting.id));
    const mood = Math.sign(positive_segments - negative_segments);
    if (moods.every((wanted) => mood === { positive: 1, negative: -1 }[wanted])) fitting.push(one);
    await letOthersRun();
  }
  return fitting;
}

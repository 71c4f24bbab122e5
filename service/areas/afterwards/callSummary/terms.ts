import Sentiment from 'sentiment';
import { perService } from '../../../ground/perService';
import type { Service } from '../../../ground/service';
import { shareOf } from '../../people/accounts/shareOf';
import type { Spoken } from './readTerms';

const feelings = new Sentiment();
/** One strong word ("wonderful", "terrible") makes a sentence good or bad. */
const STRONG = 3;

/** How a sentence sounds, from -1 to 1. */
export const moodOf = (text: string): number =>
  Math.max(-1, Math.min(1, feelings.analyze(text).score / STRONG));

export interface Terms {
  dates: string[];
  names: string[];
  places: string[];
  /** What was spoken about, the weightiest (1) first. */
  topics: { label: string; weight: number }[];
}

const MOST_KEPT = 100;
const keptTerms = perService(() => new Map<number, { key: string; terms: Promise<Terms> }>());
const NONE: Terms = { dates: [], names: [], places: [], topics: [] };

/** The dates, names and places that were spoken of in a meeting, and its topics. Read once while nothing is added. */
export function termsOf(
  service: Pick<Service, 'cable' | 'workshop'>,
  { id: meetingId, organizer_id }: { readonly id: number; readonly organizer_id: number },
  segments: readonly Spoken[],
  people: readonly string[] = [],
): Promise<Terms> {
  if (segments.length === 0) return Promise.resolve(NONE);
  const kept = keptTerms(service);
  const key = `${segments.length} ${segments[0]?.id} ${segments.at(-1)?.id}`;
  const held = kept.get(meetingId);
  if (held?.key === key) return held.terms;
  const read = service.workshop.tools<typeof import('./readTerms')>(
    new URL('./readTerms.ts', import.meta.url),
  );
  const terms = read(shareOf(organizer_id), 'readTerms', segments, people).catch(() => NONE);
  kept.delete(meetingId);
  kept.set(meetingId, { key, terms });
  const [oldest] = kept.keys();
  if (kept.size > MOST_KEPT && oldest !== undefined) kept.delete(oldest);
  return terms;
}

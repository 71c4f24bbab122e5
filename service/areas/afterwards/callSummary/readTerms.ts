import { escapeRegExp } from 'es-toolkit';
import type { TranscriptSegment } from '../recordings/Recording';
import type { Terms } from './terms';

// Runs in the workshop: to read what was said in a long meeting takes seconds.

/** How many segments are read at once. */
const CHUNK = 20;
const MOST = { terms: 40, topics: 10, letters: 60 };
/** Words that are said in every meeting, and about nothing. */
const EMPTY =
  /^(thing|things|way|lot|bit|kind|sort|one|ones|time|times|day|people|person|everybody|everyone|somebody|nobody|something|anything|nothing|minute|minutes|meeting|picture|line|lines|guy|guys|part|point|idea|week|evening|morning|moment)$/;

/** "On the first of March" speaks of the first of March; "every evening" names no day. */
const BEFORE_DATE = /^((in|on|by|at|from|before|after|until|till|since|around|the|this|of|for) )+/i;
const NAMES_DAY =
  /\d|\b(mon|tues|wednes|thurs|fri|satur|sun)day|\b(january|february|march|april|may|june|july|august|september|october|november|december|today|tomorrow|yesterday|tonight|weekend|christmas|easter|spring|summer|autumn|winter|next|last|quarter)\b/i;

const withoutEdges = (text: string) => text.replace(/^[^\p{L}\p{N}]+|[^\p{L}\p{N}]+$/gu, '');
/** People search for a topic as it stands here: it is left as it was said. */
const WORDS = /^[\p{L}\p{N}\p{M} '’-]{4,}$/u;

/** How often each was said, whatever its capitals, the most frequent first. */
class Counted {
  private readonly counts = new Map<string, { text: string; count: number }>();

  add(said: string) {
    const text = withoutEdges(said.replace(/['’]s$/u, ''));
    if (text.length < 2 || text.length > MOST.letters) return;
    const held = this.counts.get(text.toLowerCase());
    if (held) held.count += 1;
    else this.counts.set(text.toLowerCase(), { text, count: 1 });
  }
  has = (text: string) => this.counts.has(text.toLowerCase());
  top = (most: number) => [...this.counts.values()].sort((a, b) => b.count - a.count).slice(0, most);
  texts = () => this.top(MOST.terms).map(({ text }) => text);
}

export type Spoken = Pick<TranscriptSegment, 'id' | 'hypothesis'>;

/** Counts the invited people who are spoken of, by their whole name or by the first. */
function addPeople(names: Counted, text: string, people: readonly string[]) {
  for (const name of people) {
    const [first = ''] = name.split(' ');
    const said = [name, first].find(
      (one) => one.length > 2 && new RegExp(`\\b${escapeRegExp(one)}\\b`, 'u').test(text),
    );
    if (said) names.add(said);
  }
}

/** The dates, names, places and topics of what was said. */
export async function readTerms(segments: readonly Spoken[], people: readonly string[]): Promise<Terms> {
  const [{ default: nlp }, { default: withDates }] = await Promise.all([
    import('compromise'),
    import('compromise-dates'),
  ]);
  nlp.plugin(withDates);
  const [dates, names, places, topics] = [new Counted(), new Counted(), new Counted(), new Counted()];
  for (let start = 0; start < segments.length; start += CHUNK) {
    const text = segments
      .slice(start, start + CHUNK)
      .map(({ hypothesis }) => hypothesis)
      .join('\n');
    const words = nlp(text);
    const found = (list: unknown) => (list as { out(as: 'array'): string[] }).out('array');
    for (const date of found((words as unknown as { dates(): unknown }).dates()))
      if (NAMES_DAY.test(date)) dates.add(date.replace(BEFORE_DATE, ''));
    addPeople(names, text, people);
    for (const name of found(words.people())) names.add(name);
    for (const place of found(words.places())) places.add(place);
    const things = words.match('#Noun').not('(#Pronoun|#Person|#Place|#Date|#Value|#Possessive)');
    for (const thing of found(things)) {
      const plain = withoutEdges(thing.toLowerCase());
      if (WORDS.test(plain) && !EMPTY.test(plain)) topics.add(plain);
    }
  }
  const weighty = topics.top(MOST.topics);
  return {
    dates: dates.texts(),
    names: names.texts(),
    // "May" is a month here
    places: places.texts().filter((place) => !dates.has(place) && !names.has(place)),
    topics: weighty.map(({ text: label, count }) => ({ label, weight: count / weighty[0]!.count })),
  };
}

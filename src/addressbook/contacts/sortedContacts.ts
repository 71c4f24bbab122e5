import type { Contact } from './Contact';

type Compare = (a: Contact, b: Contact) => number;

/** Names that differ in capitals alone are equal, those that differ in accents aren't. */
export function compareNames(locale: string): Compare {
  const { compare } = new Intl.Collator(locale, { sensitivity: 'accent' });
  return (a, b) => compare(a.name, b.name);
}

/** Where a contact belongs: behind all that come before it, and behind its equals. */
function placeFor(contact: Contact, sorted: readonly Contact[], from: number, compare: Compare): number {
  let low = from;
  let high = sorted.length;
  while (low < high) {
    const middle = (low + high) >>> 1;
    if (compare(sorted[middle]!, contact) > 0) high = middle;
    else low = middle + 1;
  }
  return low;
}

/** Puts contacts into a list that is sorted already: the work follows how many come, not how many are there. */
export function addSorted(
  sorted: readonly Contact[],
  added: readonly Contact[],
  compare: Compare,
): readonly Contact[] {
  if (!sorted.length) return [...added].sort(compare);
  const parts: (readonly Contact[])[] = [];
  let from = 0;
  for (const contact of [...added].sort(compare)) {
    const place = placeFor(contact, sorted, from, compare);
    parts.push(sorted.slice(from, place), [contact]);
    from = place;
  }
  return [...parts, sorted.slice(from)].flat();
}

/**
 * Lists of records that are found and changed by their `id`, where a number and its decimal text are the same
 * id. The list itself is never changed; the place of each id is remembered beside it and handed on to the list
 * that follows, so that a change looks at the records it names and at no other.
 */
const placesOf = new WeakMap<readonly object[], Map<string, number>>();

export const idOf = (record: object): unknown => (record as { id?: unknown }).id;

function places(records: readonly object[]): Map<string, number> {
  let held = placesOf.get(records);
  if (held) return held;
  held = new Map();
  for (const [place, record] of records.entries()) {
    const id = idOf(record);
    if (id !== undefined && id !== null && !held.has(String(id))) held.set(String(id), place);
  }
  placesOf.set(records, held);
  return held;
}

/** One value or several, or none, as a list. */
export function listOf<T>(value: T | readonly T[] | null | undefined): readonly T[] {
  if (Array.isArray(value)) return value;
  return value === null || value === undefined ? [] : [value as T];
}

/** The records of what a list request answers: a list, one record, or a page that holds them as `data`. */
export function recordsOf<T>(answer: unknown): readonly T[] {
  return listOf(((answer as { data?: T | readonly T[] } | null)?.data ?? answer) as T | readonly T[]);
}

export function findRecord<T extends object>(records: readonly T[], id: unknown): T | undefined {
  const place = places(records).get(String(id));
  return place === undefined ? undefined : records[place];
}

interface ChangeOptions<T> {
  /** Whether a record that the list doesn't hold goes to its end. */
  append: boolean;
  /** A record that is the same as the held one changes nothing. */
  same?: (held: T, changed: T) => boolean;
}

/** Puts each record in the place of the held one with its id. Answers the same list when nothing changed. */
export function putRecords<T extends object>(
  records: readonly T[],
  changed: readonly T[],
  { append, same = Object.is }: ChangeOptions<T>,
): readonly T[] {
  const held = places(records);
  let next: T[] | undefined;
  for (const record of changed) {
    const id = idOf(record);
    const place = held.get(String(id));
    if (place === undefined ? !append : same((next ?? records)[place]!, record)) continue;
    next ??= [...records];
    if (place !== undefined) {
      next[place] = record;
      continue;
    }
    next.push(record);
    if (id !== undefined && id !== null) held.set(String(id), next.length - 1);
  }
  if (!next) return records;
  placesOf.delete(records);
  placesOf.set(next, held);
  return next;
}

/** Answers the same list when it holds none of these ids. */
export function removeRecords<T extends object>(
  records: readonly T[],
  ids: readonly unknown[],
): readonly T[] {
  const held = places(records);
  const removed = new Set(ids.map(String).filter((id) => held.has(id)));
  return removed.size === 0 ? records : records.filter((record) => !removed.has(String(idOf(record))));
}

export type Conditions<T> = { readonly [K in keyof T]?: unknown };

const isTextOrNumber = (value: unknown) => typeof value === 'string' || typeof value === 'number';

/** Equal by value: a number and its decimal text are one value, and so are null and nothing. */
export function isSameValue(a: unknown, b: unknown): boolean {
  if (isTextOrNumber(a) && isTextOrNumber(b)) return String(a) === String(b);
  return (a ?? undefined) === (b ?? undefined);
}

export function selectRecords<T extends object>(
  records: readonly T[],
  conditions: Conditions<T>,
): readonly T[] {
  const wanted = Object.entries(conditions) as [keyof T, unknown][];
  return wanted.length === 0
    ? records
    : records.filter((record) => wanted.every(([key, value]) => isSameValue(record[key], value)));
}

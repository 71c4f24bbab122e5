type Row = Readonly<Record<string, unknown>>;
type KeyPath = readonly string[];

const valueAt = (record: unknown, path: KeyPath) =>
  path.reduce<unknown>((value, key) => (value as Row | null | undefined)?.[key], record);

/** Records with a truthy value at the first path lead; the next paths order those within each group. */
export function sort<T>(list: readonly T[], keyPaths: readonly KeyPath[]): readonly T[] {
  if (!keyPaths.length) return list;
  const rank = (record: T) => keyPaths.reduce((sum, path) => sum * 2 + (valueAt(record, path) ? 0 : 1), 0);
  return list
    .map((record) => ({ record, rank: rank(record) }))
    .sort((a, b) => a.rank - b.rank)
    .map(({ record }) => record);
}

const holdsTerm = (value: unknown, terms: readonly string[]): boolean => {
  if (typeof value === 'string') {
    const text = value.toLowerCase();
    return text !== '' && terms.some((term) => text.includes(term));
  }
  return (
    typeof value === 'object' && value !== null && Object.values(value).some((part) => holdsTerm(part, terms))
  );
};

/** The first entry in which some text, however deep, holds one of the terms; these are in lower case. */
export const findDeep = <T>(collection: readonly T[], terms: readonly string[]): T | undefined =>
  collection.find((entry) => holdsTerm(entry, terms));

/** Brings a list in step with a set: who stays keeps the order, newcomers follow in the set's. */
export function rightJoin<T>(list: readonly T[], set: Iterable<T>): readonly T[] {
  const present = new Set(set);
  const staying = list.filter((entry) => present.has(entry));
  const known = new Set(list);
  return [...staying, ...[...present].filter((entry) => !known.has(entry))];
}

/** Nothing is smaller than any value, and the first record without one wins; of equal values the last. */
export function findIdOfSmallest<K extends string, I>(
  records: readonly ({ readonly id: I } & { readonly [key in K]?: number | null })[],
  key: K,
): I | undefined {
  const missing = records.find((record) => record[key] == null);
  if (missing) return missing.id;
  return records.reduce<(typeof records)[number] | undefined>(
    (smallest, record) => (smallest && Number(smallest[key]) < Number(record[key]) ? smallest : record),
    undefined,
  )?.id;
}

/** Where, from `start` on, the first record stands whose value is absent or smaller; -1 for none. */
export function walk<K extends string>(
  list: readonly { readonly [key in K]?: number | null }[],
  key: K,
  value: number,
  start = 0,
): number {
  for (let index = start; index < list.length; index++) {
    const held = list[index]?.[key];
    if (held == null || held < value) return index;
  }
  return -1;
}

export function swapPositions<T>(list: readonly T[], i: number, j: number): readonly T[] {
  const swapped = [...list];
  [swapped[i], swapped[j]] = [list[j] as T, list[i] as T];
  return swapped;
}

/**
 * Takes an entry out and puts it back before the one that stood at `to`. Negative positions count from the end;
 * one that names no entry stands for the last.
 */
export function moveElement<T>(list: readonly T[], from: number, to: number): readonly T[] {
  const source = from < 0 ? from + list.length : from;
  const place = to < 0 ? to + list.length : to;
  if (source === place || !(source in list)) return list;
  const rest = list.toSpliced(source, 1);
  const before = place in list ? place - (place > source ? 1 : 0) : rest.length - 1;
  return rest.toSpliced(before, 0, list[source] as T);
}

import { isPlainObject } from 'es-toolkit/predicate';

/** Whether two pieces of an answer say the same. Answers are JSON: records, lists, words and numbers. */
function isSame(a: unknown, b: unknown): boolean {
  if (a === b) return true;
  const areLists = Array.isArray(a) && Array.isArray(b);
  if (!areLists && !(isPlainObject(a) && isPlainObject(b))) return false;
  const [one, other] = [a, b] as [Record<string, unknown>, Record<string, unknown>];
  const keys = Object.keys(one);
  return (
    keys.length === Object.keys(other).length &&
    keys.every((key) => Object.hasOwn(other, key) && isSame(one[key], other[key]))
  );
}

/**
 * Lays what the service sent over the held record: nested records key by key, lists and plain values whole. What
 * is equal keeps its identity, so that an answer without news changes nothing and redraws nobody.
 */
export function mergeRecord<T extends object>(held: T, incoming: Partial<T>): T {
  const old = held as Readonly<Record<string, unknown>>;
  const news: Record<string, unknown> = {};
  for (const [key, value] of Object.entries(incoming)) {
    const before = old[key];
    const next = isPlainObject(before) && isPlainObject(value) ? mergeRecord(before, value) : value;
    if (next !== before && !(key in old && isSame(before, next))) news[key] = next;
  }
  return Object.keys(news).length > 0 ? { ...held, ...news } : held;
}

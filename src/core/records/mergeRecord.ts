import { isEqual, isPlainObject } from 'es-toolkit';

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
    if (next !== before && !(key in old && isEqual(before, next))) news[key] = next;
  }
  return Object.keys(news).length > 0 ? { ...held, ...news } : held;
}

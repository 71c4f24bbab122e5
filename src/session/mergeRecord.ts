type PlainRecord = Readonly<Record<string, unknown>>;

function isPlainRecord(value: unknown): value is PlainRecord {
  return typeof value === 'object' && value !== null && Object.getPrototypeOf(value) === Object.prototype;
}

function sameList(a: unknown, b: unknown): boolean {
  return (
    Array.isArray(a) && Array.isArray(b) && a.length === b.length && a.every((entry, i) => same(entry, b[i]))
  );
}

function same(a: unknown, b: unknown): boolean {
  if (Object.is(a, b) || sameList(a, b)) return true;
  if (!isPlainRecord(a) || !isPlainRecord(b)) return false;
  const keys = Object.keys(a);
  return keys.length === Object.keys(b).length && keys.every((key) => key in b && same(a[key], b[key]));
}

/**
 * Lays a document from the service over the held one: nested records key by key, lists and plain values whole.
 * What is equal keeps its identity, so that an answer without news changes nothing and redraws nobody.
 */
export function mergeRecord<T extends object>(held: T, incoming: Partial<T>): T {
  const old = held as PlainRecord;
  const news: Record<string, unknown> = {};
  for (const [key, value] of Object.entries(incoming)) {
    const before = old[key];
    if (isPlainRecord(before) && isPlainRecord(value)) {
      const merged = mergeRecord(before, value);
      if (merged !== before) news[key] = merged;
    } else if (!(key in old && same(before, value))) news[key] = value;
  }
  return Object.keys(news).length > 0 ? { ...held, ...news } : held;
}

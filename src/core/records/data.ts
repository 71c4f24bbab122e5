type Fields = Readonly<Record<string, unknown>>;
const isFields = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** Whether two pieces of plain data hold the same, however deep. */
export function isSameData(a: unknown, b: unknown): boolean {
  if (Object.is(a, b)) return true;
  if (Array.isArray(a) && Array.isArray(b))
    return a.length === b.length && a.every((value, place) => isSameData(value, b[place]));
  if (!isFields(a) || !isFields(b)) return false;
  const keys = Object.keys(a);
  return keys.length === Object.keys(b).length && keys.every((key) => key in b && isSameData(a[key], b[key]));
}

/** Lays fields over what is held, record by record down to the last; everything else is replaced. */
export function mergeData(held: unknown, over: unknown): unknown {
  if (!isFields(over)) return over;
  const below = isFields(held) ? held : {};
  const laid = Object.entries(over).map(([key, value]) => [
    key,
    mergeData(Object.hasOwn(below, key) ? below[key] : undefined, value),
  ]);
  return { ...below, ...Object.fromEntries(laid) };
}

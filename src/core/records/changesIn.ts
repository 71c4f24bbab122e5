import { isEqual, isPlainObject } from 'es-toolkit';

/**
 * What is different in `next`, with nested records cut down the same way. A form that sends this alone leaves to others
 * what they have changed since it was opened.
 */
export function changesIn<T extends object>(
  held: { readonly [Key in keyof T]?: unknown },
  next: T,
): Partial<T> {
  const entries = Object.entries(next).flatMap(([key, value]) => {
    const before = held[key as keyof T];
    if (isEqual(before, value)) return [];
    return [[key, isPlainObject(before) && isPlainObject(value) ? changesIn(before, value) : value]];
  });
  return Object.fromEntries(entries);
}

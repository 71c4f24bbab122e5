/**
 * Two people change a list at once: each adds and removes what they chose, and all else stays as it is. `known` is what
 * whoever wants it so saw when they began.
 */
export function mergeLists<T>(held: readonly T[], wanted: readonly T[], known = held): T[] {
  const isRemoved = (one: T) => known.includes(one) && !wanted.includes(one);
  const added = wanted.filter((one) => !known.includes(one) && !held.includes(one));
  return [...held.filter((one) => !isRemoved(one)), ...added];
}

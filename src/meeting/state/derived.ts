const isSameList = (a: unknown, b: unknown): boolean =>
  Array.isArray(a) && Array.isArray(b) && a.length === b.length && a.every((one, place) => one === b[place]);

/** A getter that computes each time, and answers the list it gave before while that holds the same. */
export function steady<R>(compute: () => R): () => R {
  let last: R | undefined;
  return () => {
    const value = compute();
    if (last === undefined || !isSameList(last, value)) last = value;
    return last;
  };
}

/**
 * A getter that computes only when one of its inputs became another one, and answers the list it gave before
 * while that holds the same.
 */
export function derived<I extends readonly unknown[], R>(
  inputs: () => readonly [...I],
  compute: (...inputs: I) => R,
): () => R {
  let last: { from: readonly unknown[]; value: R } | undefined;
  return () => {
    const from = inputs();
    if (last && isSameList(last.from, from)) return last.value;
    const value = compute(...(from as unknown as I));
    last = { from, value: last && isSameList(last.value, value) ? last.value : value };
    return last.value;
  };
}

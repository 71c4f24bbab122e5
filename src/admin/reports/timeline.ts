/** Sums of one day, "2027-01-31", or of one month, "2027-01". */
export interface Moment<F> {
  readonly key: string;
  readonly rows: readonly F[];
  readonly isNow: boolean;
}

/** The most days that a chart shows one by one; a longer time is shown in months. */
const MOST_DAYS = 62;

function* daysBetween(first: string, last: string) {
  for (const day = new Date(first); ; day.setUTCDate(day.getUTCDate() + 1)) {
    const key = day.toISOString().slice(0, 10);
    yield key;
    if (key >= last) return;
  }
}

/** The days of a filter as it travels to the service: "January 31, 2027 EST". */
function daysOf(range: unknown): string[] {
  const { start_range, end_range } = Object(range) as Record<string, unknown>;
  return [start_range, end_range].flatMap((text) => {
    const time = Date.parse(`${String(text).replace(/ \S+$/, '')} GMT`);
    return Number.isNaN(time) ? [] : [new Date(time).toISOString().slice(0, 10)];
  });
}

/**
 * Every day or month of the range, or from the first that has something to the last, also those that have nothing.
 */
export function timeline<F extends { readonly day: string }>(
  figures: readonly F[],
  { range, by, today }: { range?: unknown; by?: 'month' | undefined; today: string },
): readonly Moment<F>[] {
  if (figures.length === 0) return [];
  const days = [...figures.map(({ day }) => day), ...daysOf(range)].sort();
  const all = [...daysBetween(days[0]!, days.at(-1)!)];
  const length = by || all.length > MOST_DAYS ? 7 : 10;
  const moments = new Map<string, F[]>(all.map((day) => [day.slice(0, length), []]));
  for (const figure of figures) moments.get(figure.day.slice(0, length))?.push(figure);
  return [...moments].map(([key, rows]) => ({ key, rows, isNow: key === today.slice(0, length) }));
}

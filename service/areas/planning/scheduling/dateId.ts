const MINUTE_MS = 60_000;
/** Higher than any number that a record is given, and low enough to be exact. */
const FIRST = 2 ** 50;
const MINUTES = 2 ** 26;

/**
 * A series may go on for years: only its next meetings are made, the others are dates. Each date has an id by which it
 * can be opened, changed and cancelled like any meeting, and its meeting keeps that id.
 */
export const dateId = (seriesId: number, start: number) =>
  FIRST + seriesId * MINUTES + Math.floor(start / MINUTE_MS);

export const isDateId = (id: number) => id >= FIRST;

/** The series that such an id names, and the minute in which the meeting begins. */
export const readDateId = (id: number) =>
  isDateId(id)
    ? { seriesId: Math.floor((id - FIRST) / MINUTES), from: ((id - FIRST) % MINUTES) * MINUTE_MS }
    : undefined;

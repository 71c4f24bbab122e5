const MINUTE = 60_000;
const QUARTER = 15 * MINUTE;

/** The next quarter hour; seconds don't count. Every zone's clock shows quarters at the same moments. */
export const toQuarterHour = (instant: number) => Math.ceil(Math.floor(instant / MINUTE) / 15) * QUARTER;

/** Another day or zone keeps the minutes of a meeting that was planned for five past. */
export const hasSameMinutes = (one: number, other: number) => (one - other) % QUARTER === 0;

/** What of the typed text can stand in a channel's name. */
export const slugText = (typed: string): string =>
  typed
    .trim()
    .toLowerCase()
    .replace(/[^a-z0-9-]/g, '');

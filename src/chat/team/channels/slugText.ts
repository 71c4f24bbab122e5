/** What of the typed text can stand in a channel's name; letters with marks lose only these. */
export const slugText = (typed: string): string =>
  typed
    .trim()
    .normalize('NFKD')
    .toLowerCase()
    .replace(/[^a-z0-9-]/g, '');

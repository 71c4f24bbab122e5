const TAGS = /<\/*mark>/g;

/** A found text without its marks. */
export const stripMarkTags = (text: string): string => text.replace(TAGS, '');

/** The words that are marked in a found text, in order. */
export const extractMarkedTerms = (text: string | null | undefined): string[] =>
  (text?.match(/<mark>.*?<\/+mark>/g) ?? []).map(stripMarkTags);

/** The longest passage of a found text that is marked without a gap. */
export const longestMarked = (text: string): string =>
  extractMarkedTerms(text.replace(/<\/+mark>(\s+)<mark>/g, '$1')).reduce(
    (longest, passage) => (passage.length > longest.length ? passage : longest),
    '',
  );

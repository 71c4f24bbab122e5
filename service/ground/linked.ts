import { escaped } from './plainPage';

/** Ends before the punctuation that belongs to the sentence. */
const ADDRESS = /(https?:\/\/[^\s<>"]*[^\s<>".,;:!?)\]}'])/i;

/** What somebody wrote, as markup: words as they stand, in which only web addresses lead anywhere. */
export const linked = (text: string, style = '') =>
  text
    .split(ADDRESS)
    // Every other part is an address.
    .map((part, place) =>
      place % 2
        ? `<a href="${escaped(part)}"${style && ` style="${style}"`}>${escaped(part)}</a>`
        : escaped(part),
    )
    .join('');

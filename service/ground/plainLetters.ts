/** Letters that no accent makes of plain ones, as their languages write them where they can't have them. */
const SPELLED: Readonly<Record<string, string>> = {
  æ: 'ae',
  ø: 'oe',
  œ: 'oe',
  ß: 'ss',
  ł: 'l',
  đ: 'd',
  ð: 'd',
  þ: 'th',
  ı: 'i',
};

/** A name as it can stand in an address: plain lowercase letters, digits and single hyphens. */
export const plainLetters = (name: string): string =>
  name
    .toLowerCase()
    .replace(/[æøœßłđðþı]/g, (letter) => SPELLED[letter]!)
    .normalize('NFKD')
    .replace(/\p{M}/gu, '')
    .replace(/[^a-z0-9]+/g, '-')
    .replace(/^-+|-+$/g, '');

/*
 * Checks that emojis are found by words typed in several languages, and that German has names of
 * its own. "it" has no list, so it stands for the fallback to the English words.
 */
import { expect, test } from 'vitest';
import { emojisIn, englishEmojis, plainWords } from './emojis';

const found = async (locale: string, typed: string) =>
  (await emojisIn(locale)).filter(({ words }) => words.includes(plainWords(typed))).map(({ id }) => id);

test.each([
  ['en', 'pizza', '🍕'],
  ['de', 'Regenschirm', '☂️'],
  ['de', 'umbrella', '☂️'],
  ['fr', 'Noël', '🎄'],
  ['fr', 'noel', '🎄'],
  ['it', 'christmas', '🎄'],
])('in "%s", "%s" finds %s', async (locale, typed, emoji) => {
  expect(await found(locale, typed)).toContain(emoji);
});

test('all emojis have names of their own in German', async () => {
  const named = await emojisIn('de');
  expect(named.map(({ id }) => id)).toEqual(englishEmojis.map(({ id }) => id));
  // Comparing by place works only because the order was found equal just before.
  const english = named.filter(({ name }, at) => name === englishEmojis[at]?.name);
  // "Pizza" is German, too.
  expect(english.length).toBeLessThan(named.length / 5);
});

/*
 * Checks the parser from typed line to finished query, with the English texts as keywords, and
 * then the helpers that read mark tags. Lines that make sense must yield their values without any
 * note, and odd ones exactly one note. Dates are expected on the local clock, as the parser reads
 * them.
 */
import { expect, it } from 'vitest';
import messages from '@/locales/en/app/scheduling.json';
import { extractMarkedTerms, longestMarked, stripMarkTags } from './markTags';
import { SearchQueryParser } from './SearchQueryParser';

/**
 * Keywords follow the messages, not the parameters: "transcription:" fills `transcript`. An id
 * without a message stands for itself.
 */
const parser = SearchQueryParser.forConferences((id) => (messages as Record<string, string>)[id] ?? id);
/**
 * Takes months from 1, as people type them, while `Date` counts from 0.
 */
const startOf = (year: number, month: number, day: number) => new Date(year, month - 1, day).toISOString();
const endOf = (year: number, month: number, day: number) =>
  new Date(year, month - 1, day, 23, 59, 59, 999).toISOString();

// Each row holds the line, the values by parameter and the general words. "Subject:x" isn't a
// keyword because case counts; like "foo:bar" it stays whole, and brings no warning since it
// doesn't end in a colon.
it.each([
  [
    'participant: bob after:2024-01-31 budget review',
    { participant: ['bob'], after: [endOf(2024, 1, 31)] },
    'budget review',
  ],
  ['participant:bob:smith subject:a subject: b', { participant: ['bob:smith'], subject: ['a', 'b'] }, ''],
  ['transcription: hello filename:x.pdf', { transcript: ['hello'], filename: ['x.pdf'] }, ''],
  ['after:1/5/24 before:2024/03/05', { after: [endOf(2024, 1, 5)], before: [startOf(2024, 3, 5)] }, ''],
  ['sentiment:positive Subject:x foo:bar', { sentiment: ['positive'] }, 'Subject:x foo:bar'],
  ['   ', {}, ''],
])('reads "%s"', (line, specific, general) => {
  const query = parser.parse(line);
  // Comparing all four fields also proves that none of these lines causes a warning or an error.
  expect({ ...query }).toEqual({
    specific,
    general: general.split(' ').filter(Boolean),
    warnings: [],
    errors: [],
  });
});

// Dates fail for different reasons: with dashes the year needs four digits, and 2/30/2024 would
// roll over to March 1, so its month no longer matches.
it.each([
  ['subject:', ['matcher_at_end', { matcher: 'subject:' }]],
  ['foo: bar', ['matcher_unrecognized', { matcher: 'foo:' }]],
  ['participant: subject: budget', ['double_matcher', { matcher1: 'participant', matcher2: 'subject:' }]],
  ['before:24-01-05', ['date_invalid', { matcher: 'before:', value: '24-01-05' }]],
  ['before:13/45/2024', ['date_invalid', { matcher: 'before:', value: '13/45/2024' }]],
  ['after:2/30/2024', ['date_invalid', { matcher: 'after:', value: '2/30/2024' }]],
  ['sentiment:Positive', ['sentiment_invalid', { matcher: 'sentiment:', value: 'Positive' }]],
])('says what is odd about "%s"', (line, [id, values]) => {
  // Both lists are joined, so a row fixes the one note that is expected but not whether it is a
  // warning or an error.
  const { warnings, errors } = parser.parse(line);
  expect([...warnings, ...errors]).toEqual([{ id: `advanced_search.${id}`, values }]);
});

it('takes marks out of found texts, and finds what they mark', () => {
  // The second closing tag has two slashes on purpose: such tags count as well.
  const found = 'The <mark>blue</mark> one, not the <mark>red<//mark>';
  expect([stripMarkTags(found), extractMarkedTerms(found), extractMarkedTerms(undefined)]).toEqual([
    'The blue one, not the red',
    ['blue', 'red'],
    [],
  ]);
  // Marks with only white space between them are joined, so the last three words form one passage.
  // The first "the" stays apart, because "two," stands in between.
  const said = 'Of <mark>the</mark> two, <mark>where</mark> <mark>the</mark> <mark>invoice</mark> is';
  expect([longestMarked(said), longestMarked('Nothing')]).toEqual(['where the invoice', '']);
});

/*
 * Splits a typed line at its spaces, pairs each known keyword with the piece behind it, and hands
 * both to a `SearchQuery`, which checks the value and gathers values, words and notes. The
 * keywords come from the translations, while the parameters they lead to are the same in all
 * languages. `parse` relies on `tokenize` to have cut keywords from values written right behind
 * them, so both spellings take the same path.
 */
import type { MessageId } from '@/locales';
import { hasMatcherSyntax, type Matcher, SearchQuery } from './SearchQuery';
import { readSearchDate } from './searchDate';

type Translate = (id: MessageId) => string;
interface NamedMatcher extends Matcher {
  /** The name that people type, with a colon behind it. */
  readonly label: MessageId;
}

/**
 * The edge decides which moment of the day counts: "after:2024-01-31" becomes 23:59:59.999 of that
 * day on the local clock, "before:" its midnight.
 */
const dateMatcher = (param: 'before' | 'after', edge: 'start' | 'end'): NamedMatcher => ({
  label: `advanced_search.${param}`,
  param,
  // For a text that is no date this gives undefined, which the query turns into an error instead
  // of a value.
  validate: (value) => readSearchDate(value, edge),
  errorMsg: 'advanced_search.date_invalid',
});

/**
 * Label and parameter may differ, as with `upload_filename` and `filename`: the first is only for
 * people, the second goes into the query.
 */
const conferenceMatchers = (translate: Translate): readonly NamedMatcher[] => [
  { label: 'advanced_search.participant', param: 'participant' },
  { label: 'advanced_search.subject', param: 'subject' },
  { label: 'advanced_search.description', param: 'description' },
  { label: 'advanced_search.chat', param: 'chat' },
  { label: 'advanced_search.transcript', param: 'transcript' },
  { label: 'advanced_search.upload_filename', param: 'filename' },
  // Both leave the day itself out.
  dateMatcher('before', 'start'),
  dateMatcher('after', 'end'),
  {
    label: 'advanced_search.sentiment',
    param: 'sentiment',
    // Compares with the translated word but returns the untranslated one. Case counts, so
    // "Positive" is refused where the translation is "positive".
    validate: (value) =>
      (['positive', 'negative'] as const).find(
        (mood) => translate(`advanced_search.sentiment.${mood}`) === value,
      ),
    errorMsg: 'advanced_search.sentiment_invalid',
  },
];

/** Reads a line such as "budget participant:anna before:2027-01-31", with the keywords of the language in use. */
export class SearchQueryParser {
  readonly #matchers: ReadonlyMap<string, Matcher>;

  constructor(matchers: readonly NamedMatcher[], translate: Translate) {
    // The colon is part of the key, so a token must carry it to be found. If two labels had the
    // same translation, the later matcher would win.
    this.#matchers = new Map(matchers.map((matcher) => [`${translate(matcher.label)}:`, matcher]));
  }

  static forConferences = (translate: Translate) =>
    new SearchQueryParser(conferenceMatchers(translate), translate);
  static hasMatcherSyntax = hasMatcherSyntax;

  isMatcher = (token: string) => this.#matchers.has(token);
  /** What people can type in front of a value. */
  keywords = () => [...this.#matchers.keys()];

  parse(text: string): SearchQuery {
    const query = new SearchQuery();
    const tokens = this.tokenize(text);
    for (let place = 0; place < tokens.length; place++) {
      const token = tokens[place]!;
      const matcher = this.#matchers.get(token);
      const value = tokens[place + 1];
      // Whatever follows a keyword is its value, even another keyword: "participant: subject:
      // budget" looks for a participant "subject:" and leaves "budget" as a general word. A
      // keyword at the end has no value and becomes a general word with a warning.
      if (matcher && value !== undefined) {
        query.addSpecific(token, matcher, value);
        // The value is used up; without this step it would be read again as a token.
        place += 1;
      } else query.addGeneral(token, value === undefined);
    }
    return query;
  }

  tokenize = (text: string): string[] =>
    text
      .split(' ')
      .filter(Boolean)
      .flatMap((piece) => this.splitMatcherWithoutTrailingSpace(piece));

  /** "before:2027-01-31" is a keyword and its value. */
  splitMatcherWithoutTrailingSpace(token: string): string[] {
    // 0 means there is no colon, 1 that the colon comes first, and the full length that nothing
    // follows it; such tokens stay whole. Only the first colon cuts: "participant:bob:smith" gives
    // "participant:" and "bob:smith".
    const end = token.indexOf(':') + 1;
    const keyword = token.slice(0, end);
    return end > 1 && end < token.length && this.isMatcher(keyword) ? [keyword, token.slice(end)] : [token];
  }
}

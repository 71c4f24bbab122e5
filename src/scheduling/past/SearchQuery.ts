export interface SearchNote {
  readonly id: SearchNoteId;
  /** What was typed, for the text's placeholders. */
  readonly values: Readonly<Record<string, string>>;
}
type SearchNoteId =
  | 'advanced_search.matcher_at_end'
  | 'advanced_search.matcher_unrecognized'
  | 'advanced_search.double_matcher'
  | 'advanced_search.date_invalid'
  | 'advanced_search.sentiment_invalid';

/** How a keyword's value is taken: as typed, or as `validate` makes it. */
export interface Matcher {
  readonly param: string;
  /** Nothing refuses the value, with `errorMsg`. */
  readonly validate?: (value: string) => string | undefined;
  readonly errorMsg?: SearchNoteId;
}

export const hasMatcherSyntax = (token: string) => token.endsWith(':');

/** What one line of search means. */
export class SearchQuery {
  /** What is looked for in one place only, by the service's parameter. */
  readonly specific: Record<string, string[]> = {};
  /** Words to be found anywhere. */
  readonly general: string[] = [];
  /** The search works, but perhaps not as meant. */
  readonly warnings: SearchNote[] = [];
  /** The search makes no sense as it stands. */
  readonly errors: SearchNote[] = [];

  addGeneral(token: string, isLast: boolean): void {
    this.general.push(token);
    if (!hasMatcherSyntax(token)) return;
    const id = isLast ? 'advanced_search.matcher_at_end' : 'advanced_search.matcher_unrecognized';
    this.warnings.push({ id, values: { matcher: token } });
  }

  addSpecific(keyword: string, { param, validate, errorMsg }: Matcher, typed: string): void {
    const value = validate ? validate(typed) : typed;
    if (value === undefined) {
      if (errorMsg) this.errors.push({ id: errorMsg, values: { matcher: keyword, value: typed } });
      return;
    }
    this.specific[param] = [...(this.specific[param] ?? []), value];
    if (hasMatcherSyntax(value))
      this.warnings.push({
        id: 'advanced_search.double_matcher',
        values: { matcher1: param, matcher2: value },
      });
  }
}

import type { MessageFormatElement } from '@formatjs/icu-messageformat-parser';
import { formatter } from './formatters';

type Parts = readonly MessageFormatElement[];
type Values = Readonly<Record<string, unknown>>;

/** What a part of a text is, in the numbers that the parser gives. */
const [LITERAL, ARGUMENT, NUMBER, DATE, TIME, SELECT, PLURAL, POUND] = [0, 1, 2, 3, 4, 5, 6, 7] as const;
type NumberForm = (Intl.NumberFormatOptions & { scale?: number }) | undefined;
const NUMBER_FORMS: Readonly<Record<string, NumberForm>> = {
  integer: { maximumFractionDigits: 0 },
  percent: { style: 'percent' },
};

/**
 * Puts values into a text that the build, or `parseTexts`, has taken apart. Gives words and whatever else the values
 * are, in their order. `mark` puts a tag's renderer to its words. Throws when a value is missing.
 */
export function fill(
  parts: Parts,
  locale: string,
  values: Values,
  mark: (render: (words: unknown[]) => unknown, words: unknown[]) => unknown,
  count = 0,
): unknown[] {
  const within = (inner: Parts, number = count) => fill(inner, locale, values, mark, number);
  const write = (number: number, form?: Intl.NumberFormatOptions) =>
    formatter(Intl.NumberFormat, locale, form).format(number);
  const moment = (value: unknown, form?: Intl.DateTimeFormatOptions) =>
    formatter(Intl.DateTimeFormat, locale, form).format(value as Date);

  return parts.flatMap((part): unknown => {
    if (part.type === LITERAL) return part.value;
    if (part.type === POUND) return write(count);
    if (!(part.value in values)) throw new Error(`The text needs a value for "${part.value}".`);
    const value = values[part.value];
    switch (part.type) {
      case ARGUMENT:
        // Whole numbers may be years or codes, which have no thousands; others have the language's decimal sign.
        return typeof value === 'number' ? (value % 1 ? write(value) : String(value)) : value || '';
      case NUMBER: {
        const { style } = part;
        // The parser's type knows a way to end fractions that no browser has yet.
        const form = typeof style === 'string' ? NUMBER_FORMS[style] : (style?.parsedOptions as NumberForm);
        return write(Number(value) * (form?.scale ?? 1), form);
      }
      case DATE:
      case TIME: {
        const { style } = part;
        if (style && typeof style === 'object') return moment(value, style.parsedOptions);
        if (part.type === TIME) return moment(value, { timeStyle: (style ?? 'medium') as 'medium' });
        return moment(value, style ? { dateStyle: style as 'medium' } : undefined);
      }
      case SELECT: {
        const key = String(value);
        const option = Object.hasOwn(part.options, key) ? part.options[key] : part.options.other;
        return within(option?.value ?? []);
      }
      case PLURAL: {
        const number = Number(value) - part.offset;
        const rule = formatter(Intl.PluralRules, locale, { type: part.pluralType ?? 'cardinal' }).select(
          number,
        );
        const option = part.options[`=${value}`] ?? part.options[rule] ?? part.options.other;
        return within(option?.value ?? [], number);
      }
      default:
        return mark(value as (words: unknown[]) => unknown, within(part.children));
    }
  });
}

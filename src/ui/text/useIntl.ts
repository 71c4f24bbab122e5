import { createContext, use } from 'react';
import { sendError } from '@/core/errors';
import type { MessageTable } from '@/locales';
import { formatter } from './formatters';

type Moment = Date | number | string;

/** The language on screen: its texts, and how it writes numbers, days and lists. */
export interface Language {
  readonly locale: string;
  readonly messages: MessageTable;
  formatNumber(value: number, form?: Intl.NumberFormatOptions): string;
  formatDate(value: Moment, form?: Intl.DateTimeFormatOptions): string;
  formatDateTimeRange(from: Moment, to: Moment, form?: Intl.DateTimeFormatOptions): string;
  formatList(words: readonly string[], form?: Intl.ListFormatOptions): string;
}

/** What can't be written in the language's way, a date that is none, shows as it came. */
function orPlain(value: unknown, write: () => string): string {
  try {
    return write();
  } catch (error) {
    sendError('IntlProvider#onError', error);
    return String(value);
  }
}

export function createLanguage(locale: string, messages: MessageTable): Language {
  const dates = (form?: Intl.DateTimeFormatOptions) => formatter(Intl.DateTimeFormat, locale, form);
  return {
    locale,
    messages,
    formatNumber: (value, form) =>
      orPlain(value, () => formatter(Intl.NumberFormat, locale, form).format(value)),
    formatDate: (value, form) => orPlain(value, () => dates(form).format(new Date(value))),
    formatDateTimeRange: (from, to, form) =>
      orPlain(from, () => dates(form).formatRange(new Date(from), new Date(to))),
    formatList: (words, form) => orPlain(words, () => formatter(Intl.ListFormat, locale, form).format(words)),
  };
}

export const LanguageContext = createContext(createLanguage('en', {}));

/** How the language on screen writes numbers, days and lists. Its words come from `Text` and `useMessage`. */
export const useIntl = () => use(LanguageContext);

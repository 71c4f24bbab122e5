import { createElement, Fragment, isValidElement, type ReactNode } from 'react';
import { Logger, sendError } from '@/core/errors';
import { bareWords } from './bareWords';
import { fill } from './fill';
import type { Language } from './useIntl';

type Values = Readonly<Record<string, unknown>>;

/** Elements that stand side by side need keys. */
const side = (parts: unknown[]): unknown[] =>
  parts.map((part, key) => (isValidElement(part) ? createElement(Fragment, { key }, part) : part));

/** A text of the tables with its values. Where one is missing it says the rest, and whoever develops hears of it. */
export function fillText({ locale, messages }: Language, id: string, values: Values): ReactNode {
  const parts = messages[id];
  if (typeof parts !== 'object') return parts;
  try {
    const filled = side(fill(parts, locale, values, (render, words) => render(side(words))));
    return filled.every((part) => typeof part === 'string') ? filled.join('') : (filled as ReactNode[]);
  } catch (error) {
    Logger.error(`${id}: ${error}`);
    sendError('IntlProvider#onError', error);
    return bareWords(parts);
  }
}

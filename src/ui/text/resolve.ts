import { Logger, sendError } from '@/core/errors';
import type { Message, ServerText } from '@/locales';
import type { AskForTexts } from './underWay';
import type { Language } from './useIntl';

type Found<V> = ServerText | { id: string; values: V };

const missed = new Set<string>();

/** Tells whoever develops or tests; a person never reads an id. */
function miss(id: string): ServerText {
  if (!missed.has(id)) {
    missed.add(id);
    Logger.error(`Missing message: ${id}`);
    sendError('IntlProvider#onError', new Error(`Missing message: ${id}`));
  }
  return { text: '' };
}

/**
 * Finds what to say: the service's own words, a text that the tables hold, or what stands in for one that they
 * lack. While tables are still `underWay`, a text that isn't there yet is asked for, and says nothing.
 */
export function resolve<V extends object>(
  { messages }: Pick<Language, 'messages'>,
  underWay: AskForTexts | undefined,
  message: Message,
  values?: V,
): Found<V> {
  const filled = typeof message === 'string' ? { id: message } : message;
  if ('text' in filled) return filled;
  if (filled.id in messages) return { id: filled.id, values: { ...filled.values, ...values } as V };
  if (underWay) {
    void underWay();
    return { text: '' };
  }
  return filled.or ? resolve({ messages }, underWay, filled.or, values) : miss(filled.id);
}

import { sendError } from '@/core/errors';
import { isPlain, type MessageTable } from '@/locales';

/** Makes the service's texts ready to be shown. The parser comes only when one of them has values or marks. */
export async function parseTexts(texts: Readonly<Record<string, unknown>>): Promise<MessageTable> {
  const table: Record<string, MessageTable[string]> = {};
  for (const [id, text] of Object.entries(texts)) {
    if (typeof text !== 'string') continue;
    if (isPlain(text)) {
      table[id] = text;
      continue;
    }
    const { parse } = await import('@formatjs/icu-messageformat-parser');
    try {
      table[id] = parse(text, { captureLocation: false });
    } catch (error) {
      sendError('IntlProvider#onError', error);
    }
  }
  return table;
}

import { use, useMemo } from 'react';
import { type IntlShape, useIntl } from 'react-intl';
import type { Message, PlainValue } from '@/locales';
import { bareWords } from './bareWords';
import { plainWords } from './plainTags';
import { resolve } from './resolve';
import { TextsUnderWay } from './underWay';

export type Say = (message: Message, values?: Readonly<Record<string, PlainValue>>) => string;

/** Gives the words of a message as a string, for a label, a title or the clipboard. */
const sayWith =
  (intl: IntlShape, underWay: boolean): Say =>
  (message, values) => {
    const found = resolve(intl, underWay, message, values);
    if ('text' in found) return found.text;
    const said = String(intl.formatMessage({ id: found.id }, { ...plainWords, ...found.values }));
    return said === found.id ? bareWords(intl.messages[found.id]) : said;
  };

/**
 * The words of a message where only characters can stand:
 *
 *   const say = useMessage();
 *   <Button aria-label={say('aria-label.contact.add', { contact: name })} />
 *
 * On the screen itself `<Text id="…" />` says it.
 */
export function useMessage(): Say {
  const intl = useIntl();
  const underWay = use(TextsUnderWay) !== undefined;
  return useMemo(() => sayWith(intl, underWay), [intl, underWay]);
}

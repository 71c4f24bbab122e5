import { useMemo } from 'react';
import { type IntlShape, useIntl } from 'react-intl';
import type { Message, PlainValue } from '@/locales';
import { plainWords } from './plainTags';
import { resolve } from './resolve';

export type Say = (message: Message, values?: Readonly<Record<string, PlainValue>>) => string;

/** Gives the words of a message as a string, for a label, a title or the clipboard. */
export const sayWith =
  (intl: IntlShape): Say =>
  (message, values) => {
    const found = resolve(intl, message, values);
    if ('text' in found) return found.text;
    return String(intl.formatMessage({ id: found.id }, { ...plainWords, ...found.values }));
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
  return useMemo(() => sayWith(intl), [intl]);
}

import { use, useMemo } from 'react';
import type { Message, PlainValue } from '@/locales';
import { fillText } from './fillText';
import { plainWords } from './plainTags';
import { resolve } from './resolve';
import { type AskForTexts, TextsUnderWay } from './underWay';
import { type Language, useIntl } from './useIntl';

export type Say = (message: Message, values?: Readonly<Record<string, PlainValue>>) => string;

/** Gives the words of a message as a string, for a label, a title or the clipboard. */
const sayWith =
  (intl: Language, underWay: AskForTexts | undefined): Say =>
  (message, values) => {
    const found = resolve(intl, underWay, message, values);
    if ('text' in found) return found.text;
    return String(fillText(intl, found.id, { ...plainWords, ...found.values }));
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
  const underWay = use(TextsUnderWay);
  return useMemo(() => sayWith(intl, underWay), [intl, underWay]);
}

import { type MessageFormatElement, parse } from '@formatjs/icu-messageformat-parser';
import { type ReactNode, useMemo } from 'react';
import { type MessageTable, mergeTables } from '@/locales';
import first from '@/locales/en/first';
import rest from '@/locales/en/rest';
import { createLanguage, LanguageContext } from './useIntl';

const all = mergeTables(first.common, rest.common, first.app, rest.app);
const parsed = new Map<string, MessageFormatElement[]>();

/** The tables as they are written, each text taken apart when it is first said. */
export const readable = (messages: MessageTable): MessageTable =>
  new Proxy(messages, {
    get(table, id: string) {
      const text = table[id];
      if (typeof text !== 'string') return text;
      if (!parsed.has(text)) parsed.set(text, parse(text));
      return parsed.get(text);
    },
  });

interface Props {
  locale?: string;
  messages?: MessageTable;
  children: ReactNode;
}

/** For tests: these texts around a screen. */
export function InLanguage({ locale = 'en', messages = {}, children }: Props) {
  const language = useMemo(() => createLanguage(locale, readable(messages)), [locale, messages]);
  return <LanguageContext value={language}>{children}</LanguageContext>;
}

/** For tests: all English texts around a screen. */
export const InEnglish = ({ children }: { children: ReactNode }) => (
  <InLanguage messages={all}>{children}</InLanguage>
);

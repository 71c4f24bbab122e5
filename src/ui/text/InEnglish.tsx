import type { ReactNode } from 'react';
import { IntlProvider } from 'react-intl';
import { mergeTables } from '@/locales';
import first from '@/locales/en/first';
import rest from '@/locales/en/rest';

const messages = mergeTables(first.common, rest.common, first.app, rest.app);

/** For tests: all English texts around a screen. */
export function InEnglish({ children }: { children: ReactNode }) {
  return (
    <IntlProvider locale="en" messages={messages as Record<string, string>}>
      {children}
    </IntlProvider>
  );
}

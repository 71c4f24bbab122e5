import { type ReactNode, useEffect } from 'react';
import { useStore } from '@/core/dispatcher';
import { sendError } from '@/core/errors';
import { extraLocales } from '@/locales/extraLocales';
import { defaultLocale } from '@/locales/mainClient';
import { TranslationActions, TranslationStore } from '@/session/translations';
import { IntlErrorBoundary } from './IntlErrorBoundary';
import { IntlProvider } from './IntlProvider';

const report = () => sendError('ErrorBoundary#TranslationStore', new Error('LOAD_ERROR_EVENT'));

/**
 * Gives the whole client its texts. What the service adds to them is asked for with each language and after each
 * sign-out, and joins them when it comes: nobody waits for it.
 */
export function TranslationGate({ children }: { children: ReactNode }) {
  const locale = useStore(TranslationStore, TranslationStore.getLocale);
  const loaded = useStore(TranslationStore, TranslationStore.isLoaded);
  useStore(TranslationStore, null, { event: 'LOAD_ERROR_EVENT', onEvent: report });
  useEffect(() => {
    if (!loaded) void TranslationActions.get({ locale });
  }, [locale, loaded]);
  return (
    <IntlErrorBoundary>
      <IntlProvider defaultLocale={defaultLocale} extraLocales={extraLocales}>
        {children}
      </IntlProvider>
    </IntlErrorBoundary>
  );
}

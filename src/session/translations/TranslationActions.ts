import { dispatch } from '@/core/dispatcher';
import { RequestHelper } from '@/core/requests';
import type { MessageTable } from '@/locales';
import { parseTexts } from './parseTexts';

export const TranslationActions = Object.freeze({
  /** Asks the service for the texts that it adds to a language. */
  async get({ locale }: { locale: string }): Promise<void> {
    let result: MessageTable;
    try {
      result = await parseTexts(await RequestHelper.getJSON(`/translations/${encodeURIComponent(locale)}`));
    } catch {
      dispatch({ type: 'RECEIVE_TRANSLATIONS_ERROR', locale });
      return;
    }
    dispatch({ type: 'RECEIVE_TRANSLATIONS', locale, result });
  },

  /** Changes the language. One that isn't supported gives English; none, the browser's. */
  setLocale: (locale?: string | null) => dispatch({ type: 'TRANSLATIONS_SET_LOCALE', locale }),
});

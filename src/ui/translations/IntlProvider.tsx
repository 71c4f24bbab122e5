import { type ReactNode, Suspense, useEffect, useMemo } from 'react';
import { I18nProvider } from 'react-aria/I18nProvider';
import { useStore } from '@/core/dispatcher';
import type { DefaultCatalogue, ExtraCatalogue, Load } from '@/locales';
import { MessageSet } from '@/session/translations';
import { LoadingScreen } from '../loading/LoadingScreen';
import { TextsUnderWay } from '../text/underWay';
import { createLanguage, LanguageContext } from '../text/useIntl';

interface Props {
  defaultLocale: DefaultCatalogue;
  /** The translations, by language. */
  extraLocales?: Readonly<Record<string, ExtraCatalogue>>;
  children: ReactNode;
}

const NONE = {};

/** The glyphs of all screens come with their texts. */
const withGlyphs =
  (load: Load): Load =>
  async () =>
    (await Promise.all([load(), import('../icon/shapes')]))[0];

/** Gives the screens below their texts, numbers and dates in the language in use. */
export function IntlProvider({ defaultLocale, extraLocales = NONE, children }: Props) {
  // New tables come while somebody works on them.
  const texts = useMemo(
    () => new MessageSet({ ...defaultLocale, rest: withGlyphs(defaultLocale.rest) }, extraLocales),
    [defaultLocale, extraLocales],
  );
  useEffect(() => texts.open(), [texts]);
  const shown = useStore(texts, texts.shown);
  const language = shown?.language;
  useEffect(() => {
    if (language) document.documentElement.lang = language;
  }, [language]);

  const intl = useMemo(() => shown && createLanguage(shown.locale, shown.messages), [shown]);
  if (!shown || !intl) return <LoadingScreen />;
  return (
    <LanguageContext value={intl}>
      <I18nProvider locale={shown.language}>
        <TextsUnderWay value={shown.complete ? undefined : texts.more}>
          <Suspense fallback={<LoadingScreen />}>{children}</Suspense>
        </TextsUnderWay>
      </I18nProvider>
    </LanguageContext>
  );
}

/*
 * Offers the languages of TranslationStore in a select and follows the store, so the value shown
 * is the locale in use.
 */
import { LocalKeys } from '@/core/constants';
import { useStore } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { TranslationActions, TranslationStore } from '@/session/translations';
import { useMessage } from '@/ui/text';

/** The language of whoever has no account to name it. This browser keeps it. */
export function LanguageChoice() {
  const say = useMessage();
  const locale = useStore(TranslationStore, TranslationStore.getLocale);
  const languages = useStore(TranslationStore, () => TranslationStore.getSupportedLocales());
  // Disabled languages count too: one usable and one disabled language still show the select.
  if (languages.length < 2) return null;

  // Both steps are needed: the stored value is for later visits, while the action changes the
  // language now.
  function choose(language: string) {
    Platform.setLocalValue(LocalKeys.LANGUAGE, language);
    TranslationActions.setLocale(language);
  }
  return (
    <li>
      <select
        className="link language-choice"
        aria-label={say('login_page.language')}
        value={locale}
        onChange={({ target }) => choose(target.value)}
      >
        {languages.map(({ locale: code, displayName, disabled }) => (
          <option key={code} value={code} lang={code} disabled={disabled}>
            {displayName}
          </option>
        ))}
      </select>
    </li>
  );
}

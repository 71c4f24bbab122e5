import { Logger } from '@/core/errors';

export interface LocaleEntry {
  readonly locale: string;
  /** The language's name in that language. */
  readonly displayName: string;
  readonly disabled?: boolean;
  readonly beta?: boolean;
}

function displayName(locale: string): string {
  try {
    const name = new Intl.DisplayNames([locale], { type: 'language' }).of(locale) ?? locale;
    // "français" within a sentence, but "Français" in a list beside "English".
    return name === locale ? name : name.charAt(0).toLocaleUpperCase(locale) + name.slice(1);
  } catch (error) {
    Logger.error('Locale', error);
    return locale;
  }
}

/** A code that ends with "*" is listed, but can't be chosen. */
export const localeEntries = (codes: readonly string[], beta: readonly string[] = []) =>
  Object.freeze(
    codes.map((code): LocaleEntry => {
      const locale = code.replace(/\*$/, '');
      return Object.freeze({
        locale,
        displayName: displayName(locale),
        ...(locale !== code && { disabled: true }),
        ...(beta.includes(locale) && { beta: true }),
      });
    }),
  );

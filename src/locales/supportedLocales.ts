/** The languages that all the client is translated into. The build reads this list too, so it stands alone. */
export const TRANSLATED = ['es', 'fr', 'de'] as const;

/** The languages that the client has texts in. A brand may offer fewer of them. */
export const SUPPORTED_LOCALES: readonly string[] = ['en', ...TRANSLATED];

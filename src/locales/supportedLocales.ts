/** The languages that the client speaks, unless the brand names its own. */
export const SUPPORTED_LOCALES: readonly string[] = ['en', 'es', 'fr', 'de'];

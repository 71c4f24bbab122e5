/**
 * The first candidate that is supported, as it stands or without its region. Nothing else: a language that was
 * asked for and isn't supported gives English, not another of the browser's languages.
 */
export function chooseLocale(candidates: readonly string[], supported: readonly string[]): string {
  for (const candidate of candidates) {
    if (supported.includes(candidate)) return candidate;
    const [language, region] = candidate.split('-');
    if (region !== undefined && language && supported.includes(language)) return language;
  }
  return 'en';
}

/*
 * Hands out the brand's own texts for one language, from a table that begins with the names of two
 * products in four languages.
 */
import { defineArea } from '../../ground/area';

declare module '../../ground/area' {
  interface Data {
    /** Texts that belong to this brand rather than to the client, by language and message id. */
    translations: Record<string, Record<string, string>>;
  }
}

export default defineArea({
  name: 'translations',
  seed: () => ({
    en: { 'product.slugs.free': 'Free', 'product.slugs.business': 'Business' },
    es: { 'product.slugs.free': 'Gratis', 'product.slugs.business': 'Empresa' },
    fr: { 'product.slugs.free': 'Gratuit', 'product.slugs.business': 'Entreprise' },
    de: { 'product.slugs.free': 'Kostenlos', 'product.slugs.business': 'Geschäftlich' },
  }),
  start({ http, data }) {
    // A language without texts gets an empty object rather than an error. `hasOwn` keeps names
    // such as "constructor" from finding what objects inherit.
    http.get<{ Params: { locale: string } }>('/translations/:locale', ({ params: { locale } }) =>
      Object.hasOwn(data.translations, locale) ? data.translations[locale] : {},
    );
  },
});

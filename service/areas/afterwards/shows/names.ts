/*
 * Turns the English names and country codes that records keep into words in the reader's language.
 * The language is settled once per request by namesFor, and the two lookups it returns close over
 * it, so names and countries in one answer agree. Records stay in English, and translation happens
 * only as an answer is written.
 */
import type { FastifyRequest } from 'fastify';
import type { Service } from '../../../ground/service';
import { type Language, languageOf } from '../../../mails';
import { languageAsked } from '../../../refusals';

/** What categories and reports are called, by the English names that feeds and records keep. */
const NAMES: Readonly<Record<string, Readonly<Record<Exclude<Language, 'en'>, string>>>> = {
  Arts: { de: 'Kunst', es: 'Arte', fr: 'Arts' },
  Business: { de: 'Wirtschaft', es: 'Negocios', fr: 'Économie' },
  Comedy: { de: 'Comedy', es: 'Comedia', fr: 'Humour' },
  Education: { de: 'Bildung', es: 'Educación', fr: 'Éducation' },
  Fiction: { de: 'Fiktion', es: 'Ficción', fr: 'Fiction' },
  Government: { de: 'Staat und Verwaltung', es: 'Gobierno', fr: 'Administration' },
  'Health & Fitness': { de: 'Gesundheit und Fitness', es: 'Salud y forma física', fr: 'Santé et forme' },
  History: { de: 'Geschichte', es: 'Historia', fr: 'Histoire' },
  'Kids & Family': { de: 'Kinder und Familie', es: 'Niños y familia', fr: 'Enfants et famille' },
  Leisure: { de: 'Freizeit', es: 'Ocio', fr: 'Loisirs' },
  Music: { de: 'Musik', es: 'Música', fr: 'Musique' },
  News: { de: 'Nachrichten', es: 'Noticias', fr: 'Actualités' },
  'Religion & Spirituality': {
    de: 'Religion und Spiritualität',
    es: 'Religión y espiritualidad',
    fr: 'Religion et spiritualité',
  },
  Science: { de: 'Wissenschaft', es: 'Ciencia', fr: 'Sciences' },
  'Society & Culture': {
    de: 'Gesellschaft und Kultur',
    es: 'Sociedad y cultura',
    fr: 'Culture et société',
  },
  Sports: { de: 'Sport', es: 'Deportes', fr: 'Sport' },
  'TV & Film': { de: 'Film und Fernsehen', es: 'Cine y televisión', fr: 'Cinéma et télévision' },
  Technology: { de: 'Technik', es: 'Tecnología', fr: 'Technologie' },
  'True Crime': { de: 'Wahre Verbrechen', es: 'Crímenes reales', fr: 'Affaires criminelles' },

  Speaker: { de: 'Lautsprecher', es: 'Altavoz', fr: 'Enceinte' },
  Phone: { de: 'Telefon', es: 'Teléfono', fr: 'Téléphone' },
  Computer: { de: 'Computer', es: 'Ordenador', fr: 'Ordinateur' },
  Browser: { de: 'Browser', es: 'Navegador', fr: 'Navigateur' },
  Other: { de: 'Andere', es: 'Otros', fr: 'Autres' },
};

/** Names as whoever asks reads them. What has no other name keeps its own. */
export function namesFor(service: Service, request: FastifyRequest) {
  const language = languageOf(service, languageAsked(service.data, request));
  // Built once here and shared by later countryOf calls, so a long list of countries needs no new
  // formatter per row.
  const countries = new Intl.DisplayNames([language], { type: 'region' });
  return {
    language,
    // English returns at once because the table has no 'en' column. A name missing from the table
    // falls through to itself: in German 'Phone' gives 'Telefon', while 'Spotify' stays 'Spotify'.
    nameOf: (name: string) => (language === 'en' ? name : (NAMES[name]?.[language] ?? name)),
    // Intl.DisplayNames throws a RangeError on text that isn't shaped like a region code, so the
    // pattern has to come first. The 'Other' that listens carry as country has five letters and
    // comes back as it is.
    countryOf: (code: string) => (/^[A-Z]{2}$/.test(code) ? (countries.of(code) ?? code) : code),
  };
}

/*
 * Serves the help, terms and privacy pages as plain HTML. At the start each path in `PAGES` gets a
 * route; a request then picks the table of its language, and the page's function makes a title and
 * a body from it.
 */
import { HelpLinks, Paths } from '../../../../src/core/constants/paths';
import { defineArea } from '../../../ground/area';
import { plainPage } from '../../../ground/plainPage';
import { languageOf } from '../../../mails';
import { languageAsked } from '../../../refusals';
import { de } from './de';
import { en, type HelpTexts } from './en';
import { es } from './es';
import { fr } from './fr';

/**
 * The keys are the codes that `languageOf` returns: its result is looked up directly, with no
 * fallback.
 */
const tables = { en, de, es, fr };

/**
 * Neither this nor the two helpers below escape anything, so that texts can hold links and
 * entities. Only markup written for these pages may go through them.
 */
const paragraphs = (texts: readonly string[]) => texts.map((text) => `<p>${text}</p>`).join('\n');
const steps = (texts: readonly string[]) => `<ol>${texts.map((text) => `<li>${text}</li>`).join('')}</ol>`;
const links = (entries: readonly (readonly [path: string, title: string])[]) =>
  `<ul>${entries.map(([path, title]) => `<li><a href="${path}">${title}</a></li>`).join('')}</ul>`;

/** What stands at a path: a title, and markup. */
const PAGES: Readonly<Record<string, (texts: HelpTexts) => readonly [title: string, body: string]>> = {
  [HelpLinks.NOBODY_HEARS_ME]: ({ nobodyHearsMe: { title, text } }) => [title, steps(text)],
  [HelpLinks.SCREEN_SHARING_INACTIVE]: ({ noScreen: { title, text } }) => [title, steps(text)],
  [HelpLinks.END_TO_END_ENCRYPTION]: ({ encryption: { title, text } }) => [title, paragraphs(text)],
  // Takes the link labels from the articles' own titles, so a renamed article is renamed here too.
  [Paths.SUPPORT]: ({ help, nobodyHearsMe, noScreen, encryption }) => [
    help.title,
    links([
      [HelpLinks.NOBODY_HEARS_ME, nobodyHearsMe.title],
      [HelpLinks.SCREEN_SHARING_INACTIVE, noScreen.title],
      [HelpLinks.END_TO_END_ENCRYPTION, encryption.title],
      ['/system/test', help.test],
      ['/embedding', help.embedding],
    ]) + paragraphs(help.text),
  ],
  [Paths.TERMS]: ({ terms: { title, text } }) => [title, paragraphs(text)],
  [Paths.PRIVACY_POLICY]: ({ privacy: { title, text } }) => [title, paragraphs(text)],
};

/** The pages that a brand has until it names its own. */
export default defineArea({
  start(service) {
    const { http, data } = service;
    for (const [path, page] of Object.entries(PAGES))
      http.get(path, { config: { page: true } }, (request, reply) => {
        // Decided for each request, so one path answers in several languages.
        const language = languageOf(service, languageAsked(data, request));
        const [title, body] = page(tables[language]);
        return plainPage(reply, title, body, { language });
      });
  },
});

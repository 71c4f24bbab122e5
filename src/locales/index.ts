/*
 * Adding a text: put its id and its English words into the table of the screen family that shows it,
 * `en/app/<family>.json`; `en/console/…` for what only the administration console says, `en/common/…` for what both
 * say. The id is part of `MessageId` at once. Then say it in the same tables of `es`, `fr` and `de`, in the words of
 * their `GLOSSARY.md`. An id's first part names the screen, its last part the role
 * ("delete_show.confirm_delete.title"). Values stand in braces ("{name} is here"), plurals, tags and line breaks as in
 * the texts around it. `npx vitest run src/locales` holds the tables against all screens, and names what a language
 * lacks. What the home page, the team chat, a meeting, podcasts or the console's first page says stands in the tables
 * that `pages.ts` speaks of: there the others come after the page.
 *
 * Saying it: `<Text id="…" values={{ … }} />`, or `say('…', { … })` of `useMessage` where only characters can
 * stand. An id may be built from a value of a known union (`stats.connection.${quality}`); for values that the
 * service may add to there is `messageFor`, for its own words `serverText`. Tests wrap a screen in `InEnglish`.
 */

export { isPlain } from './isPlain';
export * from './Message';
export type {
  DefaultCatalogue,
  ExtraCatalogue,
  Load,
  MessageCatalogue,
  MessageTable,
} from './MessageCatalogue';
export type { MessageEnding, MessageId } from './MessageId';
export { mergeTables } from './mergeTables';
export { SUPPORTED_LOCALES } from './supportedLocales';

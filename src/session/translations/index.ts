export type { LocaleEntry } from './LocaleEntry';
export { MessageSet, type ShownMessages } from './MessageSet';
export { TranslationActions } from './TranslationActions';
export { type TranslationEvents, TranslationStore, Translations } from './TranslationStore';

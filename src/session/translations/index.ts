export type { LocaleEntry } from './LocaleEntry';
export { MessageSet } from './MessageSet';
export { TranslationActions } from './TranslationActions';
export { TranslationStore } from './TranslationStore';

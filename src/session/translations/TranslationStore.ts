import { castDraft, type Draft } from 'immer';
import { LocalKeys } from '@/core/constants';
import { Dispatcher, Store, type StoreEvents } from '@/core/dispatcher';
import { Platform } from '@/core/platform';
import { type MessageTable, mergeTables, SUPPORTED_LOCALES } from '@/locales';
import { Account, type AccountStore } from '@/session/account';
import type { SiteRecord } from '@/session/site';
import { chooseLocale } from './chooseLocale';
import { type LocaleEntry, localeEntries } from './LocaleEntry';

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    /** Without a locale, the browser's languages decide. */
    TRANSLATIONS_SET_LOCALE: { locale?: string | null };
    RECEIVE_TRANSLATIONS: { locale: string; result: MessageTable };
    RECEIVE_TRANSLATIONS_ERROR: { locale: string };
  }
}

export interface TranslationEvents extends StoreEvents {
  LOAD_ERROR_EVENT: [];
}

interface TranslationState {
  readonly locale: string;
  /** What the account or the user chose. It outlives a new list of languages, until somebody signs out. */
  readonly chosen: string | undefined;
  readonly supported: readonly string[];
  /** The service's own texts, and the language they are in. */
  readonly translations: MessageTable;
  readonly answeredFor: string | undefined;
}

type BrowserLanguages = Pick<Navigator, 'language' | 'languages'> & { events?: EventTarget };

const browser: BrowserLanguages = {
  get language() {
    return Platform.getLocalValue(LocalKeys.LANGUAGE) ?? globalThis.navigator?.language ?? 'en';
  },
  get languages() {
    return globalThis.navigator?.languages ?? [];
  },
  events: typeof window === 'undefined' ? undefined : window,
};

const TRANSCRIPTION_LANGUAGES = ['en', 'es', 'fr', 'de', 'it', 'pt', 'nl', 'ja', 'ko', 'zh'];

/** The language that the client speaks, and what the service adds to its texts. */
export class Translations extends Store<TranslationState, TranslationEvents> {
  readonly #browser: BrowserLanguages;
  readonly #transcription = localeEntries(TRANSCRIPTION_LANGUAGES);
  #entries: { codes: readonly string[]; list: readonly LocaleEntry[] } | undefined;
  #accountLanguage: string | undefined;

  constructor(
    dispatcher = Dispatcher,
    account: AccountStore = Account,
    languages = browser,
    spoken = SUPPORTED_LOCALES,
  ) {
    super(
      {
        locale: 'en',
        chosen: undefined,
        supported: spoken,
        translations: {},
        answeredFor: undefined,
      },
      dispatcher,
    );
    this.#browser = languages;
    this.reset();
    languages.events?.addEventListener('languagechange', () => this.change((state) => this.#choose(state)));
    account.on('CHANGE', () => this.#follow(account));
  }

  protected override handlers = this.handle({
    TRANSLATIONS_SET_LOCALE: (state, { locale }) => this.#choose(state, locale),
    RECEIVE_TRANSLATIONS: (state, { locale, result }) => {
      if (locale !== state.locale) return;
      state.translations = castDraft(result);
      state.answeredFor = locale;
    },
    RECEIVE_TRANSLATIONS_ERROR: (state, { locale }, emit) => {
      if (locale !== state.locale) return;
      state.answeredFor = locale;
      emit('LOAD_ERROR_EVENT');
      emit('ERROR');
    },
    ACCOUNT_SIGN_OUT: (state) => this.#forget(state),
    RECEIVE_SITE: (state, { site }) => this.#support(state, site),
    UPDATE_SITE: (state, { site }) => this.#support(state, site),
  });

  getLocale = () => this.state.locale;
  /** Whether the service has answered for the language in use. */
  isLoaded = () => this.state.answeredFor === this.state.locale;
  getTranscriptionLanguages = () => this.#transcription;

  getSupportedLocales(): readonly LocaleEntry[] {
    const codes = this.state.supported;
    if (this.#entries?.codes !== codes) this.#entries = { codes, list: localeEntries(codes) };
    return this.#entries.list;
  }

  /** One table: the service's texts below, then English, and the language in use above it, each for itself. */
  getAllMessages(
    extraApp: MessageTable,
    extraCommon: MessageTable,
    defaultApp: MessageTable,
    defaultCommon: MessageTable,
  ): MessageTable {
    return mergeTables(this.state.translations, defaultCommon, extraCommon, defaultApp, extraApp);
  }

  reset(): void {
    this.change((state) => this.#forget(state));
  }

  #forget(state: Draft<TranslationState>): void {
    Object.assign(state, castDraft(this.initial));
    this.#choose(state);
  }

  #choose(state: Draft<TranslationState>, chosen?: string | null): void {
    state.chosen = chosen || undefined;
    const { language, languages } = this.#browser;
    state.locale = chooseLocale(chosen ? [chosen] : [language, ...languages], state.supported);
  }

  #support(state: Draft<TranslationState>, { supported_locales: codes }: SiteRecord): void {
    if (!codes?.length) return;
    // A language without texts would change nothing on the screen. One with a star can't be chosen anyway.
    const spoken = codes.filter((code) => code.endsWith('*') || this.initial.supported.includes(code));
    const supported = spoken.length ? spoken : ['en'];
    if (supported.join() === state.supported.join()) return;
    state.supported = supported;
    this.#choose(state, state.chosen);
  }

  /** An account speaks once for its language; what the user picks afterwards stays. */
  #follow(account: AccountStore): void {
    const language = account.isLoaded() && !account.isGuest() ? account.get('language') : undefined;
    if (language === this.#accountLanguage) return;
    this.#accountLanguage = language;
    if (language) this.change((state) => this.#choose(state, language));
  }
}

export const TranslationStore = new Translations();

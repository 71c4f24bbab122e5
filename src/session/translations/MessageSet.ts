import { delay } from 'es-toolkit';
import { Emitter } from '@/core/dispatcher';
import { setDateLanguage } from '@/core/formats/dateLanguage';
import {
  type DefaultCatalogue,
  type ExtraCatalogue,
  isPlain,
  type MessageCatalogue,
  type MessageTable,
} from '@/locales';
import { TableLoads } from './TableLoads';
import { TranslationStore, type Translations } from './TranslationStore';

export interface ShownMessages {
  /** The language that numbers and plurals follow. */
  readonly locale: string;
  /** The language of the words, which is English where there is no translation. */
  readonly language: string;
  readonly messages: MessageTable;
  /** False while more texts are under way. */
  readonly complete: boolean;
}

const NONE: MessageCatalogue = { locale: '', common: {}, app: {} };
const LITERAL = 0;
/** Whoever has waited this long for a translation reads English until it comes. */
const PATIENCE = 3000;
/** How often the texts are asked for before a screen that needs them says that it can't be shown. */
const ATTEMPTS = 3;

const join = (a: MessageCatalogue, b = NONE): MessageCatalogue => ({
  locale: a.locale,
  common: { ...a.common, ...b.common },
  app: { ...a.app, ...b.app },
});

/**
 * The texts on the screen. At the start they show as they come, English standing in for a translation that is
 * late. Later a new language shows in one step, when all its tables are there; until then the one in use stays.
 */
export class MessageSet extends Emitter<{ CHANGE: [] }> {
  readonly #default: DefaultCatalogue;
  readonly #extras: Readonly<Record<string, ExtraCatalogue>>;
  readonly #store: Translations;
  readonly #wait: (ms: number) => Promise<void>;
  readonly #tables: TableLoads;
  #shown: ShownMessages | undefined;
  /** The language to show; undefined while nobody looks. */
  #locale: string | undefined;
  #isLate = false;
  #allThere!: () => void;
  #giveUp!: (reason: unknown) => void;
  /** Resolves once every text is there; rejects when they can't be had: a screen without words is of no use. */
  readonly ready = new Promise<void>((resolve, reject) => {
    this.#allThere = resolve;
    this.#giveUp = reject;
  });

  constructor(
    defaultLocale: DefaultCatalogue,
    extraLocales: Readonly<Record<string, ExtraCatalogue>>,
    store = TranslationStore,
    wait = delay,
  ) {
    super();
    this.#default = defaultLocale;
    this.#extras = extraLocales;
    this.#store = store;
    this.#wait = wait;
    this.#tables = new TableLoads(wait);
    this.#tables.on('LOADED', (name) => this.#concerns(name) && this.#update());
    this.#tables.on('FAILED', (name, attempt, error) => {
      if (name === 'rest' && attempt === ATTEMPTS) this.#giveUp(error);
      if (name !== 'rest' && this.#concerns(name)) this.#standIn();
    });
    this.ready.catch(() => undefined);
    if (!extraLocales[store.getLocale()]) this.#show(store.getLocale(), false);
  }

  /** Undefined until there is something to show. */
  shown = () => this.#shown;

  /** Follows the language until the function that it gives is called. */
  open(): () => void {
    const stop = this.#store.listen('CHANGE', () => this.#follow());
    this.#follow();
    return () => {
      stop();
      this.#locale = undefined;
    };
  }

  #follow(): void {
    const locale = this.#store.getLocale();
    if (locale === this.#locale) {
      // The service's texts have come.
      if (this.#shown?.locale === locale) this.#show(locale, this.#shown.complete);
      return;
    }
    this.#locale = locale;
    this.#isLate = false;
    if (this.#shown?.locale !== locale) this.#update();
    void this.#tables.load('rest', this.#default.rest, () => this.#locale !== undefined);
    const extra = this.#extras[locale];
    if (!extra) return;
    const isWanted = () => this.#locale === locale;
    // No screen with a date shows before the rest.
    const withDates = async () => {
      const [rest] = await Promise.all([extra.rest(), extra.dates().catch(() => undefined)]);
      return rest;
    };
    void this.#tables.load(`${locale} first`, extra.first, isWanted);
    void this.#tables.load(`${locale} rest`, withDates, isWanted);
    void this.#wait(PATIENCE).then(() => isWanted() && this.#standIn());
  }

  #concerns = (name: string) => name === 'rest' || name.startsWith(`${this.#locale} `);

  #standIn(): void {
    this.#isLate = true;
    if (!this.#shown?.complete) this.#update();
  }

  #update(): void {
    const locale = this.#locale;
    if (!locale) return;
    const translated = !this.#extras[locale] || this.#tables.get(`${locale} rest`);
    const begun = !this.#extras[locale] || this.#tables.get(`${locale} first`);
    const hasRest = this.#tables.get('rest') !== undefined;
    if (begun && translated && hasRest) this.#show(locale, true);
    else if (!this.#shown?.complete && (begun || this.#isLate)) this.#show(locale, hasRest && this.#isLate);
  }

  #show(locale: string, complete: boolean): void {
    const english = join(this.#default.first, this.#tables.get('rest'));
    const first = this.#tables.get(`${locale} first`);
    const extra = first ? join(first, this.#tables.get(`${locale} rest`)) : NONE;
    const texts = this.#store.getAllMessages(extra.app, extra.common, english.app, english.common);
    const messages: Record<string, MessageTable[string]> = {};
    for (const id in texts) {
      const text = texts[id] as MessageTable[string];
      messages[id] = typeof text === 'string' && isPlain(text) ? [{ type: LITERAL, value: text }] : text;
    }
    const language = extra.locale || english.locale;
    setDateLanguage(language.startsWith('en') ? 'en' : language.toLowerCase());
    this.#shown = { locale, language, messages, complete };
    if (complete) this.#allThere();
    this.emit('CHANGE');
  }
}

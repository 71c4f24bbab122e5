import { delay } from 'es-toolkit';
import { Emitter } from '@/core/dispatcher';
import { setDateLanguage } from '@/core/formats/dateLanguage';
import {
  type DefaultCatalogue,
  type ExtraCatalogue,
  isPlain,
  type Load,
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
/** How long people look at their first page, on a line that is theirs alone, before the texts of all others come. */
const LOOK = 1000;

/** A promise, and what keeps it. */
function promise() {
  let keep!: () => void;
  const kept = new Promise<void>((resolve) => {
    keep = resolve;
  });
  return { kept, keep };
}

const join = (a: MessageCatalogue, b = NONE): MessageCatalogue => ({
  locale: a.locale,
  common: { ...a.common, ...b.common },
  app: { ...a.app, ...b.app },
});

/**
 * The texts on the screen. At the start they show as they come, English standing in for a translation that is
 * late. Later a new language shows in one step, when all its tables are there; until then the one in use stays.
 * Where the page that somebody opens has tables of its own, all others wait until it is there, or a text is missing.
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
  #page = promise();
  #isPageLost = false;
  readonly #restIsWanted = promise();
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
      if (name.startsWith(`${this.#locale} `)) this.#standIn();
      if (name !== 'page') return;
      this.#isPageLost = true;
      this.#page.keep();
    });
    this.ready.catch(() => undefined);
    if (!defaultLocale.page) this.#restIsWanted.keep();
    if (!extraLocales[store.getLocale()]) this.#show(store.getLocale(), false);
  }

  /** Undefined until there is something to show. */
  shown = () => this.#shown;

  /** For whoever lacks a text: kept when more have come. */
  more = (): Promise<void> => {
    const hasPage = this.#locale !== undefined && this.#partFor(this.#locale) !== undefined;
    if (this.#default.page && !hasPage && !this.#isPageLost) return this.#page.kept;
    this.#restIsWanted.keep();
    return this.ready;
  };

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
    this.#page.keep();
    this.#page = promise();
    if (this.#shown?.locale !== locale) this.#update();
    const isOpen = () => this.#locale !== undefined;
    const { page, rest } = this.#default;
    if (page) void this.#tables.load('page', page, isOpen);
    void this.#tables.load('rest', this.#whenWanted(rest), isOpen);
    const extra = this.#extras[locale];
    if (!extra) return;
    const isWanted = () => this.#locale === locale;
    // No screen with a date shows before these.
    const withDates = (load: Load) => async () => {
      const [texts] = await Promise.all([load(), extra.dates().catch(() => undefined)]);
      return texts;
    };
    void this.#tables.load(`${locale} first`, extra.first, isWanted);
    if (extra.page) void this.#tables.load(`${locale} page`, withDates(extra.page), isWanted);
    void this.#tables.load(`${locale} rest`, this.#whenWanted(withDates(extra.rest)), isWanted);
    void this.#beLate(isWanted);
  }

  async #beLate(isWanted: () => boolean): Promise<void> {
    await this.#wait(PATIENCE);
    const locale = this.#locale;
    // What the page says is there: the rest has as long again.
    if (this.#default.page && locale && this.#partFor(locale)) {
      await this.#restIsWanted.kept;
      await this.#wait(PATIENCE);
    }
    if (isWanted()) this.#standIn();
  }

  #whenWanted = (load: Load) => async () => {
    await this.#restIsWanted.kept;
    return load();
  };

  /** The largest part that can show: in the language too, unless English has to stand in for it. */
  #partFor = (locale: string) =>
    (['rest', 'page'] as const).find(
      (part) =>
        this.#tables.get(part) &&
        (this.#isLate || !this.#extras[locale] || this.#tables.get(`${locale} ${part}`)),
    );

  #concerns = (name: string) => name === 'rest' || name === 'page' || name.startsWith(`${this.#locale} `);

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
    const part = this.#partFor(locale);
    const english = join(this.#default.first, part && this.#tables.get(part));
    const first = this.#tables.get(`${locale} first`);
    const translated = this.#tables.get(`${locale} rest`) ?? this.#tables.get(`${locale} page`);
    const extra = first ? join(first, translated) : NONE;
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
    if (part && !complete) {
      this.#page.keep();
      void this.#wait(LOOK).then(this.#restIsWanted.keep);
    }
    this.emit('CHANGE');
  }
}

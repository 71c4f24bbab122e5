import { Emitter } from '@/core/dispatcher';
import { sendError } from '@/core/errors';
import { dayjs } from '@/core/formats/dayjs';
import {
  type DefaultCatalogue,
  type ExtraCatalogue,
  isPlain,
  type MessageCatalogue,
  type MessageTable,
} from '@/locales';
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
const PATIENCE = 3000;
const pause = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms));
const join = (a: MessageCatalogue, b = NONE): MessageCatalogue => ({
  locale: a.locale,
  common: { ...a.common, ...b.common },
  app: { ...a.app, ...b.app },
});

/**
 * The texts on the screen. They change at once when their tables are at hand, else when those have come: what is
 * shown stays until then. A table that doesn't load is asked for again, and meanwhile English stands in.
 */
export class MessageSet extends Emitter<{ CHANGE: [] }> {
  readonly #default: DefaultCatalogue;
  readonly #extras: Readonly<Record<string, ExtraCatalogue>>;
  readonly #store: Translations;
  readonly #pause: typeof pause;
  readonly #loaded = new Map<string, MessageCatalogue>();
  #shown: ShownMessages | undefined;
  #locale: string | undefined;
  #job = 0;
  #allThere!: () => void;
  /** Kept once every text is there, or the tables could not be had at the first attempt. */
  readonly ready = new Promise<void>((resolve) => {
    this.#allThere = resolve;
  });

  constructor(
    defaultLocale: DefaultCatalogue,
    extraLocales: Readonly<Record<string, ExtraCatalogue>>,
    store = TranslationStore,
    wait = pause,
  ) {
    super();
    this.#default = defaultLocale;
    this.#extras = extraLocales;
    this.#store = store;
    this.#pause = wait;
    const locale = store.getLocale();
    if (!extraLocales[locale]) this.#show(locale);
  }

  /** Undefined until there is something to show. */
  shown = () => this.#shown;

  /** Follows the language until the function that it gives is called. */
  open(): () => void {
    const stop = this.#store.listen('CHANGE', () => this.#follow());
    this.#follow();
    return () => {
      stop();
      this.#job++;
      this.#locale = undefined;
    };
  }

  #follow(): void {
    const locale = this.#store.getLocale();
    if (locale !== this.#locale) {
      this.#locale = locale;
      void this.#change(locale, ++this.#job);
    } else if (this.#shown?.locale === locale) this.#show(locale);
  }

  async #change(locale: string, job: number): Promise<void> {
    const extra = this.#extras[locale];
    const isCurrent = () => job === this.#job;
    if (extra) {
      // Whoever waits too long for their language reads English until it comes.
      void this.#pause(PATIENCE).then(() => isCurrent() && !this.#shown && this.#show(locale));
      await this.#load(`${locale} first`, extra.first, isCurrent);
      if (!isCurrent()) return;
    }
    if (!this.#shown?.complete && this.#shown?.locale !== locale) this.#show(locale);
    await Promise.all([
      this.#load('rest', this.#default.rest, isCurrent),
      extra && this.#load(`${locale} rest`, extra.rest, isCurrent),
      extra?.dates().catch(() => undefined),
    ]);
    if (isCurrent()) this.#show(locale);
  }

  async #load(name: string, load: () => Promise<MessageCatalogue>, isWanted: () => boolean): Promise<void> {
    for (let wait = 1000; isWanted() && !this.#loaded.has(name); wait = Math.min(wait * 2, 30_000)) {
      try {
        this.#loaded.set(name, await load());
      } catch (error) {
        sendError('IntlProvider#load', error);
        if (!this.#shown) this.#show(this.#store.getLocale());
        this.#allThere();
        await this.#pause(wait);
      }
    }
  }

  #show(locale: string): void {
    const english = join(this.#default.first, this.#loaded.get('rest'));
    const extra = join(this.#loaded.get(`${locale} first`) ?? NONE, this.#loaded.get(`${locale} rest`));
    const texts = this.#store.getAllMessages(extra.app, extra.common, english.app, english.common);
    const messages: Record<string, MessageTable[string]> = {};
    for (const id in texts) {
      const text = texts[id] as MessageTable[string];
      messages[id] = typeof text === 'string' && isPlain(text) ? [{ type: LITERAL, value: text }] : text;
    }
    const language = extra.locale || english.locale;
    dayjs.locale(language.startsWith('en') ? 'en' : language.toLowerCase());
    const complete =
      this.#loaded.has('rest') && (!this.#extras[locale] || this.#loaded.has(`${locale} rest`));
    this.#shown = { locale, language, messages, complete };
    if (complete) this.#allThere();
    this.emit('CHANGE');
  }
}

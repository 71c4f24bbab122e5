import { beforeEach, describe, expect, test, vi } from 'vitest';
import { ActionDispatcher } from '@/core/dispatcher';
import type { ExtraCatalogue, MessageCatalogue } from '@/locales';
import { AccountStore } from '@/session/account';
import { chooseLocale } from './chooseLocale';
import { localeEntries } from './LocaleEntry';
import { MessageSet } from './MessageSet';
import { Translations } from './TranslationStore';

vi.mock('@/core/errors', async (original) => ({
  ...(await original<typeof import('@/core/errors')>()),
  sendError: vi.fn(),
}));

function setUp(...languages: string[]) {
  const dispatcher = new ActionDispatcher();
  const account = new AccountStore(dispatcher);
  const events = new EventTarget();
  const browser = { language: languages[0] ?? 'en', languages, events };
  const store = new Translations(dispatcher, account, browser, ['en', 'es', 'fr', 'de']);
  const site = (...supported_locales: string[]) =>
    dispatcher.dispatch({ type: 'RECEIVE_SITE', site: { supported_locales } });
  const signIn = (language: string) =>
    dispatcher.dispatch({ type: 'RECEIVE_ACCOUNT', account: { id: 1, language } });
  return { dispatcher, store, browser, site, signIn };
}

test.each([
  [['fr-CA', 'de'], ['en', 'fr', 'de'], 'fr'],
  [['de-AT', 'fr'], ['en', 'de-AT', 'fr'], 'de-AT'],
  [['pt-BR', 'es'], ['en', 'es'], 'es'],
  [['pt-BR'], ['en', 'fr'], 'en'],
  [['FR'], ['en', 'fr'], 'en'],
])('of %j, with %j to choose from, speaks %s', (candidates, supported, expected) => {
  expect(chooseLocale(candidates, supported)).toBe(expected);
});

test('names each language in that language, and marks those that cannot be chosen', () => {
  expect(localeEntries(['fr', 'ja*'], ['fr'])).toEqual([
    { locale: 'fr', displayName: 'Français', beta: true },
    { locale: 'ja', displayName: '日本語', disabled: true },
  ]);
});

describe('the language in use', () => {
  test('is the account’s, whichever of account and brand answers first', () => {
    const one = setUp('de');
    one.signIn('fr');
    one.site('en', 'fr', 'de');
    const other = setUp('de');
    other.site('en', 'fr', 'de');
    other.signIn('fr');
    expect([one.store.getLocale(), other.store.getLocale()]).toEqual(['fr', 'fr']);
  });

  test('stays as the user picked it when the account changes otherwise, until the sign-out', () => {
    const { store, dispatcher, signIn } = setUp('de');
    signIn('fr');
    dispatcher.dispatch({ type: 'TRANSLATIONS_SET_LOCALE', locale: 'es' });
    dispatcher.dispatch({ type: 'UPDATE_ACCOUNT', account: { id: 1, language: 'fr', admin_login: true } });
    expect(store.getLocale()).toBe('es');
    dispatcher.dispatch({ type: 'ACCOUNT_SIGN_OUT' });
    expect(store.getLocale()).toBe('de');
  });

  test('is English when one was asked for that is not supported, and follows the browser’s settings', () => {
    const { store, dispatcher, browser } = setUp('de');
    dispatcher.dispatch({ type: 'TRANSLATIONS_SET_LOCALE', locale: 'pt' });
    expect(store.getLocale()).toBe('en');
    browser.language = 'fr';
    browser.events.dispatchEvent(new Event('languagechange'));
    expect(store.getLocale()).toBe('fr');
  });

  test('is one that has texts, whatever the brand offers and the account wants', () => {
    const { store, site, signIn } = setUp('de');
    const offered = () => store.getSupportedLocales().map(({ locale }) => locale);
    site('en', 'nl', 'ja*', 'fr');
    signIn('nl');
    expect([offered(), store.getLocale()]).toEqual([['en', 'ja', 'fr'], 'en']);
    site('nl');
    expect(offered()).toEqual(['en']);
  });

  test('takes no late answer about another language', () => {
    const { store, dispatcher } = setUp('de');
    dispatcher.dispatch({ type: 'RECEIVE_TRANSLATIONS', locale: 'en', result: { a: 'A' } });
    expect([store.isLoaded(), store.getAllMessages({}, {}, {}, {})]).toEqual([false, {}]);
    dispatcher.dispatch({ type: 'RECEIVE_TRANSLATIONS', locale: 'de', result: { a: 'Ä' } });
    expect([store.isLoaded(), store.getAllMessages({}, {}, {}, {})]).toEqual([true, { a: 'Ä' }]);
  });
});

test('each layer hides the ones below it, but not with an empty text', () => {
  const { store, dispatcher } = setUp('fr');
  const result = { server: 'server', common: 'server', app: 'server' };
  dispatcher.dispatch({ type: 'RECEIVE_TRANSLATIONS', locale: 'fr', result });
  const merged = store.getAllMessages(
    { app: 'fr app', both: '' },
    { common: 'fr common', both: 'fr common' },
    { app: 'app', both: 'app' },
    { common: 'common', app: 'common' },
  );
  expect(merged).toEqual({ server: 'server', common: 'fr common', app: 'fr app', both: 'app' });
});

describe('the texts on the screen', () => {
  const catalogue = (locale: string, app: Record<string, string>): MessageCatalogue => ({
    locale,
    common: {},
    app,
  });
  const english = {
    first: catalogue('en-US', { hello: 'Hello' }),
    rest: () => Promise.resolve(catalogue('en-US', { bye: 'Bye' })),
  };
  const french: ExtraCatalogue = {
    first: async () => catalogue('fr', { hello: 'Bonjour' }),
    rest: async () => catalogue('fr', { bye: 'Au revoir' }),
    dates: async () => undefined,
  };
  const said = (set: MessageSet) =>
    Object.values(set.shown()?.messages ?? {}).map((parts) => (parts[0] as { value: string }).value);
  const settled = () => new Promise((resolve) => setTimeout(resolve));

  /** Waits end when the test says so. */
  let waits: (() => void)[];
  const wait = () => new Promise<void>((resolve) => void waits.push(resolve));
  beforeEach(() => {
    waits = [];
  });

  test('are there at once in English, and all of them soon after', async () => {
    const { store } = setUp('en');
    const set = new MessageSet(english, {}, store, wait);
    expect([said(set), set.shown()?.complete]).toEqual([['Hello'], false]);
    set.open();
    await set.ready;
    expect([said(set), set.shown()?.complete]).toEqual([['Hello', 'Bye'], true]);
  });

  test('change their language in one step, and the last choice wins over a slow load', async () => {
    const { store, dispatcher } = setUp('en');
    let arrive = (_: MessageCatalogue) => {};
    const slow: ExtraCatalogue = { ...french, first: () => new Promise((resolve) => (arrive = resolve)) };
    const set = new MessageSet(english, { de: slow, fr: french }, store, wait);
    set.open();
    await set.ready;
    const shown: string[][] = [];
    set.on('CHANGE', () => shown.push(said(set)));
    dispatcher.dispatch({ type: 'TRANSLATIONS_SET_LOCALE', locale: 'de' });
    dispatcher.dispatch({ type: 'TRANSLATIONS_SET_LOCALE', locale: 'fr' });
    await settled();
    arrive(catalogue('de', { hello: 'Hallo' }));
    await settled();
    expect(shown).toEqual([['Bonjour', 'Au revoir']]);
  });

  test('are English while a translation fails to load, which is tried again', async () => {
    const { store } = setUp('fr');
    const first = vi.fn(french.first).mockRejectedValueOnce(new Error('offline'));
    const set = new MessageSet(english, { fr: { ...french, first } }, store, wait);
    expect(set.shown()).toBeUndefined();
    set.open();
    await settled();
    expect([said(set), set.shown()?.language]).toEqual([['Hello', 'Bye'], 'en-US']);
    for (const end of waits) end();
    await settled();
    expect(said(set)).toEqual(['Bonjour', 'Au revoir']);
  });

  test('are English for whoever has waited too long', async () => {
    const { store } = setUp('fr');
    const set = new MessageSet(
      english,
      { fr: { ...french, first: () => new Promise(() => {}) } },
      store,
      wait,
    );
    set.open();
    waits[0]?.();
    await settled();
    expect([said(set), set.shown()?.complete]).toEqual([['Hello', 'Bye'], true]);
  });

  test.each(['en', 'fr'])(
    'are first those of the page that somebody opens, and all others when one of them is missing, in "%s"',
    async (locale) => {
      const { store } = setUp(locale);
      const rest = vi.fn(async () => catalogue('en-US', { here: 'Here', bye: 'Bye' }));
      const set = new MessageSet(
        { ...english, page: async () => catalogue('en-US', { here: 'Here' }), rest },
        {
          fr: {
            ...french,
            page: async () => catalogue('fr', { here: 'Ici' }),
            rest: async () => catalogue('fr', { here: 'Ici', bye: 'Au revoir' }),
          },
        },
        store,
        wait,
      );
      set.open();
      await set.more();
      const [page, all] =
        locale === 'en'
          ? [
              ['Hello', 'Here'],
              ['Hello', 'Here', 'Bye'],
            ]
          : [
              ['Bonjour', 'Ici'],
              ['Bonjour', 'Ici', 'Au revoir'],
            ];
      expect([said(set), set.shown()?.complete, rest.mock.calls.length]).toEqual([page, false, 0]);
      await set.more();
      expect([said(set), set.shown()?.complete]).toEqual([all, true]);
    },
  );

  test('come as one where those of the page are lost', async () => {
    const { store } = setUp('en');
    const page = () => Promise.reject(new Error('offline'));
    const set = new MessageSet({ ...english, page }, {}, store, wait);
    set.open();
    await set.more();
    await set.more();
    expect([said(set), set.shown()?.complete]).toEqual([['Hello', 'Bye'], true]);
  });

  test('are asked for again, and given up by the screens that need them after three failures', async () => {
    const { store } = setUp('en');
    const rest = vi.fn(english.rest).mockRejectedValue(new Error('offline'));
    const set = new MessageSet({ ...english, rest }, {}, store, async () => {});
    const close = set.open();
    await expect(set.ready).rejects.toThrow('offline');
    rest.mockImplementation(english.rest);
    await settled();
    expect([said(set), set.shown()?.complete]).toEqual([['Hello', 'Bye'], true]);
    close();
  });
});

import { expect, it, vi } from 'vitest';
import { ActionDispatcher } from '@/core/dispatcher';
import { errorReporter, Logger } from '@/core/errors';
import { THEME_USER_OVERRIDE, type ThemeSources, Themes, type UserTheme } from './ThemeStore';

/** A device whose scheme can be switched while the client runs. */
function device(isDark: boolean) {
  const scheme = Object.assign(new EventTarget(), { matches: isDark });
  // Sets `matches` before the event goes out, because listeners run within `dispatchEvent`: one
  // that reads the query and one that reads the event see the same value.
  const turn = (matches: boolean) => {
    scheme.matches = matches;
    scheme.dispatchEvent(Object.assign(new Event('change'), { matches }));
  };
  return { scheme: scheme as unknown as MediaQueryList, turn };
}

/**
 * Gives each store a dispatcher of its own, so no action crosses from one store to another. The
 * sources passed in are spread last and win over the defaults; with a `writeStored` among them,
 * the returned mock records nothing.
 */
async function open(sources: Partial<ThemeSources> = {}, properties: Record<string, string> = {}) {
  const dispatcher = new ActionDispatcher();
  const writeStored = vi.fn<(theme: UserTheme) => Promise<void>>(async () => undefined);
  const readProperty = (name: string) => properties[name] ?? '';
  const store = new Themes(
    { readStored: async () => undefined, writeStored, readProperty, darkScheme: () => undefined, ...sources },
    dispatcher,
  );
  await vi.waitFor(() => expect(store.isLoaded()).toBe(true));
  return { store, dispatcher, writeStored };
}

it('reads what the brand’s style sheet sets, and nothing from an empty property', async () => {
  const { store } = await open(
    {},
    { '--navbar-hide-labels': ' true ', '--avatar-circle': 'false', '--navbar-color': ' ' },
  );
  // Only the labels option has a key: `false` and a blank value leave none, though `get` still
  // answers `false` for the circle.
  expect(Object.keys(store.getActive())).toEqual(['navbar_hide_labels']);
  expect([store.get('navbar_hide_labels'), store.get('avatar_circle'), store.getNavbarColor()]).toEqual([
    true,
    false,
    undefined,
  ]);
});

it.each([
  ['#225588', '#225588'],
  ['true', 'primary'],
])('gives the bar the colour of %s', async (value, color) => {
  expect((await open({}, { '--navbar-color': value })).store.getCallPageNavbarColor()).toBe(color);
});

it('follows the device’s dark scheme, unless the user chose', async () => {
  const { scheme, turn } = device(false);
  const { store, dispatcher, writeStored } = await open({ darkScheme: () => scheme });
  turn(true);
  expect([store.enabled('call_page_dark'), store.getCallPageNavbarColor()]).toEqual([true, 'dark']);

  const choice = { userOverride: true, darkTheme: false };
  dispatcher.dispatch({ type: 'ENABLE_THEME_OPTION', name: THEME_USER_OVERRIDE, extras: choice });
  expect([store.enabled('call_page_dark'), writeStored.mock.lastCall]).toEqual([false, [choice]]);
  // The device is still dark from `turn(true)`, so dropping the user's light choice brings dark
  // back.
  dispatcher.dispatch({ type: 'DISABLE_THEME_OPTION', name: THEME_USER_OVERRIDE });
  expect(store.enabled('call_page_dark')).toBe(true);
});

it('keeps the user’s choice over a sign-out, and a new style sheet replaces the old one', async () => {
  const properties: Record<string, string> = { '--navbar-color': 'red' };
  const stored = { userOverride: true, darkTheme: true };
  const { store, dispatcher } = await open({ readStored: async () => stored }, properties);
  // `readProperty` looks into this same object at every call, so deleting the key acts as a style
  // sheet without the colour.
  delete properties['--navbar-color'];
  dispatcher.dispatch({ type: 'ACCOUNT_SIGN_OUT' });
  // The colour's disappearance shows that the sign-out has taken effect; only then does the
  // unchanged choice prove anything.
  await vi.waitFor(() => expect(store.getNavbarColor()).toBeUndefined());
  expect(store.getUserThemeOptions()).toEqual(stored);
});

it('lets every page of the browser follow one choice', async () => {
  let stored: UserTheme | undefined;
  const pages = new EventTarget();
  const shared: Partial<ThemeSources> = {
    readStored: async () => stored,
    async writeStored(theme) {
      stored = theme;
      // Announced after the assignment, so that a page reading again on this event finds the new
      // choice.
      pages.dispatchEvent(new Event('stored'));
    },
    watchStored: (changed) => pages.addEventListener('stored', changed),
  };
  // The two stores have separate dispatchers, so the meeting's choice can reach the other only
  // through the shared storage.
  const [meeting, home] = [await open(shared), await open(shared)];
  const extras = { userOverride: true, darkTheme: true };
  meeting.dispatcher.dispatch({ type: 'ENABLE_THEME_OPTION', name: THEME_USER_OVERRIDE, extras });
  await vi.waitFor(() => expect(home.store.getUserThemeOptions()).toEqual(extras));
  expect((await open(shared)).store.getUserThemeOptions()).toEqual(extras);
});

it('starts without the storage, and says so when half a choice is made', async () => {
  const report = vi.spyOn(errorReporter, 'sendError').mockReturnValue();
  const warn = vi.spyOn(Logger, 'warn').mockReturnValue();
  // `open` returns only once the store is loaded, so getting past this line shows that a rejected
  // read still ends the loading.
  const { store, dispatcher } = await open({ readStored: () => Promise.reject(new Error('blocked')) });
  expect(report).toHaveBeenCalledOnce();
  dispatcher.dispatch({
    type: 'ENABLE_THEME_OPTION',
    name: THEME_USER_OVERRIDE,
    extras: { userOverride: true },
  });
  expect(warn).toHaveBeenCalledWith('Unable to enable THEME_USER_OVERRIDE: missing data.');
  expect(store.getUserThemeOptions()).toEqual({ userOverride: false, darkTheme: false });
});

it('hides what an embedding page names by number', async () => {
  const { store, dispatcher } = await open();
  // Of the four entries, `x` is no number and `0` is dropped too, which leaves 3 and 7.
  dispatcher.dispatch({ type: 'DASHBOARD_HIDDEN_ELEMENTS', hiddenElements: '3,x,0,7' });
  expect(store.getHiddenElements()).toEqual([3, 7]);
});

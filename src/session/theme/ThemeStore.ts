import { get, set } from 'idb-keyval';
import type { Draft } from 'immer';
import { DARK_NAVBAR_COLOR, KeyValueKeys, THEME_OPTIONS, type ThemeOptionName } from '@/core/constants';
import { Dispatcher, type Nothing, Store } from '@/core/dispatcher';
import { errorReporter, Logger } from '@/core/errors';
import { Platform } from '@/core/platform';

/** One thing that a brand's style sheet sets. */
export interface ThemeOption {
  readonly name: string;
  readonly value: string | boolean | undefined;
  readonly active: boolean;
  readonly final: boolean;
}

/** The user's own choice of light or dark, which outlasts the visit. */
export interface UserTheme {
  readonly userOverride: boolean;
  readonly darkTheme: boolean;
}

/** The name under which the user's own theme is switched; no option of the brand's. */
export const THEME_USER_OVERRIDE = 'THEME_USER_OVERRIDE';
export type SwitchableThemeOption = ThemeOptionName | typeof THEME_USER_OVERRIDE;

declare module '@/core/dispatcher' {
  interface ActionPayloads {
    /** The brand's style sheet has loaded. */
    RECEIVE_THEME_OPTIONS: Nothing;
    ENABLE_THEME_OPTION: { name: SwitchableThemeOption; extras?: Partial<UserTheme> };
    DISABLE_THEME_OPTION: { name: SwitchableThemeOption };
    /** Numbers, or their texts joined by commas. */
    DASHBOARD_HIDDEN_ELEMENTS: { hiddenElements: string | readonly (number | string)[] };
  }
}

interface ThemeState {
  readonly options: Readonly<Record<string, ThemeOption>>;
  readonly userTheme: UserTheme;
  readonly hiddenElements: readonly number[];
  readonly loaded: boolean;
}

/** What the store needs from outside. */
export interface ThemeSources {
  readStored(): Promise<Partial<UserTheme> | undefined>;
  writeStored(theme: UserTheme): Promise<void>;
  /** Calls when another page of this browser has stored a choice: a meeting may stand in a window of its own. */
  watchStored?(changed: () => void): void;
  /** The value of a custom property of the document, "" when no style sheet sets it. */
  readProperty(name: string): string;
  darkScheme(): MediaQueryList | undefined;
}

const otherPages =
  globalThis.indexedDB && globalThis.BroadcastChannel && new BroadcastChannel(KeyValueKeys.THEME);

const browserSources: ThemeSources = {
  readStored: async () =>
    globalThis.indexedDB && !Platform.local.isBlocked() ? get(KeyValueKeys.THEME) : undefined,
  async writeStored(theme) {
    await set(KeyValueKeys.THEME, theme);
    otherPages?.postMessage(null);
  },
  watchStored: (changed) => otherPages?.addEventListener('message', changed),
  readProperty: (name) =>
    globalThis.document ? getComputedStyle(document.documentElement).getPropertyValue(name) : '',
  darkScheme: () => Platform.queryDarkScheme(),
};

const CALL_PAGE_DARK = 'call_page_dark';
const NO_OVERRIDE: UserTheme = { userOverride: false, darkTheme: false };
const TEXT_VALUES: Readonly<Record<string, boolean>> = { true: true, false: false };

function option(name: ThemeOptionName, value?: string | boolean): ThemeOption {
  const final = THEME_OPTIONS.some((entry) => entry.name === name && 'final' in entry);
  return { name, value, active: typeof value === 'boolean' ? value : value !== undefined, final };
}
const blank = () => Object.fromEntries(THEME_OPTIONS.map(({ name }) => [name, option(name)]));

/** What the brand's style sheet sets, the user's own light or dark, and what an embedding page hides. */
export class Themes extends Store<ThemeState> {
  readonly #sources: ThemeSources;
  #darkScheme: MediaQueryList | undefined;
  #readings = 0;

  constructor(sources = browserSources, dispatcher = Dispatcher) {
    super({ options: blank(), userTheme: NO_OVERRIDE, hiddenElements: [], loaded: false }, dispatcher);
    this.#sources = sources;
    sources.watchStored?.(() => void this.#read());
    void this.#read();
  }

  protected override handlers = this.handle({
    RECEIVE_THEME_OPTIONS: () => void this.#read(),
    ACCOUNT_SIGN_OUT: () => void this.#read(),
    ENABLE_THEME_OPTION: (state, { name, extras }) => {
      if (name !== THEME_USER_OVERRIDE) return this.#switch(state, name, true);
      const { userOverride, darkTheme } = extras ?? {};
      if (userOverride === undefined || darkTheme === undefined)
        Logger.warn('Unable to enable THEME_USER_OVERRIDE: missing data.');
      else state.userTheme = { userOverride, darkTheme };
      void this.#keep({ ...state.userTheme });
    },
    DISABLE_THEME_OPTION: (state, { name }) => {
      if (name !== THEME_USER_OVERRIDE) return this.#switch(state, name, false);
      state.userTheme = NO_OVERRIDE;
      void this.#keep(NO_OVERRIDE);
    },
    DASHBOARD_HIDDEN_ELEMENTS: (state, { hiddenElements }) => {
      const ids = typeof hiddenElements === 'string' ? hiddenElements.split(',') : hiddenElements;
      state.hiddenElements = ids.map(Number).filter(Boolean);
    },
  });

  isLoaded = () => this.state.loaded;
  getAll = () => this.state.options;
  getActive = () => Object.fromEntries(Object.entries(this.state.options).filter(([, { active }]) => active));
  get = (name: ThemeOptionName) => this.state.options[name]?.value;

  enabled(name: ThemeOptionName): boolean {
    const { userOverride, darkTheme } = this.state.userTheme;
    if (name === CALL_PAGE_DARK && userOverride) return darkTheme;
    return this.state.options[name]?.active ?? false;
  }

  getUserThemeOptions = (): UserTheme => ({ ...this.state.userTheme });
  getHiddenElements = () => this.state.hiddenElements;

  getNavbarColor(): string | undefined {
    const color = this.state.options.navbar_color;
    if (!color?.active) return undefined;
    return typeof color.value === 'string' ? color.value : 'primary';
  }
  getCallPageNavbarColor = () =>
    this.getNavbarColor() ?? (this.enabled(CALL_PAGE_DARK) ? DARK_NAVBAR_COLOR : undefined);

  #switch(state: Draft<ThemeState>, name: ThemeOptionName, active: boolean): void {
    const held = state.options[name];
    if (held) held.active = active;
    else state.options[name] = { ...option(name), active };
  }

  /** Reads everything anew; what was held stays in force until then, so that nothing flashes. */
  async #read(): Promise<void> {
    const reading = ++this.#readings;
    let stored: Partial<UserTheme> | undefined;
    try {
      stored = await this.#sources.readStored();
    } catch (error) {
      errorReporter.sendError('ThemeStore#readUserTheme', error);
    }
    if (reading !== this.#readings) return;
    this.change((state) => {
      state.options = blank();
      for (const { name } of THEME_OPTIONS) {
        const text = this.#sources.readProperty(`--${name.replaceAll('_', '-')}`).trim();
        if (text) state.options[name] = option(name, TEXT_VALUES[text] ?? text);
      }
      state.userTheme = { ...NO_OVERRIDE, ...stored };
      if (this.#followDarkScheme()) this.#switch(state, CALL_PAGE_DARK, true);
      state.loaded = true;
    });
  }

  /** Whether the device prefers the dark scheme now; from the first call on its changes are followed. */
  #followDarkScheme(): boolean {
    if (!this.#darkScheme) {
      this.#darkScheme = this.#sources.darkScheme();
      this.#darkScheme?.addEventListener('change', ({ matches }) =>
        this.change((state) => this.#switch(state, CALL_PAGE_DARK, matches)),
      );
    }
    return this.#darkScheme?.matches ?? false;
  }

  async #keep(theme: UserTheme): Promise<void> {
    try {
      await this.#sources.writeStored(theme);
    } catch (error) {
      errorReporter.sendError('ThemeStore#writeUserTheme', error);
    }
  }
}

export const ThemeStore = new Themes();

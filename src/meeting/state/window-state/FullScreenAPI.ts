import { dispatch } from '@/core/dispatcher';
import { type Page, page } from '@/core/platform';

/** The browser's full screen, of this page or of a window that it opened. */
export class FullScreen {
  readonly #window: Page;
  #ends: AbortController | undefined;

  constructor(window = page) {
    this.#window = window;
  }

  subscribe = (): void => {
    this.#ends?.abort();
    this.#ends = new AbortController();
    const { signal } = this.#ends;
    this.#window.addEventListener('fullscreenchange', this.#announce, { signal });
    this.#window.addEventListener('keyup', this.#leaveOnEscape, { signal });
    // nobody listened since the last meeting
    this.#announce();
  };
  unsubscribe = (): void => this.#ends?.abort();

  isFullScreen = (document = this.#window.document): boolean => document.fullscreenElement !== null;
  setFullScreen = async (document = this.#window.document): Promise<void> => {
    // whoever asks without a press of a button is refused
    await document.documentElement.requestFullscreen().catch(() => undefined);
  };
  exitFullScreen = async (document = this.#window.document): Promise<void> => {
    if (this.isFullScreen(document)) await document.exitFullscreen().catch(() => undefined);
  };

  #announce = (): void =>
    dispatch({ type: this.isFullScreen() ? 'FULL_SCREEN_ENABLED' : 'FULL_SCREEN_DISABLED' });
  #leaveOnEscape = ({ key }: KeyboardEvent): void => {
    if (key !== 'Escape') return;
    void this.exitFullScreen();
    dispatch({ type: 'FULL_SCREEN_DISABLED' });
  };
}

export const FullScreenAPI = new FullScreen();

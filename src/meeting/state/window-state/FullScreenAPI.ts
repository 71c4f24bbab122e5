import { dispatch } from '@/core/dispatcher';

/** The browser's full screen, of this page or of a window that it opened. */
export class FullScreen {
  readonly #page: Document;
  #ends: AbortController | undefined;

  constructor(page: Document = document) {
    this.#page = page;
  }

  subscribe = (): void => {
    this.#ends?.abort();
    this.#ends = new AbortController();
    const { signal } = this.#ends;
    const { defaultView } = this.#page;
    defaultView?.addEventListener('fullscreenchange', this.#announce, { signal });
    defaultView?.addEventListener('keyup', this.#leaveOnEscape, { signal });
  };
  unsubscribe = (): void => this.#ends?.abort();

  isFullScreen = (page = this.#page): boolean => page.fullscreenElement !== null;
  setFullScreen = async (page = this.#page): Promise<void> => {
    // whoever asks without a press of a button is refused
    await page.documentElement.requestFullscreen().catch(() => undefined);
  };
  exitFullScreen = async (page = this.#page): Promise<void> => {
    if (this.isFullScreen(page)) await page.exitFullscreen().catch(() => undefined);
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

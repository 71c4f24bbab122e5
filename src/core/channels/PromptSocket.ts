import { followClock } from './serviceClock';

/** A socket that isn't open by then waits for an answer that a dead network will never bring. */
const OPENING_MS = 5_000;

/**
 * A socket whose end is known at once. The browser's own waits for the other side's farewell, for minutes when the
 * network is gone, and nobody would hear that the connection is lost. What is said meanwhile would be lost too, or
 * arrive when nobody expects it any more.
 */
export class PromptSocket extends WebSocket {
  readonly #late = setTimeout(() => {
    if (this.readyState === WebSocket.CONNECTING) this.close();
  }, OPENING_MS);
  readonly #end = new AbortController();

  constructor(url: string | URL, protocols?: string | string[]) {
    super(url, protocols);
    followClock(this);
    const { signal } = this.#end;
    addEventListener('offline', () => this.close(), { signal });
    this.addEventListener('close', () => this.#end.abort(), { signal });
  }

  override close(code?: number, reason?: string): void {
    clearTimeout(this.#late);
    this.#end.abort();
    super.close(code, reason);
    const { onclose } = this;
    this.onclose = null;
    onclose?.call(this, new CloseEvent('close', { code, reason }));
  }
}

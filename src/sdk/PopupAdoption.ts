import { Platform } from '@/core/platform';

const CHANNEL = 'widget-channel';
/** A host that looks for its popup waits 1,500 ms. */
const EVERY_MS = 300;

/**
 * A popup outlives the page that opened it. When that page goes, and when a page of the same site asks for popups, it
 * says its name until somebody has taken it over.
 */
export class PopupAdoption {
  readonly #announce: (data: { name: string }) => void;
  #timer: ReturnType<typeof setInterval> | undefined;
  #channel: BroadcastChannel | undefined;

  constructor(announce: (data: { name: string }) => void) {
    this.#announce = announce;
  }

  start(): void {
    if (typeof BroadcastChannel === 'undefined' || this.#channel) return;
    this.#channel = new BroadcastChannel(CHANNEL);
    this.#channel.onmessage = ({ data }) => {
      if (data === '_ping') this.#offer();
    };
    // Loaded anew while nobody had it.
    if (Platform.host.wasLeftBehind()) this.#offer();
  }

  /** True when somebody has taken this popup over: they know nothing of it yet. */
  receive({ action, name }: { readonly action?: unknown; readonly name?: unknown }): boolean {
    const isAdopted = action === '_pong' && this.#timer !== undefined;
    if (isAdopted) this.#rest();
    else if (action === '_ping' && name === window.name) this.#offer();
    return isAdopted;
  }

  stop(): void {
    this.#rest();
    this.#channel?.close();
    this.#channel = undefined;
  }

  #offer(): void {
    const { name } = window;
    if (!name || this.#timer !== undefined) return;
    const announce = () => {
      if (Platform.host.window) this.#announce({ name });
      else this.#rest();
    };
    Platform.host.setLeftBehind(true);
    this.#timer = setInterval(announce, EVERY_MS);
    announce();
  }

  #rest(): void {
    if (this.#timer !== undefined) Platform.host.setLeftBehind(false);
    clearInterval(this.#timer);
    this.#timer = undefined;
  }
}

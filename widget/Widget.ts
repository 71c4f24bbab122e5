import { Emitter } from './Emitter';

const PERMISSIONS = ['camera', 'microphone', 'autoplay', 'fullscreen', 'display-capture'];
const ADOPTION_MS = 1500;
const CLOSED_MS = 1000;
/** A page that may still stay, and one that goes: between the two it answers the popup as if nothing were. */
const LEAVING = ['beforeunload', 'pagehide'] as const;

type Fields = Record<string, unknown>;

/** Everything has to come encrypted, but for a Velmora on this machine that is being tried out. */
function addressOf(domain: string): URL {
  const isLocal = /^(localhost|[\w-]+\.localhost|127\.0\.0\.1)(:\d+)?$/.test(domain);
  return new URL(`${isLocal && location.protocol === 'http:' ? 'http' : 'https'}://${domain}/`);
}

function writeQuery(url: URL, fields: Fields): void {
  for (const [key, value] of Object.entries(fields))
    if (value !== undefined && value !== null) url.searchParams.set(key, String(value));
  if (url.pathname !== '/auth') url.searchParams.set('events', 'true');
}

/** The client in a frame or a popup, and the messages between it and this page. */
export class Widget extends Emitter {
  _container: HTMLElement | Window | null;
  _attached = true;
  _instance: HTMLIFrameElement | Window | null = null;
  _url: URL;
  _target: string | undefined;
  _features: string | undefined;
  _checkExisting: boolean;
  _ready = false;
  _error: unknown;
  /** Who said READY: nobody else gets a message, whatever the frame shows later. */
  #peer: string | undefined;
  #watch: ReturnType<typeof setInterval> | undefined;

  constructor({ container, domain, sso, target }: Velmora.WidgetOptions) {
    super();
    const found = typeof container === 'string' ? document.querySelector<HTMLElement>(container) : container;
    if (!found) throw new Error('Unable to locate the container element');
    this._container = found;
    if (found !== window && typeof container !== 'string')
      this._attached = document.body.contains(found as HTMLElement);

    this._url = addressOf(domain);
    if (sso) {
      if (!sso.hostId || !sso.token) throw new Error('Missing SSO parameters');
      this._url.pathname = '/auth';
      writeQuery(this._url, { host_id: sso.hostId, login_token_public_key: sso.token });
    }
    this._target = target?.name;
    this._features = target?.features;
    this._checkExisting = Boolean(target?.name && target.checkExisting);
    window.addEventListener('message', this.#receive);
    if (found === window) for (const event of LEAVING) window.addEventListener(event, this.#leave);
  }

  get isReady(): boolean {
    return this._ready;
  }
  get instance(): HTMLIFrameElement | Window | null {
    return this._instance;
  }
  get wnd(): Window | null {
    return this._instance instanceof HTMLIFrameElement ? this._instance.contentWindow : this._instance;
  }

  toggle(visible: boolean): void {
    if (this._instance instanceof HTMLIFrameElement)
      this._instance.style.display = visible ? 'block' : 'none';
  }

  unload(): void {
    const { _container: container, _instance: instance } = this;
    this._container = null;
    window.removeEventListener('message', this.#receive);
    for (const event of LEAVING) window.removeEventListener(event, this.#leave);
    clearInterval(this.#watch);
    if (instance instanceof HTMLIFrameElement) {
      if (!this._attached && instance.style.display === 'none') (container as HTMLElement | null)?.remove();
      instance.remove();
    } else instance?.close();
    this._instance = null;
    this._ready = false;
    this.#peer = undefined;
  }

  _send(type: string, action: string, fields: object = {}): void {
    if (this.#peer) this.wnd?.postMessage({ ...fields, type, action }, this.#peer);
  }

  /** Opens a page of the client. A popup has to come at once: later the browser takes it for an advertisement. */
  _load(path: string, fields: Fields = {}): void {
    if (!this._container || this.wnd) return;
    const page = new URL(path, this._url.origin);
    writeQuery(page, fields);
    let address = page;
    if (this._url.pathname === '/auth') {
      address = this._url;
      writeQuery(address, {
        remember_me: this._container === window ? '1' : '0',
        redirect_url: page.pathname + page.search + page.hash,
      });
    }
    if (this._checkExisting) void this.#adopt().then((isAdopted) => isAdopted || this.#open(address.href));
    else this.#open(address.href);
  }

  async #adopt(): Promise<boolean> {
    if (typeof BroadcastChannel !== 'undefined') {
      const channel = new BroadcastChannel('widget-channel');
      channel.postMessage('_ping');
      channel.close();
    }
    await new Promise<void>((resolve) => {
      const timer = setTimeout(resolve, ADOPTION_MS);
      this.once('widget.LOAD', () => {
        clearTimeout(timer);
        resolve();
      });
    });
    if (!this.wnd) return false;
    this._send('widget', '_pong');
    this.#watchPopup();
    return true;
  }

  #open(address: string): void {
    const { _container: container } = this;
    if (!container) return;
    if (container === window) {
      this._instance = window.open(address, this._target, this._features);
      this.#watchPopup();
    } else {
      const element = container as HTMLElement;
      if (!this._attached) document.body.append(element);
      const frame = document.createElement('iframe');
      frame.allow = PERMISSIONS.join(';');
      frame.src = address;
      // The referrer tells the client, in every browser, which site it is in.
      frame.referrerPolicy = 'strict-origin';
      frame.title = `widget-${Date.now()}`;
      Object.assign(frame.style, {
        border: 'none',
        width: '100%',
        height: '100%',
        display: this._attached ? 'block' : 'none',
      });
      element.append(frame);
      this._instance = frame;
    }
    // The page that opens this hears of it too: it listens in the next line.
    if (!this._instance) queueMicrotask(() => this.#fail('Unable to open'));
    else
      try {
        this._instance.onerror = (event: unknown) => this.#fail(event);
      } catch {
        // a popup of that name was there before, and shows a page that isn't ours
      }
  }

  #fail(error: unknown): void {
    this._error = error;
    this.emit('widget.ERROR', error instanceof Error ? error.message : error);
  }

  /** People close popups themselves, and a closed window says nothing. */
  #watchPopup(): void {
    clearInterval(this.#watch);
    this.#watch = setInterval(() => {
      if (!(this._instance as Window | null)?.closed) return;
      this.unload();
      this.emit('widget.UNLOAD');
    }, CLOSED_MS);
  }

  /** Companies have names of their own below the service's. */
  #isClient(origin: string): boolean {
    if (origin === this._url.origin) return true;
    return origin.startsWith(`${this._url.protocol}//`) && origin.endsWith(`.${this._url.host}`);
  }

  #receive = ({ source, origin, data }: MessageEvent): void => {
    if (!source || !this.#isClient(origin) || typeof data !== 'object' || data === null) return;
    const { type, event, ...rest } = data;
    if (!this.wnd) {
      const isOurs = type === 'widget' && event === '_ping' && this._target && data.name === this._target;
      if (!isOurs || this._container !== window) return;
      this._instance = source as Window;
      this.#greet(origin);
      return;
    }
    if (source !== this.wnd || !type || !event) return;
    if (event === '_ping') {
      // This page was about to go, and stayed.
      this._send('widget', '_pong');
      return;
    }
    if (event === 'READY') this.#greet(origin);
    if (event === 'UNLOAD') {
      this.unload();
      this.emit('widget.UNLOAD');
    }
    this.emit(`${type}.${event}`, rest);
  };

  #greet(origin: string): void {
    const hasMoved = this.#peer !== undefined && this.#peer !== origin;
    this.#peer = origin;
    this._ready = true;
    this.emit('widget.LOAD');
    if (hasMoved) this._moved();
  }

  /** After a sign-in the client may go on at the company's own address, where nothing is known of this page. */
  _moved(): void {}

  /** The popup stays, and tells the next page here that it can be taken over. */
  #leave = (): void => {
    const { wnd } = this;
    if (wnd && !wnd.closed) this._send('widget', '_ping', { name: this._target });
  };
}

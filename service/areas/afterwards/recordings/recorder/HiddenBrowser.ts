import { type ChildProcess, spawn } from 'node:child_process';
import { rmSync } from 'node:fs';
import type { Readable, Writable } from 'node:stream';
import { removeScratch, scratchFolder } from '../../../../ground/scratchFolder';

/** No window, nothing of its own on the network, pages at full speed although nobody looks at them. */
const FLAGS = [
  '--headless=new',
  // The way to it is a pipe: nobody else can take it, and the browser ends when the service does, however that ends.
  '--remote-debugging-pipe',
  '--no-first-run',
  '--no-default-browser-check',
  '--password-store=basic',
  '--use-mock-keychain',
  '--disable-extensions',
  '--disable-sync',
  '--disable-breakpad',
  '--disable-background-networking',
  '--disable-component-update',
  '--disable-quic',
  '--disable-dev-shm-usage',
  '--disable-background-timer-throttling',
  '--disable-backgrounding-occluded-windows',
  '--disable-renderer-backgrounding',
  '--autoplay-policy=no-user-gesture-required',
  '--auto-accept-this-tab-capture',
  // The bar that says that a tab is shared would take 56 lines of it, and films would be stretched by as much.
  '--disable-infobars',
  // The browser's pages hear what they play, the room around this machine doesn't.
  '--disable-audio-output',
  '--hide-scrollbars',
];

const START_MS = 20_000;

type Answer = { resolve(result: unknown): void; reject(error: Error): void };
type Listener = (params: Record<string, unknown>) => void;

/** A browser without a window that does what the service tells it, by the protocol of the browser's own tools. */
export class HiddenBrowser {
  /** Resolves when the browser has ended, whatever ended it. */
  readonly closed: Promise<void>;
  private readonly process: ChildProcess;
  private readonly answers = new Map<number, Answer>();
  private readonly listeners = new Map<string, Set<Listener>>();
  private lastId = 0;
  private held = '';

  private constructor(path: string, flags: readonly string[]) {
    const profile = scratchFolder('browser');
    // The service ends sooner than the profile is gone.
    const removeAtEnd = () => {
      this.killGroup();
      try {
        rmSync(profile, { recursive: true, force: true, maxRetries: 3 });
      } catch {
        // it goes at the next start
      }
    };
    process.once('exit', removeAtEnd);
    const { PATH, LANG, TZ } = process.env;
    // Containers run as root, where its own sandbox can't be built.
    const isRoot = process.getuid?.() === 0;
    this.process = spawn(
      path,
      [...FLAGS, ...flags, ...(isRoot ? ['--no-sandbox'] : []), `--user-data-dir=${profile}`, 'about:blank'],
      {
        stdio: ['ignore', 'ignore', 'ignore', 'pipe', 'pipe'],
        // in a group of its own: a signal to the terminal's processes must not cut a film off before its end
        detached: true,
        // the service's passwords are no business of a browser
        env: { PATH, LANG, TZ, HOME: profile },
      },
    );
    this.closed = new Promise((resolve) => {
      const end = () => {
        for (const { reject } of this.answers.values()) reject(new Error('The browser is gone.'));
        this.answers.clear();
        // one that crashed leaves its helpers behind
        this.killGroup();
        void removeScratch(profile).then(() => process.off('exit', removeAtEnd));
        resolve();
      };
      this.process.once('exit', end);
      this.process.once('error', end);
    });
    this.output.setEncoding('utf8');
    this.output.on('data', (text: string) => this.receive(text));
    for (const pipe of [this.input, this.output]) pipe.on('error', () => this.kill());
  }

  static async start(path: string, flags: readonly string[] = []): Promise<HiddenBrowser> {
    const browser = new HiddenBrowser(path, flags);
    const timer = setTimeout(() => browser.kill(), START_MS);
    try {
      await browser.send('Browser.getVersion');
      return browser;
    } finally {
      clearTimeout(timer);
    }
  }

  // biome-ignore lint/suspicious/noExplicitAny: each command has an answer of its own
  send(method: string, params: object = {}, sessionId?: string): Promise<any> {
    if (this.process.exitCode !== null || this.process.signalCode !== null || !this.input.writable)
      return Promise.reject(new Error('The browser is gone.'));
    this.lastId += 1;
    const id = this.lastId;
    return new Promise((resolve, reject) => {
      this.answers.set(id, { resolve, reject });
      this.input.write(`${JSON.stringify({ id, method, params, ...(sessionId && { sessionId }) })}\0`);
    });
  }

  /** Hears an event of one page. Gives back what ends that. */
  on(sessionId: string, event: string, listener: Listener): () => void {
    const key = `${sessionId} ${event}`;
    const all = this.listeners.get(key) ?? new Set();
    this.listeners.set(key, all.add(listener));
    return () => void all.delete(listener);
  }

  /** At once: what it is told afterwards fails. */
  kill() {
    if (this.process.exitCode === null && this.process.signalCode === null) this.killGroup();
  }

  private killGroup() {
    const { pid } = this.process;
    if (pid === undefined) return;
    try {
      process.kill(-pid, 'SIGKILL');
    } catch {
      this.process.kill('SIGKILL');
    }
  }

  private get input() {
    return this.process.stdio[3] as Writable;
  }
  private get output() {
    return this.process.stdio[4] as Readable;
  }

  private receive(text: string) {
    const messages = (this.held + text).split('\0');
    this.held = messages.pop()!;
    for (const message of messages) {
      const { id, result, error, method, params, sessionId } = JSON.parse(message);
      if (id !== undefined) {
        const answer = this.answers.get(id);
        this.answers.delete(id);
        if (error) answer?.reject(new Error(error.message));
        else answer?.resolve(result);
      } else for (const hear of this.listeners.get(`${sessionId} ${method}`) ?? []) hear(params);
    }
  }
}

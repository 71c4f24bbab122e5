import { copyFileSync, mkdirSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { WebSocket } from 'ws';
import { demo } from '../demo';
import { type Options, type RunningService, startService } from '../ground/service';

/** The password of all demo accounts. */
const PASSWORD = 'Velmora-2027';

/** A service of its own for a test file: free port, demo data, nothing left behind. */
export async function startTestService(options: Partial<Options> = {}) {
  const folder = options.folder ?? mkdtempSync(join(tmpdir(), 'velmora-'));
  const dist = join(folder, 'dist');
  mkdirSync(dist, { recursive: true });
  copyFileSync(new URL('../../index.html', import.meta.url), join(dist, 'index.html'));
  const service = await startService({
    port: 0,
    host: 'localhost',
    folder,
    dist,
    demoPassword: PASSWORD,
    beginning: demo,
    ...options,
  });
  const close = async () => {
    await service.close();
    rmSync(folder, { recursive: true });
  };
  return { ...service, folder, stop: service.close, close };
}

/** One browser as the service sees it: keeps its cookie, and sends the page's token. */
export class Visitor {
  service: RunningService;
  cookie = '';
  token = '';
  /** The account that the page shows. */
  account?: number;

  constructor(service: RunningService) {
    this.service = service;
  }

  /** Opens the client, and signs in as the demo account of this address. */
  static async open(service: RunningService, username?: string) {
    const visitor = new Visitor(service);
    const page = await (await visitor.fetch('/', { headers: { accept: 'text/html' } })).text();
    visitor.token = /name="csrf-token" content="([^"]+)"/.exec(page)?.[1] ?? '';
    if (username) await visitor.put('/login/login_page', { username, password: PASSWORD });
    return visitor;
  }

  get = (path: string) => this.request('GET', path);
  post = (path: string, body?: unknown) => this.request('POST', path, body);
  put = (path: string, body?: unknown) => this.request('PUT', path, body);
  delete = (path: string, body?: unknown) => this.request('DELETE', path, body);

  async request(method: string, path: string, body?: unknown) {
    const headers = {
      'x-csrf-token': this.token,
      ...(this.account !== undefined && { 'x-account-id': String(this.account) }),
      ...(body !== undefined && { 'content-type': 'application/json' }),
    };
    const answer = await this.fetch(path, { method, headers, body: JSON.stringify(body) });
    const text = await answer.text();
    // biome-ignore lint/suspicious/noExplicitAny: a test looks at whatever came
    return { status: answer.status, headers: answer.headers, body: (text && JSON.parse(text)) as any };
  }

  async fetch(path: string, options: RequestInit = {}) {
    const headers = { ...(options.headers as Record<string, string>), cookie: this.cookie };
    const answer = await fetch(this.service.url + path, { redirect: 'manual', ...options, headers });
    this.cookie = answer.headers.getSetCookie()[0]?.split(';')[0] ?? this.cookie;
    return answer;
  }

  /** Subscribes one channel on a connection of its own. */
  subscribe(channel: string, params: object = {}, origin = this.service.url) {
    const socket = new WebSocket(`${this.service.url.replace('http', 'ws')}/cable`, ['actioncable-v1-json'], {
      headers: { cookie: this.cookie, origin },
    });
    return new Subscription(socket, JSON.stringify({ channel, ...params }));
  }
}

/** What arrives on a channel waits until the test asks for it, in order. */
export class Subscription {
  /** True when confirmed, false when rejected or refused. */
  readonly confirmed: Promise<boolean>;
  readonly socket: WebSocket;
  private readonly identifier: string;
  private readonly arrived: unknown[] = [];
  private readonly waiting: ((message: unknown) => void)[] = [];

  constructor(socket: WebSocket, identifier: string) {
    this.socket = socket;
    this.identifier = identifier;
    socket.on('open', () => this.send({ command: 'subscribe' }));
    this.confirmed = new Promise((resolve) => {
      socket.on('error', () => resolve(false));
      socket.on('message', (text) => {
        const { type, message } = JSON.parse(String(text));
        if (type === 'confirm_subscription') resolve(true);
        if (type === 'reject_subscription') resolve(false);
        if (type) return;
        const next = this.waiting.shift();
        next ? next(message) : this.arrived.push(message);
      });
    });
  }

  perform(action: string, data: object = {}) {
    this.send({ command: 'message', data: JSON.stringify({ ...data, action }) });
  }

  // biome-ignore lint/suspicious/noExplicitAny: a test looks at whatever came
  next(): Promise<any> {
    if (this.arrived.length) return Promise.resolve(this.arrived.shift());
    return new Promise((resolve) => this.waiting.push(resolve));
  }

  close() {
    this.socket.close();
  }

  private send(command: object) {
    this.socket.send(JSON.stringify({ ...command, identifier: this.identifier }));
  }
}

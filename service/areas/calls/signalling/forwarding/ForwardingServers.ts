import { findForwarder, hasPackages } from '../../../../../scripts/forwarder.mjs';
import { JanusLink } from './JanusLink';
import { startJanus } from './JanusProgram';

/** How long a server that failed is asked last. */
const DISTRUST_MS = 30_000;

/** One server: this machine's own, started when it is first needed, or one that runs elsewhere. */
class ForwardingServer {
  /** How many endpoints send through it. */
  load = 0;
  failedAt = Number.NEGATIVE_INFINITY;
  private readonly reach: (onEnd: () => void) => Promise<{
    address: string;
    secret: string;
    stop?(): void;
    /** Called when we are connected: nothing else is needed to get there. */
    forget?(): void;
  }>;
  private opened: Promise<OpenServer> | undefined;
  private stop: (() => void) | undefined;
  private readonly onEnds = new Set<() => void>();
  private isClosed = false;

  constructor(reach: ForwardingServer['reach']) {
    this.reach = reach;
  }

  open(): Promise<OpenServer> {
    if (this.opened) return this.opened;
    const end = () => this.end(opened);
    const opened: Promise<OpenServer> = this.start(end).catch((error) => {
      end();
      throw error;
    });
    this.opened = opened;
    return opened;
  }

  close() {
    this.isClosed = true;
    this.stop?.();
  }

  private async start(onEnd: () => void): Promise<OpenServer> {
    const { address, secret, stop, forget } = await this.reach(onEnd);
    this.stop = stop;
    if (this.isClosed) stop?.();
    const link = await JanusLink.open(address, secret, onEnd);
    forget?.();
    this.stop = () => {
      link.close();
      stop?.();
    };
    return { server: this, link, secret, onEnds: this.onEnds };
  }

  /** Gives up a server that doesn't answer any more: its rest goes, and the next call begins with a new one. */
  private end(which: Promise<OpenServer>) {
    // late news of one that another has replaced
    if (this.opened !== which) return;
    this.opened = undefined;
    this.failedAt = Date.now();
    this.stop?.();
    const told = [...this.onEnds];
    this.onEnds.clear();
    for (const tell of told) tell();
  }
}

export interface OpenServer {
  server: { load: number };
  link: JanusLink;
  secret: string;
  /** Called once when the server is gone. */
  onEnds: Set<() => void>;
}

/** The forwarding servers that this service may use: meetings are spread over them. */
export class ForwardingServers {
  private readonly servers: ForwardingServer[];
  private readonly own: boolean;

  constructor({ MEDIA_SERVERS: list = '', MEDIA_SERVER_SECRET: secret = '' } = process.env) {
    const addresses = list.split(/[\s,]+/).filter(Boolean);
    this.own = addresses.length === 0;
    this.servers = this.own
      ? [new ForwardingServer((onEnd) => startJanus(findForwarder() ?? '', onEnd))]
      : addresses.map((address) => new ForwardingServer(async () => ({ address, secret })));
  }

  get available() {
    return !this.own || findForwarder() !== undefined;
  }

  /** The one with the least to do that answers. */
  async open(): Promise<OpenServer> {
    const isDistrusted = ({ failedAt }: ForwardingServer) => Number(Date.now() - failedAt < DISTRUST_MS);
    const order = [...this.servers].sort((a, b) => isDistrusted(a) - isDistrusted(b) || a.load - b.load);
    let reason: unknown;
    for (const server of order) {
      try {
        return await server.open();
      } catch (error) {
        reason = error;
      }
    }
    throw reason;
  }

  close() {
    for (const server of this.servers) server.close();
  }
}

/** What the person who starts the service should know about large calls. */
export function forwardingAdvice(): string | undefined {
  if (new ForwardingServers().available) return undefined;
  const way = hasPackages()
    ? 'sudo apt-get install janus'
    : 'npm run forwarder, on a machine with Debian or Ubuntu; then name it here with MEDIA_SERVERS';
  return `There is no forwarding server: calls of more than ${directPeople()} people will be slow. To get one: ${way}`;
}

/** The most people in a call that goes from page to page. */
export const directPeople = () => Number(process.env.MEDIA_DIRECT_PEOPLE ?? 4);

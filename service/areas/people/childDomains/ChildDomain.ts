import { existsSync } from 'node:fs';
import { join } from 'node:path';
import type { ChildBrand } from '../../../ground/area';
import { type Options, type RunningService, type Service, startService } from '../../../ground/service';
import { Handovers } from '../signIn/Handovers';
import { portOf, visits } from './visits';

/** The port of the service itself, that of the sources, and that of the page that embeds the client come first. */
const PORTS_BEFORE = 3;
/** The port is somebody else's, or none: any other one does. */
const NOT_FREE = ['EADDRINUSE', 'EACCES', 'ERR_SOCKET_BAD_PORT'];

/**
 * A brand below this one: a service of its own in the same process, with its own data and port. It starts when somebody
 * first administers it, so that nobody else waits for it.
 */
export class ChildDomain {
  readonly id: number;
  readonly #parent: Service;
  readonly #options: Options;
  readonly #brand: ChildBrand;
  readonly #place: number;
  readonly #tickets = new Handovers();
  #opening: Promise<RunningService> | undefined;
  #running: RunningService | undefined;

  constructor(parent: Service, options: Options, brand: ChildBrand, place: number) {
    this.id = brand.id;
    this.#parent = parent;
    this.#brand = brand;
    this.#place = place;
    this.#options = {
      ...options,
      folder: join(options.folder, 'domains', String(brand.id)),
      childBrands: [],
      beginning: brand.beginning,
      site: `_${brand.id}`,
      areas: [visits(parent, this.#tickets)],
    };
  }

  /** Whether somebody has worked there, maybe before the service was last started. */
  get isInUse() {
    return existsSync(this.#options.folder);
  }

  /** `name` is that by which the browser knows this machine: its cookies are the same at all ports there. */
  document(name: string) {
    return {
      id: this.id,
      display_name: this.#running?.data.site.display_name ?? this.#brand.name,
      domain: `${name}:${this.#running ? portOf(this.#running) : this.#port}`,
    };
  }

  /** Where this account of the parent goes on as an administrator of the child, once and soon. */
  async admit(accountId: number, name: string): Promise<string> {
    const port = portOf(await this.open());
    return `http://${name}:${port}/login/child_domain?ticket=${this.#tickets.issue(accountId)}`;
  }

  open(): Promise<RunningService> {
    this.#opening ??= this.#start().catch((error) => {
      this.#opening = undefined;
      throw error;
    });
    return this.#opening;
  }

  async close() {
    // One that is just starting would go on without us; one that couldn't start has said so.
    await (await this.#opening?.catch(() => undefined))?.close();
  }

  get #port() {
    return portOf(this.#parent) + PORTS_BEFORE + this.#place;
  }

  async #start() {
    const startAt = (port: number) => startService({ ...this.#options, port });
    this.#running = await startAt(this.#port).catch((error: NodeJS.ErrnoException) => {
      if (!NOT_FREE.includes(error.code ?? '')) throw error;
      return startAt(0);
    });
    return this.#running;
  }
}

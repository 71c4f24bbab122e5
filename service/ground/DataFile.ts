import { existsSync, readFileSync } from 'node:fs';
import { open, rename } from 'node:fs/promises';
import { join } from 'node:path';
import type { Area, Data, SeedOptions } from './area';

/**
 * All state in memory, and one file that follows it. The file is written beside the old one and then takes
 * its place, so a crash while writing leaves the old one whole.
 */
export class DataFile {
  readonly data: Data;
  /** As it was found, for what has moved elsewhere since. */
  readonly old: Record<string, unknown>;
  private readonly path: string;
  private readonly delay: number;
  private timer: NodeJS.Timeout | undefined;
  private writing = Promise.resolve();
  private written = '';

  constructor(folder: string, areas: Area[], options: SeedOptions, delay = 500) {
    this.path = join(folder, 'data.json');
    this.delay = delay;
    this.old = this.read();
    this.data = filled(this.old, areas, options);
  }

  /** Says that something changed; what changes within a moment is written at once. */
  save() {
    this.timer ??= setTimeout(() => {
      this.flush().catch((error) => console.error(`${this.path} can't be written:`, error));
    }, this.delay);
  }

  /** Writes what isn't written yet, after what is being written. */
  flush() {
    clearTimeout(this.timer);
    this.timer = undefined;
    this.writing = this.writing.catch(() => {}).then(() => this.write());
    return this.writing;
  }

  private async write() {
    const text = JSON.stringify(this.data);
    if (text === this.written) return;
    const next = `${this.path}.new`;
    const file = await open(next, 'w', 0o600);
    try {
      await file.writeFile(text);
      await file.sync();
    } finally {
      await file.close();
    }
    await rename(next, this.path);
    this.written = text;
  }

  private read(): Record<string, unknown> {
    if (!existsSync(this.path)) return {};
    try {
      return JSON.parse(readFileSync(this.path, 'utf8'));
    } catch (error) {
      throw new Error(
        `${this.path} can't be read (${(error as Error).message}). Move it away to start with the demo data.`,
      );
    }
  }
}

/**
 * What was stored, and the seed of every area that isn't in the file yet. An area is filled when somebody
 * first reads it, so that seeds can use each other.
 */
function filled(stored: Record<string, unknown>, areas: Area[], options: SeedOptions): Data {
  // What belongs to no area of today stays in the file.
  const data = { ...stored } as unknown as Data;
  for (const { name, seed, upgrade } of areas) {
    const fill = () => {
      Object.defineProperty(data, name, {
        get: () => {
          throw new Error(`The seed of "${name}" needs itself`);
        },
      });
      const old = stored[name];
      const value = old === undefined ? seed(data, options) : (upgrade?.(old, data, options) ?? old);
      Object.defineProperty(data, name, { value, writable: true });
      return value;
    };
    Object.defineProperty(data, name, { get: fill, enumerable: true, configurable: true });
  }
  for (const { name } of areas) void data[name];
  return data;
}

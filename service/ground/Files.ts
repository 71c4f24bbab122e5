import { randomBytes } from 'node:crypto';
import { createWriteStream, mkdirSync, readdirSync, rmSync, statSync } from 'node:fs';
import { readFile, rename, rm, writeFile } from 'node:fs/promises';
import { extname, join } from 'node:path';
import { PassThrough, type Readable, type Writable } from 'node:stream';
import { pipeline } from 'node:stream/promises';
import type { FastifyInstance } from 'fastify';
import { checkDisk } from './disk';
import { Refusal } from './Refusal';
import { same, type Tokens } from './Tokens';

const HOUR = 3600 * 1000;
const DAY = 24 * HOUR;
/** How the name of a file ends whose bytes are still coming. */
const PART = '.part';
/** What a browser may show in place; anything else is only ever saved. */
const SHOWN = /\.(png|jpe?g|gif|webp|avif|mp[34]|m4a|webm|ogg|wav|pdf|vtt)$/;

/**
 * Files that people upload. A record keeps a file's key; clients get signed addresses, which are good for the one
 * file and for a day or two, and need no other right.
 */
export class Files {
  private readonly folder: string;
  private readonly tokens: Tokens;
  /** When files were deleted whose upload address may still be good: nobody puts them back. */
  private readonly deleted = new Map<string, number>();
  /** Refuse a file whose bytes have come, before it is kept. */
  readonly checks = new Set<(key: string, bytes: number) => void>();
  /** Hear that all bytes of a file are here. */
  readonly arrived = new Set<(key: string) => void>();
  /** Hear that the bytes of a file stopped coming before they were all here. */
  readonly brokenOff = new Set<(key: string) => void>();

  constructor(dataFolder: string, tokens: Tokens, http: FastifyInstance) {
    this.folder = join(dataFolder, 'files');
    this.tokens = tokens;
    mkdirSync(this.folder, { recursive: true });
    // what was still on its way when the service ended
    for (const name of readdirSync(this.folder))
      if (name.endsWith(PART)) rmSync(join(this.folder, name), { force: true });

    http.get<{ Params: { key: string }; Querystring: Record<string, string> }>(
      '/files/:key',
      { config: { page: true, embedded: true } },
      ({ params: { key }, query: { until = '', name = '', signature = '' } }, reply) => {
        if (!same(signature, this.sign(key, until, name)) || Number(until) < Date.now())
          throw new Refusal(403, 'This link has expired.');
        const saved = name || !SHOWN.test(key);
        if (saved)
          reply.header(
            'content-disposition',
            `attachment; filename*=UTF-8''${encodeURIComponent(name || key)}`,
          );
        return reply
          .header('content-security-policy', "default-src 'none'; media-src 'self'; sandbox")
          .sendFile(key, this.folder, { cacheControl: true, immutable: true, maxAge: DAY });
      },
    );

    // In a scope of its own: here a body is the file itself, whatever its type says.
    http.register(async (scope) => {
      scope.removeAllContentTypeParsers();
      scope.addContentTypeParser('*', (_, body, done) => done(null, body));
      scope.put<{ Params: { token: string } }>(
        '/uploads/:token',
        { config: { csrf: false } },
        async (request, reply) => {
          const upload = tokens.read<{ key: string; most: number }>('upload', request.params.token);
          if (!upload || this.deleted.has(upload.key))
            throw new Refusal(403, 'This upload has expired. Choose the file again.');
          const bytes = Number(request.headers['content-length'] ?? 0);
          const piece = /^bytes (\d+)-(\d+)\/(\d+)$/.exec(request.headers['content-range'] ?? '');
          if (piece) {
            checkDisk(this.folder, bytes);
            const [from = 0, last = 0, total = 0] = piece.slice(1).map(Number);
            await this.receivePiece(upload.key, upload.most, request.raw, { from, end: last + 1, total });
          } else await this.receive(upload.key, upload.most, request.raw, bytes);
          return reply.status(204).send();
        },
      );
    });
  }

  /** A key for a new file; only the ending of its name is taken over. */
  newKey(name: string) {
    const ending = extname(name).toLowerCase();
    return randomBytes(16).toString('hex') + (/^\.[a-z0-9]{1,8}$/.test(ending) ? ending : '');
  }

  /** Where a client may PUT the file's bytes, for `seconds`: an hour unless told otherwise, at most a day. */
  uploadAddress(key: string, most = 1024 * 1024 * 1024, seconds = HOUR / 1000) {
    return `/uploads/${this.tokens.sign('upload', { key, most }, seconds)}`;
  }

  /** Where the file can be read until the end of tomorrow; with a name it is saved under that name, not shown. */
  address(key: string, name = '') {
    const until = String((Math.floor(Date.now() / DAY) + 2) * DAY);
    return `/files/${key}?${new URLSearchParams({ until, name, signature: this.sign(key, until, name) })}`;
  }

  async write(key: string, bytes: Uint8Array) {
    await writeFile(join(this.folder, key), bytes);
  }

  read(key: string): Promise<Buffer> {
    return readFile(this.path(key));
  }

  /** Where its bytes lie, for programs that read them by themselves. */
  path(key: string): string {
    return join(this.folder, key);
  }

  /** The file's length in bytes; nothing while it hasn't been uploaded. */
  size(key: string): number | undefined {
    return statSync(join(this.folder, key), { throwIfNoEntry: false })?.size;
  }

  /** When bytes of a file last came, be it whole by now or not, as a time stamp. */
  lastArrival(key: string): number | undefined {
    const [whole, part] = [key, key + PART].map((name) =>
      statSync(join(this.folder, name), { throwIfNoEntry: false }),
    );
    return (whole ?? part)?.mtimeMs;
  }

  async delete(key: string) {
    for (const [old, time] of this.deleted) {
      if (time > Date.now() - DAY) break;
      this.deleted.delete(old);
    }
    this.deleted.set(key, Date.now());
    await rm(join(this.folder, key), { force: true });
    await rm(join(this.folder, key + PART), { force: true });
  }

  private sign(key: string, until: string, name: string) {
    return this.tokens.mac('file', JSON.stringify([key, until, name]));
  }

  private async receive(key: string, most: number, body: Readable, bytes: number) {
    // each try has its own: a client that sends again doesn't wait for the end of the try before
    const part = `${join(this.folder, key)}.${randomBytes(4).toString('hex')}${PART}`;
    try {
      checkDisk(this.folder, bytes);
      const length = await take(body, createWriteStream(part), most);
      await this.keep(key, part, length);
    } catch (error) {
      await rm(part, { force: true });
      for (const hear of this.brokenOff) hear(key);
      throw error;
    }
  }

  /** A piece of a file. What has come stays when one breaks off: the client sends that piece again. */
  private async receivePiece(
    key: string,
    most: number,
    body: Readable,
    { from, end, total }: { from: number; end: number; total: number },
  ) {
    if (total > most) throw new Refusal(413, 'The file is too large.');
    const part = join(this.folder, key + PART);
    const isNext = from <= (statSync(part, { throwIfNoEntry: false })?.size ?? 0);
    if (!isNext || end <= from || end > total) throw new Refusal(409, 'This piece does not fit the file.');
    const length = await take(
      body,
      createWriteStream(part, from ? { flags: 'r+', start: from } : {}),
      end - from,
    );
    if (length < end - from) throw new Refusal(400, 'The piece is shorter than it says.');
    if (end < total) return;
    try {
      await this.keep(key, part, total);
    } catch (error) {
      await rm(part, { force: true });
      throw error;
    }
  }

  /** All bytes are here. */
  private async keep(key: string, part: string, length: number) {
    if (this.deleted.has(key)) throw new Refusal(403, 'This file has been deleted in the meantime.');
    for (const check of this.checks) check(key, length);
    await rename(part, join(this.folder, key));
    for (const hear of this.arrived) hear(key);
  }
}

/** How many bytes there were. */
async function take(body: Readable, to: Writable, most: number): Promise<number> {
  let length = 0;
  // A pipeline that fails destroys its source: this one, and not the request.
  const coming = new PassThrough();
  body.once('error', (error) => coming.destroy(error)).pipe(coming);
  try {
    await pipeline(
      coming,
      async function* count(chunks: AsyncIterable<Buffer>) {
        for await (const chunk of chunks) {
          length += chunk.length;
          if (length > most) throw new Refusal(413, 'The file is too large.');
          yield chunk;
        }
      },
      to,
    );
  } catch (error) {
    // What a refusal or a full disk leaves unread would block the browser's next requests on this connection.
    body.unpipe(coming).resume();
    throw error;
  }
  return length;
}

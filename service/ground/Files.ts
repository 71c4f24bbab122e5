import { randomBytes } from 'node:crypto';
import { createWriteStream, mkdirSync, readdirSync, rmSync, statSync } from 'node:fs';
import { open, readFile, rename, rm, writeFile } from 'node:fs/promises';
import { extname, join } from 'node:path';
import { PassThrough, type Readable, type Writable } from 'node:stream';
import { pipeline } from 'node:stream/promises';
import type { FastifyInstance } from 'fastify';
import { checkDisk } from './disk';
import { Refusal } from './Refusal';
import type { Table } from './Table';
import { same, type Tokens } from './Tokens';

const HOUR = 3600 * 1000;
const DAY = 24 * HOUR;
/** How the name of a file ends whose bytes are still coming. */
const PART = '.part';

/** A file that was announced and hasn't come yet. Its address is good for this one file. */
interface Upload {
  id: number;
  key: string;
  /** The person in whose share the file counts: "account 7". */
  owner: string;
  /** The size in bytes, where it was announced. */
  size: number | null;
  most: number;
  /** When its address expires, as a time stamp. */
  until: number;
}

declare module './area' {
  interface Tables {
    uploads: Upload;
  }
}

interface Announced extends Pick<Upload, 'owner'>, Partial<Pick<Upload, 'size'>> {
  /** The most bytes, where its size wasn't told. */
  readonly most?: number;
  /** How long it may take to come: an hour unless told otherwise, at most a day. */
  readonly seconds?: number;
}

/** The part of a file that a request brings. */
interface Span {
  readonly from: number;
  readonly end: number;
  readonly total: number;
  /** Whether the client sends the file in several requests. */
  readonly isPiece: boolean;
}

/** What a browser may show in place; anything else is only ever saved. */
const SHOWN = /\.(png|jpe?g|gif|webp|avif|mp[34]|m4a|webm|ogg|wav|pdf|vtt)$/;

/**
 * Files that people upload. A record keeps a file's key; clients get signed addresses, which are good for the one
 * file and for a day or two, and need no other right.
 */
export class Files {
  private readonly folder: string;
  private readonly tokens: Tokens;
  private readonly uploads: Table<Upload>;
  private readonly newId: () => number;
  /** What is on its way: how many bytes it takes or will take, and how to end the try that brings it. */
  private readonly coming = new Map<string, { bytes: number; stop?: () => Promise<void> }>();
  /** Checks that can refuse a file: before its bytes are taken, and again before it is kept. */
  readonly checks = new Set<(key: string, bytes: number) => void>();
  /** Hear that all bytes of a file are here. */
  readonly arrived = new Set<(key: string) => void>();
  /** Hear that the bytes of a file stopped coming before they were all here. */
  readonly brokenOff = new Set<(key: string) => void>();

  constructor(
    dataFolder: string,
    tokens: Tokens,
    http: FastifyInstance,
    uploads: Table<Upload>,
    newId: () => number,
  ) {
    this.folder = join(dataFolder, 'files');
    this.tokens = tokens;
    this.uploads = uploads;
    this.newId = newId;
    mkdirSync(this.folder, { recursive: true });
    this.dropLate();
    // A large file goes on where it was when the service ended.
    for (const name of readdirSync(this.folder)) {
      if (!name.endsWith(PART)) continue;
      const key = name.slice(0, -PART.length);
      if (uploads.last({ key })) this.coming.set(key, { bytes: statSync(join(this.folder, name)).size });
      else rmSync(join(this.folder, name), { force: true });
    }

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
        { config: { csrf: false, isStreamed: true } },
        async (request, reply) => {
          const key = tokens.read<string>('upload', request.params.token);
          // a client that sends again doesn't wait for the end of the try before
          if (key) await this.endTry(key);
          const upload = key && uploads.last({ key });
          const length = request.headers['content-length'];
          const range = /^bytes (\d+)-(\d+)\/(\d+)$/.exec(request.headers['content-range'] ?? '');
          const [from = 0, last = 0, total = 0] = (range ?? []).slice(1).map(Number);
          if (upload) {
            // where it isn't said, it may be all that is allowed
            const whole = length === undefined ? (upload.size ?? upload.most) : Number(length);
            await this.receive(upload, request.raw, {
              ...(range ? { from, end: last + 1, total } : { from: 0, end: whole, total: whole }),
              isPiece: range !== null,
            });
          } else if (!key || !(await this.isHere(key, request.raw, from)))
            throw new Refusal(403, 'This upload has expired. Choose the file again.');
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

  /** Where a client may PUT the file's bytes: once, and none but what was announced. */
  uploadAddress(
    key: string,
    { owner, size = null, most = 1024 * 1024 * 1024, seconds = HOUR / 1000 }: Announced,
  ) {
    this.dropLate();
    const id = this.uploads.last({ key })?.id ?? this.newId();
    const until = Date.now() + seconds * 1000;
    // whoever asks again hasn't heard that it has come
    if (this.size(key) === undefined) this.uploads.put({ id, key, owner, size, most, until });
    return `/uploads/${this.tokens.sign('upload', key, seconds)}`;
  }

  /** How many bytes of somebody's files are on their way, but for this one. */
  onTheirWay(owner: string, but: string): number {
    let sum = 0;
    for (const [key, { bytes }] of this.coming)
      if (key !== but && this.uploads.last({ key })?.owner === owner) sum += bytes;
    return sum;
  }

  /** Whether bytes of somebody's files come just now. */
  isSending(owner: string): boolean {
    return [...this.coming].some(([key, { stop }]) => stop && this.uploads.last({ key })?.owner === owner);
  }

  /** Where the file can be read until the end of tomorrow; with a name it is saved under that name, not shown. */
  address(key: string, name = '') {
    const until = String((Math.floor(Date.now() / DAY) + 2) * DAY);
    return `/files/${key}?${new URLSearchParams({ until, name, signature: this.sign(key, until, name) })}`;
  }

  async write(key: string, bytes: Uint8Array) {
    await writeFile(join(this.folder, key), bytes);
  }

  /**
   * Keeps what the service gets from elsewhere, once `inspect` has looked at the file and named its ending. Half of one
   * goes when the service starts again.
   */
  async bring<Found extends { ending: string }>(
    chunks: AsyncIterable<Uint8Array>,
    inspect: (path: string) => Promise<Found>,
  ): Promise<Found & { key: string }> {
    const { folder } = this;
    const part = join(folder, this.newKey('') + PART);
    try {
      await pipeline(
        chunks,
        async function* check(coming: AsyncIterable<Uint8Array>) {
          for await (const chunk of coming) {
            checkDisk(folder, chunk.length);
            yield chunk;
          }
        },
        createWriteStream(part),
      );
      const found = await inspect(part);
      const key = this.newKey(`file${found.ending}`);
      await rename(part, join(folder, key));
      return { ...found, key };
    } finally {
      await rm(part, { force: true });
    }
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
    this.uploads.remove({ key });
    await this.dropPart(key);
    await rm(join(this.folder, key), { force: true });
  }

  private sign(key: string, until: string, name: string) {
    return this.tokens.mac('file', JSON.stringify([key, until, name]));
  }

  /** Forgets what hasn't come in time. What still comes, over a slow line, may come to its end. */
  private dropLate() {
    for (const { key } of this.uploads.find({ until: { below: Date.now() } })) {
      if (this.coming.get(key)?.stop) continue;
      this.uploads.remove({ key });
      this.dropPart(key).catch(console.error);
    }
  }

  private async endTry(key: string) {
    for (let stop = this.coming.get(key)?.stop; stop; stop = this.coming.get(key)?.stop) await stop();
  }

  private async dropPart(key: string) {
    await this.endTry(key);
    this.coming.delete(key);
    await rm(join(this.folder, key + PART), { force: true });
  }

  /** Whether a file that has come is sent once more, by somebody who hasn't heard that it came. */
  private async isHere(key: string, body: Readable, from: number): Promise<boolean> {
    if (this.size(key) === undefined) return false;
    const file = await open(this.path(key));
    try {
      let at = from;
      let isSame = true;
      // to its end: what is left unread would block the browser's next requests on this connection
      for await (const chunk of body as AsyncIterable<Buffer>) {
        if (!isSame) continue;
        const { buffer, bytesRead } = await file.read(Buffer.alloc(chunk.length), 0, chunk.length, at);
        isSame = chunk.equals(buffer.subarray(0, bytesRead));
        at += chunk.length;
      }
      return isSame && at === (await file.stat()).size;
    } finally {
      await file.close();
    }
  }

  /**
   * Takes a file, or the next piece of one. What has come of a piece stays when it breaks off, also when the service ends:
   * the client sends that piece again.
   */
  private async receive(upload: Upload, body: Readable, { from, end, total, isPiece }: Span) {
    const { key } = upload;
    const part = join(this.folder, key + PART);
    let isWhole = false;
    let isStopped = false;
    const work = (async () => {
      if (total > (upload.size ?? upload.most)) throw new Refusal(413, 'The file is too large.');
      checkDisk(this.folder, end - from);
      for (const check of this.checks) check(key, total);
      if (total === 0) throw new Refusal(409, 'The file is empty.');
      const held = statSync(part, { throwIfNoEntry: false })?.size ?? 0;
      // what is there already counts: a small end would bring in a large file as a small one
      const isNext = from === 0 || (from <= held && held <= total);
      if (!isNext || end <= from || end > total) throw new Refusal(409, 'This piece does not fit the file.');
      const to = createWriteStream(part, from ? { flags: 'r+', start: from } : {});
      const length = await take(body, to, end - from);
      if (isPiece && length < end - from) throw new Refusal(400, 'The file has not arrived in full.');
      isWhole = end === total;
      if (isWhole) await this.keep(upload, part, from + length);
    })();
    const stop = async () => {
      isStopped = true;
      body.destroy(new Error('It is sent once more.'));
      await done.catch(() => undefined);
    };
    const done = work.finally(async () => {
      if (!isPiece || isWhole) await rm(part, { force: true });
      const bytes = statSync(part, { throwIfNoEntry: false })?.size;
      if (bytes) this.coming.set(key, { bytes });
      else this.coming.delete(key);
    });
    this.coming.set(key, { bytes: total, stop });
    try {
      await done;
    } catch (error) {
      if (!isPiece && !isStopped) for (const hear of this.brokenOff) hear(key);
      throw error;
    }
  }

  /** All bytes are here. */
  private async keep({ key, size }: Upload, part: string, length: number) {
    if (!this.uploads.last({ key })) throw new Refusal(403, 'This file has been deleted in the meantime.');
    if (size !== null && length !== size) throw new Refusal(409, 'This is not the file that was announced.');
    for (const check of this.checks) check(key, length);
    this.uploads.remove({ key });
    await rename(part, join(this.folder, key));
    for (const hear of this.arrived) hear(key);
  }
}

/** How many bytes there were. */
async function take(body: Readable, to: Writable, most: number): Promise<number> {
  let length = 0;
  // A pipeline that fails destroys its source: this one, and not the request.
  const coming = new PassThrough();
  const breakOff = () => coming.destroy(new Refusal(400, 'The file has not arrived in full.'));
  body.once('error', breakOff).pipe(coming);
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

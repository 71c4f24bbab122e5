import { type FileHandle, open } from 'node:fs/promises';
import { dirname } from 'node:path';
import { disk, LEAST_ROOM } from '../../../../ground/disk';
import { boxLength, makeIndex, setDuration, spans, timescales, writeFree } from './mp4';

/** Room behind the header for the index, which is known at the end: enough for three hours at full detail. */
const INDEX_BYTES = 64 * 1024;

/** A film on its way to the disk. What has arrived can be finished at any time, also after a crash. */
export class FilmFile {
  private readonly file: FileHandle;
  private readonly folder: string;
  private writing: Promise<unknown> = Promise.resolve();
  private isNew = true;
  private hasFailed = false;
  /** The disk is full, or gone. Nothing more is written. */
  private readonly failed: (error: Error) => void;

  private constructor(file: FileHandle, folder: string, failed: (error: Error) => void) {
    this.file = file;
    this.folder = folder;
    this.failed = failed;
  }

  static async create(path: string, failed: (error: Error) => void) {
    return new FilmFile(await open(path, 'w'), dirname(path), failed);
  }

  /** First the header, then whole fragments. */
  add(piece: Buffer): void {
    const bytes = this.isNew ? Buffer.concat([piece, writeFree(Buffer.alloc(INDEX_BYTES))]) : piece;
    this.isNew = false;
    this.writing = this.writing.then(async () => {
      if (this.hasFailed) return;
      try {
        // while there is room left in which its end can be kept
        if (disk.free(this.folder) < LEAST_ROOM) throw new Error('The disk is full.');
        await this.file.appendFile(bytes);
      } catch (error) {
        this.hasFailed = true;
        this.failed(error as Error);
      }
    });
  }

  async close(): Promise<void> {
    await this.writing;
    await this.file.close();
  }
}

/**
 * Makes a film of what lies there: players know how long it is, and can jump in it. What was written in part is left
 * out. Nothing where there is no film.
 */
export async function finishFilm(path: string): Promise<{ bytes: number; seconds: number } | undefined> {
  const file = await open(path, 'r+').catch(() => undefined);
  if (!file) return undefined;
  try {
    return await finish(file);
  } finally {
    await file.close();
  }
}

async function finish(file: FileHandle) {
  const { size } = await file.stat();
  const read = async (at: number, length: number) => {
    const { buffer, bytesRead } = await file.read(Buffer.alloc(length), 0, length, at);
    return buffer.subarray(0, bytesRead);
  };
  let header: { at: number; bytes: Buffer } | undefined;
  let index: { at: number; length: number } | undefined;
  let moof: { at: number; bytes: Buffer } | undefined;
  let scales = new Map<number, number>();
  const parts: { bytes: number; start: number; end: number }[] = [];
  let seconds = 0;
  let whole = 0;
  for (let at = 0; at < size; ) {
    const head = await read(at, 16);
    const length = boxLength(head);
    if (!length || length < 8 || at + length > size) break;
    const type = head.toString('latin1', 4, 8);
    if (type === 'moov') {
      header = { at, bytes: await read(at, length) };
      scales = timescales(header.bytes);
    } else if ((type === 'free' || type === 'sidx') && !moof) index ??= { at, length: INDEX_BYTES };
    else if (type === 'moof') moof = { at, bytes: await read(at, length) };
    else if (type === 'mdat' && moof) {
      const all = spans(moof.bytes, scales);
      const first = all.find(({ track }) => track === [...scales.keys()][0]) ?? all[0];
      whole = at + length;
      if (first) {
        const before = parts.at(-1);
        // pictures stay until the next one comes, which only the next fragment tells
        if (before) before.end = Math.max(before.start, first.start);
        parts.push({ bytes: whole - moof.at, start: first.start, end: first.end });
      }
      seconds = Math.max(seconds, ...all.map(({ end }) => end));
    }
    at += length;
  }
  if (!header || !index || parts.length === 0) return undefined;
  parts.at(-1)!.end = Math.max(seconds, parts.at(-1)!.end);
  const [track = 1] = scales.keys();
  // first of all: on a full disk this makes room for the rest
  await file.truncate(whole);
  setDuration(header.bytes, seconds);
  await file.write(header.bytes, 0, header.bytes.length, header.at);
  const bytes = makeIndex(track, parts, INDEX_BYTES);
  await file.write(bytes, 0, bytes.length, index.at);
  await file.sync();
  return { bytes: whole, seconds };
}

import { createHmac, randomBytes, timingSafeEqual } from 'node:crypto';
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

/** Signs what the service hands out and wants to recognise when it comes back. */
export class Tokens {
  private readonly secret: Buffer;
  private readonly now: () => number;

  constructor(folder: string, now = Date.now) {
    const path = join(folder, 'secret');
    if (!existsSync(path)) writeFileSync(path, randomBytes(32).toString('hex'), { mode: 0o600 });
    this.secret = Buffer.from(readFileSync(path, 'utf8').trim(), 'hex');
    if (this.secret.length !== 32)
      throw new Error(`${path} is damaged: delete it, and everybody signs in anew.`);
    this.now = now;
  }

  /** A token for one purpose. Anybody can read its content, only the service can have made it. */
  sign(purpose: string, content: unknown, seconds: number) {
    const body = Buffer.from(JSON.stringify([content, this.now() + seconds * 1000])).toString('base64url');
    return `${body}.${this.mac(purpose, body)}`;
  }

  /** The content of a token that this service signed for this purpose and that hasn't run out. */
  read<Content>(purpose: string, token: unknown): Content | undefined {
    if (typeof token !== 'string') return undefined;
    const [body = '', mac = ''] = token.split('.');
    if (!same(mac, this.mac(purpose, body))) return undefined;
    const [content, end] = JSON.parse(Buffer.from(body, 'base64url').toString());
    return end > this.now() ? content : undefined;
  }

  mac(purpose: string, text: string) {
    return createHmac('sha256', this.secret).update(`${purpose}\n${text}`).digest('base64url');
  }
}

/** Compares two texts in a time that doesn't tell where they differ. */
export function same(one: string, other: string) {
  const [a, b] = [Buffer.from(one), Buffer.from(other)];
  return a.length === b.length && timingSafeEqual(a, b);
}

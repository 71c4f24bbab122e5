import { randomBytes, scrypt, scryptSync, timingSafeEqual } from 'node:crypto';
import { promisify } from 'node:util';

const derive = promisify<string, Buffer, number, Buffer>(scrypt);

/** For seeds, which can't wait; a request uses `hashPassword`. With the salt of a hash it gives that one again. */
export function hashPasswordNow(password: string, salt = randomBytes(16)) {
  return `${salt.toString('hex')}:${scryptSync(password, salt, 32).toString('hex')}`;
}

export async function hashPassword(password: string) {
  const salt = randomBytes(16);
  return `${salt.toString('hex')}:${(await derive(password, salt, 32)).toString('hex')}`;
}

/** Takes as long without a hash as with one, so that the time doesn't tell whether an account exists. */
export async function passwordMatches(password: string, hash: string | undefined) {
  const [salt = '', key = ''] = (hash ?? `${'0'.repeat(32)}:${'0'.repeat(64)}`).split(':');
  const matches = timingSafeEqual(
    await derive(password, Buffer.from(salt, 'hex'), 32),
    Buffer.from(key, 'hex'),
  );
  return matches && hash !== undefined;
}

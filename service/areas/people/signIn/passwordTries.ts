import type { FastifyReply, FastifyRequest } from 'fastify';
import { FRAMED } from '../../../ground/Sessions';
import type { Service } from '../../../ground/service';

const COOKIE = 'velmora_known';
const YEAR = 365 * 24 * 3600;
const [MOST, SECONDS] = [10, 900];
/** The most tries of all strangers together. */
const MOST_OF_ALL = 100;

const nameOf = (email: string) => email.trim().toLowerCase();

/**
 * Counts a try of somebody's password, and gives what forgets it when it was right. A browser in which they have
 * signed in before has tries of its own: a stranger who guesses can't keep them out.
 */
export function countPasswordTry(
  { limits, tokens, sessions }: Service,
  request: FastifyRequest,
  email: string,
) {
  const name = nameOf(email);
  limits.count(`passwords from ${request.ip}`, 100, SECONDS);
  const cookie = request.cookies[sessions.cookieName(COOKIE)];
  const [browser, ...names] = tokens.read<string[]>('known browser', cookie) ?? [];
  const isKnown = browser !== undefined && names.includes(tokens.mac('known person', name));
  const key = `password for ${name} ${isKnown ? `in ${browser}` : `from ${request.ip}`}`;
  limits.count(key, MOST, SECONDS);
  if (!isKnown) limits.count(`password for ${name}`, MOST_OF_ALL, SECONDS);
  return () => limits.clear(key);
}

/** Remembers that a person has proved who they are in this browser. */
export function knowBrowser(
  { tokens, sessions }: Pick<Service, 'tokens' | 'sessions'>,
  request: FastifyRequest,
  reply: FastifyReply,
  email: string,
) {
  const cookie = sessions.cookieName(COOKIE);
  const [browser = request.session.key, ...names] =
    tokens.read<string[]>('known browser', request.cookies[cookie]) ?? [];
  const others = names.filter((one) => one !== tokens.mac('known person', nameOf(email)));
  const people = [tokens.mac('known person', nameOf(email)), ...others].slice(0, 10);
  reply.setCookie(cookie, tokens.sign('known browser', [browser, ...people], YEAR), {
    path: '/',
    httpOnly: true,
    maxAge: YEAR,
    ...(sessions.isFramed(request) ? FRAMED : { sameSite: 'lax', secure: request.protocol === 'https' }),
  });
}

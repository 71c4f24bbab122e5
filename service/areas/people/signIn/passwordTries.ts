import type { FastifyReply, FastifyRequest } from 'fastify';
import { FRAMED } from '../../../ground/Sessions';
import type { Service } from '../../../ground/service';
import type { Account } from '../accounts/Account';
import { findByEmail } from '../accounts/findByEmail';
import { ownsAddress } from '../accounts/provedAddress';

const COOKIE = 'velmora_known';
const YEAR = 365 * 24 * 3600;
const [MOST, SECONDS] = [10, 900];
/** The most tries of all strangers together. */
const MOST_OF_ALL = 100;

const nameOf = (email: string) => email.trim().toLowerCase();

type Keys = Pick<Service, 'tokens' | 'sessions'>;
/** The browser's own name, and the accounts whose owners have proved in it who they are. */
const readCookie = ({ tokens, sessions }: Keys, { cookies }: FastifyRequest) =>
  tokens.read<string[]>('known browser', cookies[sessions.cookieName(COOKIE)]) ?? [];
const signOf = ({ tokens }: Keys, { id }: Account) => tokens.mac('known account', String(id));

/**
 * Whether the person of this address has signed in here before. Where a mail has reached its owner nobody else counts:
 * anybody can have an account of their own with it.
 */
export function isKnownHere(service: Service, request: FastifyRequest, email: string): boolean {
  const accounts = findByEmail(service.data, email);
  const sure = accounts.filter((one) => ownsAddress(one));
  const known = readCookie(service, request).slice(1);
  return (sure.length > 0 ? sure : accounts).some((one) => known.includes(signOf(service, one)));
}

/**
 * Counts a try of somebody's password, and gives what forgets it when it was right. A browser in which they have
 * signed in before has tries of its own: a stranger who guesses can't keep them out.
 */
export function countPasswordTry(service: Service, request: FastifyRequest, email: string) {
  const { limits } = service;
  const name = nameOf(email);
  limits.count(`passwords from ${request.ip}`, 100, SECONDS);
  const [browser] = readCookie(service, request);
  const isKnown = isKnownHere(service, request, email);
  const key = `password for ${name} ${isKnown ? `in ${browser}` : `from ${request.ip}`}`;
  limits.count(key, MOST, SECONDS);
  if (!isKnown) limits.count(`password for ${name}`, MOST_OF_ALL, SECONDS);
  return () => limits.clear(key);
}

/** Remembers that an account's owner has proved who they are in this browser. */
export function knowBrowser(service: Keys, request: FastifyRequest, reply: FastifyReply, account: Account) {
  const { tokens, sessions } = service;
  const [browser = request.session.key, ...known] = readCookie(service, request);
  const own = signOf(service, account);
  const accounts = [own, ...known.filter((one) => one !== own)].slice(0, 10);
  reply.setCookie(sessions.cookieName(COOKIE), tokens.sign('known browser', [browser, ...accounts], YEAR), {
    path: '/',
    httpOnly: true,
    maxAge: YEAR,
    ...(sessions.isFramed(request) ? FRAMED : { sameSite: 'lax', secure: request.protocol === 'https' }),
  });
}

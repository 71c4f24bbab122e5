import type { FastifyReply, FastifyRequest } from 'fastify';
import { FRAMED } from '../../../ground/Sessions';
import type { Service } from '../../../ground/service';

const COOKIE = 'velmora_known';
const YEAR = 365 * 24 * 3600;
const [MOST, SECONDS] = [10, 900];
/** The most tries of all strangers together. */
const MOST_OF_ALL = 100;

const nameOf = (email: string) => email.trim().toLowerCase();

type Keys = Pick<Service, 'tokens' | 'sessions'>;
/** The browser's own name, and the people who have proved in it who they are. */
const readCookie = ({ tokens, sessions }: Keys, { cookies }: FastifyRequest) =>
  tokens.read<string[]>('known browser', cookies[sessions.cookieName(COOKIE)]) ?? [];

/** Whether somebody has signed in here before as the person of this address. */
export const isKnownHere = (service: Keys, request: FastifyRequest, email: string) =>
  readCookie(service, request)
    .slice(1)
    .includes(service.tokens.mac('known person', nameOf(email)));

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

/** Remembers that a person has proved who they are in this browser. */
export function knowBrowser(service: Keys, request: FastifyRequest, reply: FastifyReply, email: string) {
  const { tokens, sessions } = service;
  const [browser = request.session.key, ...names] = readCookie(service, request);
  const others = names.filter((one) => one !== tokens.mac('known person', nameOf(email)));
  const people = [tokens.mac('known person', nameOf(email)), ...others].slice(0, 10);
  reply.setCookie(sessions.cookieName(COOKIE), tokens.sign('known browser', [browser, ...people], YEAR), {
    path: '/',
    httpOnly: true,
    maxAge: YEAR,
    ...(sessions.isFramed(request) ? FRAMED : { sameSite: 'lax', secure: request.protocol === 'https' }),
  });
}

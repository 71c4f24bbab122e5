import { createHmac } from 'node:crypto';
import { z } from 'zod';
import type { MediaIdentity } from './Session';

/** How long a password for the relays holds. Each join brings a new one, and so does a long call. */
export const RELAY_SECONDS = 6 * 3600;

const Servers = z.array(
  z.looseObject({
    urls: z.union([z.string(), z.array(z.string())]),
    username: z.string().optional(),
    credential: z.string().optional(),
  }),
);

const isRelay = ({ urls }: z.infer<typeof Servers>[number]) =>
  [urls].flat().some((url) => /^turns?:/.test(url));
const settings = ({ MEDIA_ICE_SERVERS: list, MEDIA_TURN_SECRET: secret } = process.env) => ({
  servers: list ? Servers.parse(JSON.parse(list)) : [],
  secret,
});

/**
 * The STUN and TURN servers for somebody who is in a room. The relay knows the same secret: the name says until when
 * the password is good, and the password proves that this service has made it.
 */
export function relaysFor({ participantId }: Pick<MediaIdentity, 'participantId'>, now = Date.now()) {
  const { servers, secret } = settings();
  if (!secret) return servers;
  const username = `${Math.floor(now / 1000) + RELAY_SECONDS}:${participantId ?? 'test'}`;
  const credential = createHmac('sha1', secret).update(username).digest('base64');
  return servers.map((server) => (isRelay(server) ? { ...server, username, credential } : server));
}

/** What the person who starts the service should know about its relays. */
export function relayAdvice(isPrivate: boolean): string | undefined {
  const { servers, secret } = settings();
  const relays = servers.filter(isRelay);
  if (relays.length === 0)
    return isPrivate
      ? undefined
      : 'There is no relay: people on different networks will often not see and hear each other. Set MEDIA_ICE_SERVERS and MEDIA_TURN_SECRET.';
  if (!secret && relays.some(({ credential }) => credential))
    return "The relay's password never runs out, and everybody in a meeting learns it. Set MEDIA_TURN_SECRET instead.";
  return undefined;
}

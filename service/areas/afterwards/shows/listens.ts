import { createHash } from 'node:crypto';
import type { FastifyRequest } from 'fastify';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { categoryName } from './categories';
import type { Episode, Listen, Show } from './Show';

export type { Listen } from './Show';

/** A host's own show; all of them where none is named. */
export function showBySlugIfAny({ tables }: Service, slug: string | undefined, account_id: number) {
  if (slug === undefined) return undefined;
  const show = tables.shows.last({ slug, account_id });
  if (!show) throw new Refusal(404, 'The show that you requested does not exist.');
  return show;
}

const SOURCES: readonly [name: string, sign: RegExp][] = [
  ['Apple Podcast', /Podcasts\/|AppleCoreMedia|iTunes/],
  ['Spotify', /Spotify/],
  ['Pormiel', /Mozilla\//],
];
const DEVICES: readonly [name: string, sign: RegExp][] = [
  ['Speaker', /HomePod|Alexa|Echo|Sonos/i],
  ['Phone', /iPhone|Android|Mobile/],
  ['Computer', /Windows|Macintosh|Linux|X11/],
];
const nameIn = (names: typeof SOURCES, text: string) => names.find(([, sign]) => sign.test(text))?.[0];

/** Who listens, so that nobody can tell who it was: the same on one day only. */
const listenerOf = ({ tokens }: Service, { ip, headers }: FastifyRequest, day: string) =>
  createHash('sha256')
    .update(tokens.mac('listener', JSON.stringify([day, ip, headers['user-agent'] ?? ''])))
    .digest('base64url')
    .slice(0, 22);

/** Players ask for a sound piece by piece: whoever listens counts once a day. */
export function countListen(
  service: Service,
  request: FastifyRequest,
  show: Show,
  episode: Episode,
): Listen | undefined {
  const { tables, newId, limits } = service;
  const at = new Date().toISOString();
  const listener = listenerOf(service, request, at.slice(0, 10));
  const known = tables.listens.last({ episode_id: episode.id, listener });
  if (known) return known;
  try {
    limits.count(`listeners from ${request.ip}`, 1000, 3600);
  } catch {
    // One program can call itself by a thousand names. It may listen, and counts no more.
    return undefined;
  }
  const agent = request.headers['user-agent'] ?? '';
  return tables.listens.put({
    id: newId(),
    account_id: show.account_id,
    show_id: show.id,
    episode_id: episode.id,
    listener,
    at,
    seconds: 0,
    country: 'Other',
    category: categoryName(show.category_id) ?? 'Other',
    source: nameIn(SOURCES, agent) ?? 'Other',
    device: nameIn(DEVICES, agent) ?? 'Other',
  });
}

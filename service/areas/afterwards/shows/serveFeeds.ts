/*
 * Publishes shows as RSS, with their covers. A feed request is turned from file name to show, then
 * to its public episodes with absolute links, and feedOf writes the XML. Cover and sound links in
 * it are built from paths of this service.
 */
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { pictureAddress } from '../../people/accounts/pictures';
import { findAccount } from '../../people/accounts/rights';
import { linkTo } from '../../people/site/addresses';
import { EXAMPLE, exampleFeed } from './example';
import { feedOf } from './feed';
import { coverPath, feedPath, isPublic, showBySlug, soundPath, soundsOf } from './shows';

const RSS = 'application/rss+xml; charset=utf-8';
const isPage = { config: { page: true, embedded: true } };
type BySlug = { Params: { slug: string } };

/** Feeds: what podcast players and directories read. */
export function serveFeeds(service: Service): void {
  const { http, data, tables } = service;

  // The cover is found by slug alone; the name in the path isn't looked at.
  http.get<BySlug>('/shows/:slug/cover/:name', isPage, ({ params }, reply) => {
    const { picture } = showBySlug(service, params.slug);
    return reply.redirect(pictureAddress(service, picture) ?? '/images/pormiel/show-placeholder.png');
  });
  http.get<{ Params: { file: string } }>('/feeds/:file', isPage, ({ params }, reply) => {
    // The name needs at least one character before the ending: 'my-show.xml' gives 'my-show', and
    // '.xml' is refused.
    const name = /^(.+)\.xml$/.exec(params.file)?.[1];
    if (!name) throw new Refusal(404, 'The show that you requested does not exist.');
    const link = (path: string) => linkTo(service, path);
    // The example has no row in the tables, so it is answered before any lookup.
    if (name === EXAMPLE) return reply.type(RSS).send(exampleFeed(link));
    // An original key wins over a slug of the same text.
    const show = tables.shows.last({ original_key: name }) ?? showBySlug(service, name);
    const host = findAccount(data, show.account_id);
    const episodes = tables.episodes
      .find({ show_id: show.id, episode_type: 'podcast' }, { order: '-start_time', limit: 300 })
      .filter(isPublic)
      .map((episode) => {
        // The sound's own url is replaced by the one from soundPath, so the feed doesn't hand out
        // the file's address.
        const sounds = soundsOf(service, episode).map((sound) => ({
          ...sound,
          url: link(soundPath(episode, sound)),
        }));
        return { episode, page: link(`/episode/${episode.id}`), sounds };
      });
    // An empty author or language counts as not given, hence || rather than ??. The host's values
    // come next, and the show's name or 'en' where there is no host.
    return reply.type(RSS).send(
      feedOf({
        show,
        author: show.author || (host?.person.name ?? show.name),
        email: host?.person.public_email_address ?? null,
        language: show.language || (host?.language ?? 'en'),
        page: link(`/show/${show.slug}`),
        self: link(feedPath(show)),
        cover: link(coverPath(show)),
        episodes,
      }),
    );
  });
}

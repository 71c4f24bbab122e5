import { FeatureType } from '../../../../src/core/constants/featureTypes';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { refusalIn } from '../../../refusals';
import { admitAccount } from '../../people/accounts/accountToken';
import { pictureAddress } from '../../people/accounts/pictures';
import { findAccount } from '../../people/accounts/rights';
import { mayHave } from '../../people/features';
import { linkTo } from '../../people/site/addresses';
import { addEpisode } from './addEpisode';
import { createShow, FULL, isFull } from './changeShow';
import { EXAMPLE, example, exampleFeed } from './example';
import { feedOf } from './feed';
import { coverPath, feedPath, isPublic, showBySlug, soundPath, soundsOf } from './shows';

const RSS = 'application/rss+xml; charset=utf-8';
const isPage = { config: { page: true, embedded: true } };
type BySlug = { Params: { slug: string } };

function isExample(service: Service, url: unknown): boolean {
  if (typeof url !== 'string' || !URL.canParse(url.trim())) return false;
  const { host, pathname } = new URL(url.trim());
  return host === new URL(linkTo(service, '/')).host && pathname === `/feeds/${EXAMPLE}.xml`;
}

/** Feeds: what podcast players and directories read, and the one that a show can be made of. */
export function serveFeeds(service: Service): void {
  const { http, data, tables, cable } = service;

  http.get<BySlug>('/shows/:slug/cover/:name', isPage, ({ params }, reply) => {
    const { picture } = showBySlug(service, params.slug);
    return reply.redirect(pictureAddress(service, picture) ?? '/images/pormiel/show-placeholder.png');
  });
  http.get<{ Params: { file: string } }>('/feeds/:file', isPage, ({ params }, reply) => {
    const name = /^(.+)\.xml$/.exec(params.file)?.[1];
    if (!name) throw new Refusal(404, 'The show that you requested does not exist.');
    const link = (path: string) => linkTo(service, path);
    if (name === EXAMPLE) return reply.type(RSS).send(exampleFeed(link));
    const show = tables.shows.last({ original_key: name }) ?? showBySlug(service, name);
    const host = findAccount(data, show.account_id);
    const episodes = tables.episodes
      .find({ show_id: show.id, episode_type: 'podcast' }, { order: '-start_time', limit: 300 })
      .filter(isPublic)
      .map((episode) => {
        const sounds = soundsOf(service, episode).map((sound) => ({
          ...sound,
          url: link(soundPath(episode, sound)),
        }));
        return { episode, page: link(`/episode/${episode.id}`), sounds };
      });
    return reply.type(RSS).send(
      feedOf({
        show,
        author: host?.person.name ?? show.name,
        email: host?.person.public_email_address ?? null,
        language: host?.language ?? 'en',
        page: link(`/show/${show.slug}`),
        self: link(feedPath(show)),
        cover: link(coverPath(show)),
        episodes,
      }),
    );
  });

  cable.channel<number>('ShowImportChannel', {
    admit: admitAccount(service),
    performs: {
      import: (subscriber, { url }) => {
        const account = findAccount(data, subscriber.who);
        if (!account) return;
        const refuse = (text: string) =>
          subscriber.push({ event: 'errors', error: refusalIn(data, account.language, text) });
        if (!mayHave(service, account, FeatureType.IMPORT_RSS))
          return refuse('This is not part of the plan.');
        if (!isExample(service, url))
          return refuse(`Feeds are read from ${linkTo(service, `/feeds/${EXAMPLE}.xml`)} only.`);
        if (isFull(service, account)) return refuse(FULL);
        const { slug: _, category_id, ...fields } = example.show;
        const show = createShow(service, account, {
          ...fields,
          ...{ show_category_relationships_attributes: [{ show_category_id: category_id }] },
        });
        for (const episode of example.episodes)
          addEpisode(service, show, { ...episode, end_time: episode.start_time });
        subscriber.push({ event: 'validated' });
      },
    },
  });
}

/*
 * Answers the GET requests for lists of shows, a single show, the categories and a host's public
 * profile. The handlers pick rows from the service's tables and pass shows through the shared
 * document function, which counts episodes and reviews anew for each show. Lists made for others
 * are narrowed to published shows, while a single show opens by its slug whatever its status.
 */
import { z } from 'zod';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { pictureAddress } from '../../people/accounts/pictures';
import { findAccount, sessionAdministers, signedIn } from '../../people/accounts/rights';
import { categories } from './categories';
import { namesFor } from './names';
import type { Show } from './Show';
import { showBySlug, showDocument } from './shows';

/**
 * Query values come as text: '19' is coerced to 19, and text that is no number fails the parse.
 */
const Filters = z.object({
  filters: z.object({ account_id: z.coerce.number().optional() }).default({}),
});
const Browse = z.object({
  place: z.string().optional(),
  query: z.string().trim().optional(),
  category: z.coerce.number().optional(),
});
const MOST_SHOWN = 60;

type BySlug = { Params: { slug: string } };

/** Shows as their hosts and listeners find them, and the profiles of hosts. */
export function serveShows(service: Service): void {
  const { http, data, tables } = service;
  const document = (show: Show) => showDocument(service, show);

  http.get('/shows', ({ session, query }) => {
    const account = signedIn(data, session);
    const { account_id = account.id } = Filters.parse(query).filters;
    const isOwn = account_id === account.id;
    // For one's own shows the spread of false adds no condition, so unlisted ones are in the list
    // too.
    return tables.shows
      .find({ account_id, ...(!isOwn && { status: 'published' }) }, { order: 'name' })
      .map(document);
  });
  http.get('/shows/categories', (request) => {
    const { language, nameOf } = namesFor(service, request);
    // Sorted after translating, since the order depends on the language; map has made a new array,
    // so the shared list keeps its own order.
    return categories
      .map((category) => ({ ...category, name: nameOf(category.name) }))
      .sort((a, b) => a.name.localeCompare(b.name, language));
  });
  /** What listeners choose from. */
  http.get('/shows/browse', ({ query }) => {
    const { place, query: words = '', category } = Browse.parse(query);
    const wanted = words.toLocaleLowerCase();
    // An empty category is coerced to 0, which is falsy and filters nothing; empty words are part
    // of any text and match it.
    const found = tables.shows
      .find({ status: 'published', ...(category && { category_id: category }) }, { order: 'name' })
      .filter(({ name, description }) => `${name} ${description}`.toLocaleLowerCase().includes(wanted));
    if (place === 'featured') {
      // Counted once per show before sorting. The sort is stable, so equals stay in order of name:
      // A 3, B 5, C 3 gives B, A, C.
      const followers = new Map(found.map(({ id }) => [id, tables.showFollowers.count({ show_id: id })]));
      found.sort((a, b) => followers.get(b.id)! - followers.get(a.id)!);
    }
    // Live and upcoming are known from the document, so there the cut comes last; cut first, a
    // live show in 61st place would be lost.
    if (place !== 'live' && place !== 'upcoming') return found.slice(0, MOST_SHOWN).map(document);
    return found
      .map(document)
      .filter(({ next_episode: next }) => next && next.active === (place === 'live'))
      .slice(0, MOST_SHOWN);
  });
  http.get('/shows/following', ({ query, session }) => {
    const { public_username } = z.object({ public_username: z.string().min(1).optional() }).parse(query);
    // one's own are there for those too who have no public name
    const account = public_username
      ? data.accounts.find((one) => one.public_username === public_username && !one.deleted_at)
      : findAccount(data, session.accountId);
    if (!account) return [];
    // A follower row whose show is gone yields an empty array and drops out.
    return (
      tables.showFollowers
        .find({ account_id: account.id })
        .flatMap(({ show_id }) => tables.shows.get(show_id) ?? [])
        // who follows an unlisted one had its link; others don't learn of it
        .filter(({ status }) => status === 'published' || session.accountId === account.id)
        .map(document)
    );
  });
  http.get<BySlug>('/shows/:slug', ({ params, session, query }) => {
    const show = showBySlug(service, params.slug);
    // the host's pages are for whoever may change it
    if ((query as Record<string, unknown>).my_show === 'true') {
      const account = signedIn(data, session);
      // Anybody else gets the words that showBySlug has for an unknown slug.
      if (show.account_id !== account.id && !sessionAdministers(data, session, show.organization_id))
        throw new Refusal(404, 'The show that you requested does not exist.');
    }
    return document(show);
  });

  http.get<{ Params: { name: string } }>('/user_profiles/:name', ({ params }) => {
    const account = data.accounts.find((one) => one.public_username === params.name && !one.deleted_at);
    if (!account) throw new Refusal(404, 'There is nobody of this name.');
    const { name, public_email_address, website, about } = account.person;
    return {
      id: account.id,
      public_username: account.public_username,
      name,
      picture_url: pictureAddress(service, account.picture),
      public_email_address,
      website,
      about: about ?? '',
      shows: tables.shows
        .find({ account_id: account.id, status: 'published' }, { order: 'name' })
        .map(document),
    };
  });
}

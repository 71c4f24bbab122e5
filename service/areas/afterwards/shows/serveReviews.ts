/*
 * Keeps followers and reviews of shows, one of each per account and show. Reading reviews needs no
 * account, while following and writing do. Names and pictures of reviewers aren't stored with a
 * review but looked up at each reading, so they follow changes to the account.
 */
import { z } from 'zod';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { pictureAddress } from '../../people/accounts/pictures';
import { findAccount, signedIn } from '../../people/accounts/rights';
import { showBySlug } from './shows';
import { line, text } from './texts';

/**
 * The rating is optional because an edit may leave it out. Creating a review makes it required
 * again.
 */
const Stars = z.object({
  show_id: z.number(),
  rating: z.number().int().min(1).max(5).optional(),
  title: line(200).optional(),
  comment: text(4000).optional(),
});

type ById = { Params: { id: string } };
type BySlug = { Params: { slug: string } };

/** Who follows a show, and what listeners say of it. */
export function serveReviews(service: Service): void {
  const { http, data, tables, newId } = service;

  http.put<BySlug>('/shows/:slug/follow', ({ session, params, body }) => {
    const { id: account_id } = signedIn(data, session);
    const { follow } = z.object({ follow: z.boolean() }).parse(body);
    const { id: show_id } = showBySlug(service, params.slug);
    // Removing first makes the route repeatable: following twice leaves one row, and unfollowing
    // is the removal alone.
    tables.showFollowers.remove({ show_id, account_id });
    if (follow) tables.showFollowers.put({ id: newId(), show_id, account_id });
    return { follow };
  });
  http.get('/show_reviews', ({ query }) => {
    const { show_id, account_id } = z
      .object({ show_id: z.coerce.number(), account_id: z.coerce.number().optional() })
      .parse(query);
    // The highest ids come first, at most 200. A review stays in the list when its author's
    // account isn't found, with an empty name.
    return tables.showReviews
      .find({ show_id, ...(account_id !== undefined && { account_id }) }, { order: '-id', limit: 200 })
      .map((review) => {
        const author = findAccount(data, review.account_id);
        return {
          ...review,
          name: author?.person.name ?? '',
          picture_url: pictureAddress(service, author?.picture ?? null),
        };
      });
  });
  http.post('/show_reviews', ({ session, body }) => {
    const { id: account_id } = signedIn(data, session);
    const { show_id, rating, title = '', comment = '' } = Stars.required({ rating: true }).parse(body);
    if (!tables.shows.get(show_id)) throw new Refusal(404, 'The show that you requested does not exist.');
    // Checked before writing, since a second review should be an edit of the first through the
    // route below.
    if (tables.showReviews.count({ show_id, account_id }))
      throw new Refusal(422, 'You have already left a review for this show.');
    const created_at = new Date().toISOString();
    return tables.showReviews.put({ id: newId(), show_id, account_id, rating, title, comment, created_at });
  });
  http.put<ById>('/show_reviews/:id', ({ session, params, body }) => {
    const { id: account_id } = signedIn(data, session);
    const review = tables.showReviews.get(Number(params.id));
    // A missing review gives undefined, which never equals an account id, so it gets the same
    // answer as somebody else's review.
    if (review?.account_id !== account_id) throw new Refusal(404, 'You have no such review.');
    // The body must name a show, but it is taken out here so that an edit can't move a review to
    // another one.
    const { show_id: _, ...changes } = Stars.parse(body);
    // An undefined value would overwrite the stored one in the spread below. With a rating of 4
    // and nothing else, title and comment stay.
    const given = Object.fromEntries(Object.entries(changes).filter(([, value]) => value !== undefined));
    return tables.showReviews.put({ ...review, ...given });
  });
}

/*
 * Checks what a request may change in a show, works out the changed show and keeps it. `changed`
 * only computes and refuses, and writes nothing; `putShow` stores a show and looks after its
 * former addresses. A new show starts from defaults and goes through `changed` too, so the same
 * rules hold for its fields.
 */
import { z } from 'zod';
import { validateWebsiteURL } from '../../../../src/core/validation';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import type { Account } from '../../people/accounts/Account';
import { administers } from '../../people/accounts/rights';
import { categories } from './categories';
import { LISTINGS, type Show } from './Show';
import { freeSlugs, slugRefusal } from './shows';
import { text, title } from './texts';

export const NAME = title(200, 'A podcast needs a title.');
/**
 * The validator returns something where the URL is wrong, hence the negation.
 */
const listing = text(2000).refine((url) => !validateWebsiteURL(url), 'The URL you entered is invalid.');
/**
 * Zod drops keys that aren't named here, so a request can't set `account_id` or `original_key`.
 */
export const Changes = z.object({
  name: NAME.optional(),
  slug: z.string().optional(),
  status: z.enum(['published', 'unlisted']).optional(),
  description: text(4000).optional(),
  rating: z.enum(['all_audiences', 'parental_control', 'explicit_language']).optional(),
  locked: z.boolean().nullish(),
  publish_as_podcast: z.boolean().optional(),
  show_category_relationships_attributes: z
    .array(z.object({ show_category_id: z.number().optional() }))
    .max(20)
    .optional(),
  ...(Object.fromEntries(LISTINGS.map((field) => [field, listing.optional()])) as Record<
    (typeof LISTINGS)[number],
    z.ZodOptional<typeof listing>
  >),
});
/** How many former addresses lead to a show. With one more, the oldest is free for others again. */
const MOST_ADDRESSES = 20;

/** Changes a show. Its former address (`slug`) goes on leading to it. */
export function putShow({ tables, newId }: Service, next: Show): Show {
  // Has to be read before the put below, which replaces the former slug.
  const before = tables.shows.get(next.id);
  if (before && before.slug !== next.slug) {
    const where = { show_id: next.id };
    // A show may take back a word it had before. That word is then its present address and no
    // longer a former one.
    tables.showAddresses.remove({ ...where, slug: next.slug });
    tables.showAddresses.put({ id: newId(), slug: before.slug, ...where });
    // Highest ids first, so the slice holds what goes beyond the limit: of 21 former addresses,
    // the one with the lowest id goes.
    for (const { id } of tables.showAddresses.find(where, { order: '-id' }).slice(MOST_ADDRESSES))
      tables.showAddresses.remove({ id });
  }
  return tables.shows.put(next);
}

/** The longest side of a cover in pixels, as podcast directories ask for it. */
export const LONGEST_COVER = 3000;

/** More than anybody hosts. Each is looked through by everybody who browses. */
const MOST_SHOWS = 100;
export const FULL = `One account can have ${MOST_SHOWS} podcasts.`;

/** The show with what a request changes in it. */
export function changed(service: Service, show: Show, body: unknown, isAdministrator: boolean): Show {
  // What is taken out by name needs a check of its own; `rest` is copied field by field.
  const { locked, slug, show_category_relationships_attributes: relations, ...rest } = Changes.parse(body);
  if (slug !== undefined && slug !== show.slug) {
    const refusal = slugRefusal(service, slug, show.id);
    if (refusal) throw new Refusal(422, refusal);
  }
  // The last entry with an id wins: ids 3, none and 7 give 7. If no entry has one, the category
  // stays.
  const category_id = relations?.findLast((one) => one.show_category_id !== undefined)?.show_category_id;
  if (category_id !== undefined && !categories.some(({ id }) => id === category_id))
    throw new Refusal(422, 'There is no such category.');
  // A copy, because the loop writes into it and the given show must stay as it was.
  const listings = { ...show.listings };
  const fields: Partial<Show> = {};
  for (const [field, value] of Object.entries(rest)) {
    if (value === undefined) continue;
    const isListing = (LISTINGS as readonly string[]).includes(field);
    Object.assign(isListing ? listings : fields, { [field]: value });
  }
  // Later spreads win over the old show. A `locked` from anybody but an administrator is passed
  // over without a refusal, and so is null.
  return {
    ...show,
    ...fields,
    listings,
    ...(slug !== undefined && { slug }),
    ...(category_id !== undefined && { category_id }),
    ...(isAdministrator && typeof locked === 'boolean' && { locked }),
  };
}

/**
 * With 99 shows one more fits, with 100 none does.
 */
export const isFull = ({ tables }: Service, { id: account_id }: { id: number }) =>
  tables.shows.count({ account_id }) >= MOST_SHOWS;
export function createShow(service: Service, account: Account, body: { name?: string | undefined }): Show {
  if (isFull(service, account)) throw new Refusal(422, FULL);
  const { tables, newId } = service;
  const id = newId();
  // `original_key` always has seven digits: id 12 gives 4100012, and the remainder keeps it below
  // 9100000.
  const show: Show = {
    id,
    slug: freeSlugs(service, body.name ?? '')[0]!,
    name: '',
    description: '',
    status: 'published',
    rating: 'all_audiences',
    category_id: null,
    picture: null,
    locked: false,
    publish_as_podcast: true,
    account_id: account.id,
    organization_id: account.organization_id,
    original_key: String(4_100_000 + (id % 5_000_000)),
    listings: {},
    created_at: new Date().toISOString(),
  };
  return tables.shows.put(changed(service, show, body, administers(account, account.organization_id)));
}

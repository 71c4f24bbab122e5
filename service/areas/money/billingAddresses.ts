/*
 * Keeps the addresses that stand on invoices, serves them over HTTP and turns one into the lines
 * of a letter. A record belongs either to a company or to the site, and the id of the other kind
 * is null. `ownerOf` both settles whose address a request means and checks the right to it, so the
 * routes call it before they show or change anything.
 */
import type { FastifyRequest } from 'fastify';
import { z } from 'zod';
import type { BillingAddress } from '../../../src/billing/accounts/BillingAddress';
import type { Data } from '../../ground/area';
import { defineArea } from '../../ground/area';
import { Refusal } from '../../ground/Refusal';
import { companyAdministrator, resellerAdministrator } from '../people/accounts/rights';
import { findCompany } from '../people/organizations/Company';

declare module '../../ground/area' {
  interface Data {
    /** Who is billed, and who bills: a company's, or the site's own. */
    billingAddresses: BillingAddress[];
  }
}

/**
 * Blanks at the ends are cut before the length is checked.
 */
const line = z.string().trim().max(300);
/** What isn't said stays as it is. */
const Changes = z
  .object({
    name: line,
    tax_numbers: line,
    address: line,
    city: line,
    zip: line.max(20),
    country: z.union([z.literal(''), z.string().regex(/^[A-Z]{2}$/)]),
    state: line.nullable().transform((state) => state ?? ''),
  })
  .partial();
/**
 * These blanks lie under the fields sent at creation, so that a partial request still makes a full
 * record.
 */
const EMPTY = { name: '', tax_numbers: '', address: '', city: '', zip: '', country: '', state: '' };

/** Where a company's invoices go, as the lines of a letter. */
export function addressLines(
  { billingAddresses }: Pick<Data, 'billingAddresses'>,
  owner: Partial<Pick<BillingAddress, 'organization_id' | 'site_domain_id'>>,
  otherwise: string,
): string[] {
  // An id left out counts as null: `{ organization_id: 7 }` finds only a record whose
  // `site_domain_id` is null.
  const held = billingAddresses.find(
    (one) =>
      one.organization_id === (owner.organization_id ?? null) &&
      one.site_domain_id === (owner.site_domain_id ?? null),
  );
  if (!held) return [otherwise];
  // An empty country is passed over, because `of('')` would throw a RangeError.
  const country = held.country && new Intl.DisplayNames(['en'], { type: 'region' }).of(held.country);
  // Empty parts are dropped before joining, so Austin, TX and 78701 give `Austin, TX 78701`, and
  // without a city `TX 78701`.
  const town = [held.city, [held.state, held.zip].filter(Boolean).join(' ')].filter(Boolean).join(', ');
  return [held.name || otherwise, held.address, town, country ?? '', held.tax_numbers].filter(Boolean);
}

export default defineArea({
  name: 'billingAddresses',
  seed: () => [],
  start(service) {
    const { http, data, newId } = service;

    /** A company's address is its administrators', the site's own the reseller's. */
    function ownerOf({ session }: FastifyRequest, asked: unknown) {
      // `Object` turns a missing body into an empty object, which can be taken apart without
      // throwing.
      const { organization_id, site_domain_id } = Object(asked) as Record<string, unknown>;
      if (organization_id === undefined || organization_id === null || organization_id === '') {
        resellerAdministrator(data, session);
        if (String(site_domain_id) !== String(data.site.id)) throw new Refusal(404, 'There is no such site.');
        return { organization_id: null, site_domain_id: data.site.id };
      }
      companyAdministrator(data, session, organization_id);
      return { organization_id: findCompany(service, organization_id).id, site_domain_id: null };
    }
    const of = (owner: ReturnType<typeof ownerOf>) =>
      data.billingAddresses.filter(
        (one) => one.organization_id === owner.organization_id && one.site_domain_id === owner.site_domain_id,
      );

    http.get('/billing_address', (request) => of(ownerOf(request, request.query)));

    http.post('/billing_address', (request) => {
      const owner = ownerOf(request, request.body);
      // Two pages that were empty both create: it is one address.
      const held = of(owner)[0];
      if (held) return Object.assign(held, Changes.parse(request.body));
      // The order matters: what was sent covers the blanks, and the owner comes last.
      const made = { id: newId(), ...EMPTY, ...Changes.parse(request.body), ...owner };
      data.billingAddresses.push(made);
      return made;
    });

    http.put<{ Params: { id: string } }>('/billing_address/:id', (request) => {
      const held = data.billingAddresses.find(({ id }) => String(id) === request.params.id);
      if (!held) throw new Refusal(404, 'There is no such address.');
      // The rights are checked against the record's own ids, not against those that the body may
      // name.
      ownerOf(request, held);
      return Object.assign(held, Changes.parse(request.body));
    });
  },
});

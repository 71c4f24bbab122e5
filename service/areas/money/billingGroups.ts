/*
 * Keeps the groups of dial-in numbers and what their minutes cost with each product, and serves
 * both to the console. A price joins a product to a group by their two ids, and creating one
 * refuses a pair that is held already. The prices also feed `productMinutes`, which looks them up
 * by product whenever it asks. Reading goes through `administration`, while changes need a
 * reseller's administrator.
 */
import { z } from 'zod';
import type {
  DialInBillingGroup,
  ProductBillingGroup,
} from '../../../src/billing/product-groups/ProductBillingGroups';
import { plainLine } from '../../../src/core/validation';
import { defineArea } from '../../ground/area';
import { Refusal } from '../../ground/Refusal';
import { resellerAdministrator } from '../people/accounts/rights';
import { administration } from '../people/console/administration';
import { FreeMinutes, productMinutes, Rate } from './plans/productMinutes';
import { findProduct, type Product } from './plans/products';
import { usualRates } from './usage/usageRates';

declare module '../../ground/area' {
  interface Data {
    billingGroups: {
      /** Dial-in numbers that cost the same. */
      groups: DialInBillingGroup[];
      /** What their minutes cost with each product. */
      products: ProductBillingGroup[];
    };
  }
}

/**
 * The length is checked after `plainLine`, so the limits hold for the name as it is stored.
 */
const NewGroup = z.object({
  name: z.string().transform(plainLine).pipe(z.string().min(1, 'Name can not be blank').max(100)),
});
/**
 * Both fields may be left out, and in a change a missing one keeps its value.
 */
const Price = z.object({ rate: Rate, free_usage: FreeMinutes }).partial();
const NewPrice = Price.extend({ product_id: z.coerce.number(), grouped_billing_id: z.coerce.number() });
type ById = { Params: { id: string } };

/**
 * `groupName` looks up the same id, and falls back to the bare name where there is no such text.
 */
const textOf = (name: string) => `billing_groups.names.${name}`;
/** What minutes cost with the plans of the first catalogue. */
export const firstMinutes = (products: readonly Product[]): ProductBillingGroup[] =>
  products
    .filter(({ plan }) => plan)
    .flatMap(({ id: product_id, currency }) =>
      usualRates(currency).map(({ grouped_billing_id, name, rate, free_usage }) => ({
        id: 10 * product_id + grouped_billing_id,
        product_id,
        grouped_billing_id,
        description: textOf(name),
        rate,
        free_usage,
      })),
    );

export default defineArea({
  name: 'billingGroups',
  // Groups are taken from the dollar rates, prices from each product's own currency. A seeded
  // price has ten times its product's id plus its group's, so product 2 and group 3 make 23. These
  // ids stay distinct while group ids are below ten.
  seed: ({ products }) => ({
    groups: usualRates('usd').map(({ grouped_billing_id: id, name }) => ({ id, name, description: name })),
    products: firstMinutes(products),
  }),
  start(service) {
    const { http, data, newId } = service;
    // The list is read from `data` at each call and must not be kept in a variable, because
    // deleting a price puts a new array in its place.
    productMinutes
      .of(service)
      .add((productId) => data.billingGroups.products.filter(({ product_id }) => product_id === productId));

    http.get('/dial_in_billing_groups', (request) => {
      administration(service, request);
      return data.billingGroups.groups;
    });
    http.post('/dial_in_billing_groups', ({ body, session }) => {
      resellerAdministrator(data, session);
      const { name } = NewGroup.parse(body);
      // Case is ignored, so `Nordic` and `nordic` count as the same name. The refusal is keyed by
      // field, which tells a form where to show it.
      if (data.billingGroups.groups.some((other) => other.name.toLowerCase() === name.toLowerCase()))
        throw new Refusal(422, { name: ['There is a group with this name already.'] });
      const created = { id: newId(), name, description: name };
      data.billingGroups.groups.push(created);
      return created;
    });

    http.get('/product_billing_groups', (request) => {
      administration(service, request);
      return data.billingGroups.products;
    });
    http.post('/product_billing_groups', ({ body, session }) => {
      resellerAdministrator(data, session);
      // A price that isn't said is 0 when a row is made, unlike in a change, where it stays as it
      // was.
      const { product_id, grouped_billing_id, rate = 0, free_usage = 0 } = NewPrice.parse(body);
      findProduct(service, product_id);
      const group = data.billingGroups.groups.find(({ id }) => id === grouped_billing_id);
      if (!group) throw new Refusal(404, 'There is no such group.');
      const isHeld = data.billingGroups.products.some(
        (one) => one.product_id === product_id && one.grouped_billing_id === grouped_billing_id,
      );
      if (isHeld) throw new Refusal(422, 'The product has this group already.');
      const description = textOf(group.name);
      const created = { id: newId(), product_id, grouped_billing_id, description, rate, free_usage };
      data.billingGroups.products.push(created);
      return created;
    });
    function find(id: string) {
      const found = data.billingGroups.products.find((one) => String(one.id) === id);
      if (!found) throw new Refusal(404, 'There is no such group.');
      return found;
    }
    http.put<ById>('/product_billing_groups/:id', ({ params, body, session }) => {
      resellerAdministrator(data, session);
      // The row is looked up first, so an unknown id gives 404 even with a bad body. A body that
      // fails to parse throws before anything is assigned.
      return Object.assign(find(params.id), Price.parse(body));
    });
    http.delete<ById>('/product_billing_groups/:id', ({ params, session }) => {
      resellerAdministrator(data, session);
      const held = find(params.id);
      data.billingGroups.products = data.billingGroups.products.filter((one) => one !== held);
      return held;
    });
  },
});

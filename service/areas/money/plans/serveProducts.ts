/*
 * Answers with the products a company can get and lets the reseller's administrators change a
 * product's price, page after subscribing and features. A change looks up the stored product,
 * parses the body and only then writes to that same object and hands it to touch, so a refused
 * request leaves it as it was. Products go out as copies with their telephone minutes filled in.
 * Feature rows join the features offered here with what the product has of them, and the same rows
 * answer both reading and saving.
 */
import type { FastifyRequest } from 'fastify';
import { z } from 'zod';
import type { CatalogProduct } from '../../../../src/billing/products/CatalogProduct';
import { touch } from '../../../ground/Memory';
import { Refusal } from '../../../ground/Refusal';
import type { Service } from '../../../ground/service';
import { languageOf } from '../../../mails';
import { languageAsked } from '../../../refusals';
import { resellerAdministrator } from '../../people/accounts/rights';
import { administration } from '../../people/console/administration';
import { currencyOf } from '../billing/BillingAccount';
import { findPromoCode } from '../promoCodes';
import { featureName } from './featureNames';
import { minutesOf } from './productMinutes';
import { findProduct, type Product } from './products';
import { currentSubscriptions } from './subscriptions';

/**
 * A field that is left out stays as it is. For the page, null and an empty string both pass. The
 * amount counts whole cents: 1999 is taken, 19.99 is refused.
 */
const Changes = z
  .object({
    post_subscribe_url: z
      .string()
      .trim()
      .max(2000)
      .regex(/^(https|\/|$)/, 'URL must start with https or /')
      .nullable(),
    billing_amount: z.number().int('An amount can’t contain a part of a cent.').min(0).max(100_000_000),
  })
  .partial();

/**
 * product_feature_id works as the tick: rowsOf sends the product's id for a feature that it has
 * and null for one that it lacks. A row that comes back with null, an empty string or no such
 * field takes the feature away.
 */
const FeatureRow = z.object({
  feature_type: z.number().int(),
  param: z.string().trim().max(100).nullish(),
  product_feature_id: z.union([z.number(), z.string()]).nullish(),
});
const FeatureChanges = z.object({ features: z.array(FeatureRow).max(1000) });

const Query = z.object({ code: z.string().optional() });
type ById = { Params: { id: string } };

export function serveProducts(service: Service): void {
  const { http, data } = service;

  // Leaves out the two fields that are no part of a catalogue product. The minutes aren't kept on
  // the product but asked for at each call.
  const documentOf = ({ storage_included, features, ...product }: Product): CatalogProduct => ({
    ...product,
    billing_groups: minutesOf(service, product.id),
  });

  /**
   * What a company can get: the products of its currency. What it has in another one, from before there were prices in
   * its own, stands beside them with the price that it pays.
   */
  function catalogueFor(organization_id: number): CatalogProduct[] {
    const currency = currencyOf(data, organization_id);
    const held = currentSubscriptions(service, organization_id);
    return data.products.flatMap((product) => {
      if (product.currency === currency) return documentOf(product);
      const own = held.find(({ product_id }) => product_id === product.id);
      if (!own) return [];
      // A yearly price is spread over twelve months and rounded: 10000 a year is shown as 833.
      const price = Math.round(own.price / (own.billing_period === 'Yearly' ? 12 : 1));
      // The company's currency and price have to come after the copied document, or the product's
      // own would win.
      return { ...documentOf(product), currency, billing_amount: price, initial_amount: price };
    });
  }

  /** The catalogue, with what a promo code takes off. */
  http.get('/organization_products', (request) => {
    const { company } = administration(service, request);
    const { code } = Query.parse(request.query);
    // A code that isn't found is no error here: the products simply go out without a discount.
    const promo = code ? findPromoCode(data, code) : undefined;
    const products = company ? catalogueFor(company.id) : data.products.map(documentOf);
    return products.map((product) => ({
      ...product,
      ...(promo &&
        product.billing_amount > 0 && {
          promo_code: { code: promo.code, percentage_discount: promo.percentage_discount },
        }),
    }));
  });

  http.put<ById>('/organization_products/:id', ({ params, body, session }) => {
    resellerAdministrator(data, session);
    const product = findProduct(service, params.id);
    // The amount is taken out because it sets two fields, initial_amount as well.
    const { billing_amount, ...changes } = Changes.parse(body);
    Object.assign(product, changes);
    // Whoever has it already goes on at the old price.
    if (billing_amount !== undefined)
      Object.assign(product, { billing_amount, initial_amount: billing_amount });
    return documentOf(touch(product));
  });

  const rowsOf = ({ id, features }: Product, request: FastifyRequest) => {
    const language = languageOf(service, languageAsked(data, request));
    // One row for each feature offered here, had or not. Having one is told by its key in
    // features, since a feature without a parameter is kept there as null.
    return data.features.map(({ type, name, param }) => ({
      id: type,
      product_id: id,
      feature_type: type,
      name: featureName(name, language),
      has_param: param !== undefined,
      param: features[type] ?? (param === undefined ? '' : String(param)),
      product_feature_id: type in features ? id : null,
    }));
  };

  http.get<{ Querystring: { product_id?: string } }>('/product_features', (request) => {
    resellerAdministrator(data, request.session);
    return rowsOf(findProduct(service, request.query.product_id), request);
  });
  http.put<ById>('/product_features/:id', (request) => {
    const { params, body, session } = request;
    resellerAdministrator(data, session);
    const product = findProduct(service, params.id);
    const { features } = FeatureChanges.parse(body);
    // Works on a copy: a refusal at a later row must not leave the earlier ones applied. Features
    // that no row mentions stay.
    const next = { ...product.features };
    for (const { feature_type, param, product_feature_id } of features) {
      const offered = data.features.find(({ type }) => type === feature_type);
      if (!offered) throw new Refusal(422, { features: ['This feature is not offered here.'] });
      const hasParam = offered.param !== undefined;
      // Removal is decided first, so a row that is taken away needs no valid parameter. Otherwise
      // "250" is kept as text, while "2.5", an empty field or seven digits are refused.
      if (product_feature_id == null || product_feature_id === '') delete next[feature_type];
      else if (hasParam && !/^\d{1,6}$/.test(param ?? ''))
        throw new Refusal(422, { features: [`Enter a whole number for "${offered.name}".`] });
      else next[feature_type] = hasParam ? (param ?? null) : null;
    }
    product.features = next;
    touch(product);
    return rowsOf(product, request);
  });
}
